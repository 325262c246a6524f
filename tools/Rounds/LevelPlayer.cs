/*
 * Plays a seat in a level for a simulated person of a given skill. Send turns a question from the
 * server into an answer that is put off on the server loop and worked out only when it is due,
 * from the table as it then stands. Discards and claims are chosen by LevelAims, or by the robots'
 * strategy while WeighsChances holds. Table must be set before the first answer is due, because
 * round, seat and melds are read through it.
 */
using Lumora.TableServer;
using Lumora.TableServer.Play;
using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>How well somebody plays: how often he looks closely, and whether he counts the tiles that would help him.</summary>
sealed record Skill(string Name, double Lapse, bool Counts)
{
    /// <summary>
    /// Lapse is the chance of a careless look, rolled anew in each call of BestDiscard.
    /// </summary>
    public static readonly Skill Weak = new("weak", 0.35, false),
        Ordinary = new("ordinary", 0.12, false),
        Strong = new("strong", 0, true);
}

/// <summary>A person in a level, who wants to reach its goals: keeps pairs for pongs, drops a suit, goes for a pattern.</summary>
sealed class LevelPlayer : IPlayerLink
{
    const int TimeToAct = 900;

    readonly ServerLoop loop;
    readonly Skill skill;
    readonly Bean_Desk_LevelCondition goals;
    readonly LevelAims aims;
    RobotStrategy? strategy;

    public LevelPlayer(long uid, ServerLoop loop, Skill skill, Bean_Desk_LevelCondition goals, Random chance)
    {
        (Uid, this.loop, this.skill, this.goals) = (uid, loop, skill, goals);
        // The unseen tiles are asked for through a lambda because Table is not set yet at this
        // point.
        aims = new(skill, goals, chance, () => Round.Board.Unseen(Seat));
    }

    public LevelTable Table { get; set; } = null!;
    public long Uid { get; }
    public bool Online => true;

    Round Round => Table.Round!;
    Seat Seat => Round.Seats.First(seat => seat.Uid == Uid);
    List<Meld> Melds => Seat.Melds.ConvertAll(meld => meld.ForRules);

    public void Send(PbMessage message)
    {
        if (AnswerTo(message) is { } answer)
            loop.After(
                TimeToAct,
                () =>
                {
                    // The round may have ended while the answer was waiting.
                    if (Table.Round is { IsOver: false })
                        answer();
                }
            );
    }

    Action? AnswerTo(PbMessage message) =>
        message switch
        {
            { PushDeskActionPickupInfo: { } own } => () => Round.AnswerOwnTurn(Seat.Player, OwnTurn(own.ActionMap.Keys)),
            { PushDeskActionPollingInfo: { } claim } => () => Round.AnswerClaim(Seat.Player, Claim(claim.ActionMap.Keys)),
            { PushDeskDoingSelectCardListInfo: { } choice } => () =>
                Round.ChooseTiles(Seat.Player, [choice.SelectCardList[0].SidList[0].Sid]),
            { PushDeskPutdownReady: { } ready } when ready.Uid == Uid => Discard,
            _ => null,
        };

    void Discard()
    {
        var wanted = WeighsChances ? Strategy.Discard(View) : aims.BestDiscard(Counts(), Melds).Cid;
        Round.Putdown(Seat.Player, Seat.Hand.First(piece => piece.Cid == wanted).Sid);
    }

    /// <summary>A strong player weighs chances as the robots do, but only for hands that reach the goals.</summary>
    bool WeighsChances => skill.Counts && goals.Que + goals.Wuzi == 0 && aims.Missing(Melds) == 0;

    /// <summary>
    /// Built at the first use because it needs the rules of a round, then kept.
    /// </summary>
    RobotStrategy Strategy => strategy ??= new LevelProspects(Round.Board.Rules, goals).Strategy;

    SeatView View => new(Seat.Holding(), Round.Board.Unseen(Seat), Round.Board.Wall.Remaining, Round.Seats.Count);

