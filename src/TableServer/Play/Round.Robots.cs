using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Answers for those who are not there: robots think, absent players only keep the game going.</summary>
sealed partial class Round
{
    /// <summary>A glance for the obvious, a while for a choice; nobody takes the same time twice.</summary>
    int ThinkingTime(Question question) => question.Kind switch
    {
        Ask.ThreeTiles => room.Chance.Next(2500, 8000),
        Ask.MissingSuit => room.Chance.Next(1500, 5000),
        Ask.Claim => room.Chance.Next(600, 1800),
        _ => room.Chance.Next(700, 2400),
    };

    void AnswerAsRobot(Question question) => AnswerForAbsent(question);

    /// <summary>Wins when it can, passes all else, and lets go what it has just drawn.</summary>
    void AnswerForAbsent(Question question)
    {
        var seat = question.Seat;
        switch (question.Kind)
        {
            case Ask.ThreeTiles:
                Give(question, exchanges[seat].Recommended, himself: false);
                break;
            case Ask.MissingSuit:
                DoWithout(question, ShortestSuit(seat));
                break;
            case Ask.OwnTurn:
                question.Answer = null;
                ActInOwnTurn(question, question.Win is null ? Act.Pass : Act.SelfDrawnWin);
                break;
            case Ask.Claim:
                question.Choices = [];
                Claim(question, question.Win is null ? Act.Pass : Act.WinOnDiscard);
                break;
            case Ask.Discard:
                CloseQuestions();
                Discard(seat, TileToLetGo(seat), bySystem: true);
                break;
        }
    }

    Piece TileToLetGo(Seat seat)
    {
        if (seat.Drawn is { } drawn && MayDiscard(seat, drawn) && !(rules.Family == Family.Crazy && wild.Contains(drawn.Cid))) return drawn;
        var free = seat.Hand.FindAll(piece => MayDiscard(seat, piece));
        return free.Where(piece => !wild.Contains(piece.Cid)).DefaultIfEmpty(free[0]).MaxBy(wall.LeftAs);
    }
}