    int[] Counts()
    {
        var counts = new int[Tile.Kinds];
        foreach (var piece in Seat.Hand)
            counts[piece.Cid]++;
        return counts;
    }

    /// <summary>Whether a win is offered that reaches all goals.</summary>
    bool CanPass() => Round.Questions.To(Seat) is { Win: not null } question && !Table.IsUnwise(question);

    Act OwnTurn(IEnumerable<int> offers)
    {
        var all = offers.Select(offer => (Act)offer).ToArray();
        if (all.Contains(Act.SelfDrawnWin) && CanPass())
            return Act.SelfDrawnWin;
        var kong = all.FirstOrDefault(act => act is Act.AddedKong or Act.ConcealedKong);
        // With a kong goal either kind is taken. Without one an added kong is still made, but a
        // concealed one is not when the first plan is pairs, since a meld rules that plan out.
        return goals.Gang > 0 || kong == Act.AddedKong || kong == Act.ConcealedKong && !aims.WantsPairs ? kong : Act.Pass;
    }

    Act Claim(IEnumerable<int> offers)
    {
        if (Round.Questions.To(Seat) is not { Tile: { } tile })
            return Act.Pass; // somebody else has taken the tile
        var all = offers.Select(offer => (Act)offer).ToArray();
        if (all.Contains(Act.WinOnDiscard) && CanPass())
            return Act.WinOnDiscard;
        var melds = MeldsWith(tile.Piece.Cid, all);
        if (!WeighsChances)
            return Claim(tile.Piece.Cid, melds);
        var chosen = Strategy.Claim(View, tile.Piece.Cid, melds.ConvertAll(each => each.Meld));
        return melds.Find(each => each.Meld == chosen).Act;
    }

    /// <summary>The melds that the offers allow. Of several chows this player takes the first.</summary>
    List<(Act Act, Meld Meld)> MeldsWith(int cid, Act[] offers)
    {
        var melds = new List<(Act, Meld)>();
        if (offers.Contains(Act.ExposedKong))
            melds.Add((Act.ExposedKong, Meld.Of(MeldKind.ExposedKong, cid, 1)));
        if (offers.Contains(Act.Pong))
            melds.Add((Act.Pong, Meld.Of(MeldKind.Pong, cid, 1)));
        // The chow starts at the lower of the claimed tile and the first row's first tile: a 5
        // starts at 3 with 3 and 4 in hand, and at 5 with 6 and 7. The index fails if the hand has
        // no row for the tile.
        if (offers.Contains(Act.Chow))
            melds.Add((Act.Chow, Meld.Of(MeldKind.Chow, Math.Min(cid, LevelAims.Rows(Counts(), cid)[0][0]), 1)));
        return melds;
    }

    /// <summary>A person who is not looking misses a claim, unless it is a goal.</summary>
    Act Claim(int cid, List<(Act Act, Meld Meld)> possible)
    {
        var (counts, melds) = (Counts(), Melds);
        // A kong that is a goal is taken before anything is scored, so no lapse can miss it.
        if (goals.Gang > melds.Count(meld => meld.IsKong) && possible.Exists(each => each.Act == Act.ExposedKong))
            return Act.ExposedKong;
        // A claim must beat the present hand by more than 2 points, a fifth of one tile's
        // distance.
        var best = (Act: Act.Pass, Worth: aims.Worth(counts, melds) + 2);
        foreach (var (act, meld) in possible.Where(each => each.Act != Act.ExposedKong))
        {
            // Adds the claimed tile and takes out the whole meld, so a pong of a kind held twice
            // leaves 2 + 1 - 3 = 0. A discard follows a claim, so the hand is scored after its
            // best one.
            counts[cid]++;
            foreach (var used in meld.Cids)
                counts[used]--;
            var worth = aims.BestDiscard(counts, [.. melds, meld]).Worth;
            foreach (var used in meld.Cids)
                counts[used]++;
            counts[cid]--;
            if (worth > best.Worth)
                best = (act, worth);
        }
        return best.Act;
    }
}
