using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Decides for robots, which use their strategy, and for absent players, whose auto-play only keeps the game going.</summary>
sealed class AutomaticPlayers(Room room, Board board, Moves moves)
{
    /// <summary>In milliseconds. The clients could not show more haste.</summary>
    const int Quickest = 600;

    readonly GameRules rules = board.Rules;
    readonly Random chance = room.Chance;

    /// <summary>How often a robot passes or lets go of what it has just drawn, without a look at its hand.</summary>
    readonly double carelessness = room.Carelessness;
    RobotStrategy? strategy;

    /// <summary>
    /// How long a robot thinks before it does what it has decided: longer where there was more to weigh, and each at a pace of its own.
    /// </summary>
    public int ThinkingTime(Question question, Decision decision)
    {
        var seat = question.Seat;
        var letsGoOfDrawn = seat.Drawn is { } drawn && decision.Tiles is [var piece, ..] && piece == drawn;
        var (least, most) = question.Kind switch
        {
            Ask.ThreeTiles => (2500, 6400),
            Ask.MissingSuit => (1500, 4500),
            Ask.Claim or Ask.OwnTurn => (600, question.Win is null ? 2200 : 1400),
            _ when letsGoOfDrawn => (500, board.Judge.IsReady(seat.Holding(decision.Tiles[0])) ? 1100 : 1800),
            // Now and then a choice is hard.
            _ => (900, chance.Next(8) == 0 ? 6000 : 2900),
        };
        // From three quarters to five quarters of the usual time, and always the same for one robot.
        var pace = 0.75 + seat.Uid * 7 % 10 / 18.0;
        return Math.Max(Quickest, (int)(pace * chance.Next(least, most)));
    }

    // Robots.

    public Decision AsRobot(Question question)
    {
        strategy ??= new RobotStrategy(board.Judge);
        var seat = question.Seat;
        // Its first claim a robot always considers: a table at which nobody melds seems lifeless.
        var canBeCareless =
            carelessness > 0 && question.Win is null && (question.Kind == Ask.Discard ? seat.Drawn is not null : seat.Melds.Count > 0);
        if (canBeCareless && chance.NextDouble() < carelessness)
            return ForAbsent(question) with { ForAbsent = false };
        switch (question.Kind)
        {
            case Ask.ThreeTiles:
                var three = Pick(seat, strategy.ChangeThree(View(seat)));
                return new() { Tiles = moves.MayPassOn(three) ? three : moves.ThreeToPassOn(seat) };
            case Ask.MissingSuit:
                return new() { MissingSuit = strategy.MissingSuit(View(seat)) };
            case Ask.OwnTurn when question.Win is null:
                return Kong(seat, strategy);
            case Ask.Claim when question.Win is null:
                return Claim(question, strategy);
            case Ask.Discard:
                return Discard(seat, strategy);
            default:
                return ForAbsent(question);
        }
    }

    SeatView View(Seat seat, Holding? hand = null) =>
        new(hand ?? seat.Holding(), board.Unseen(seat), board.Wall.Remaining, board.InPlay.Length);

    static Piece[] Pick(Seat seat, IEnumerable<int> cids)
    {
        var left = seat.Hand.ToList();
        var picked = new List<Piece>();
        foreach (var cid in cids)
        {
            if (left.FindIndex(piece => piece.Cid == cid) is not (>= 0 and var found))
                continue;
            picked.Add(left[found]);
            left.RemoveAt(found);
        }
        return [.. picked];
    }

    Decision Kong(Seat seat, RobotStrategy strategy)
    {
        var kongs = moves.OwnKongs(seat);
        var kong = strategy.Kong(View(seat), kongs.ConvertAll(each => Meld.Of(each.Kind, each.Tiles[0].Cid, seat.Index)));
        return new() { Tiles = kongs.Find(each => each.Kind == kong?.Kind && each.Tiles[0].Cid == kong.Cid)?.Tiles ?? [] };
    }

    Decision Claim(Question question, RobotStrategy strategy)
    {
        var (seat, (from, tile, _)) = (question.Seat, question.Tile!);
        var melds = new List<(Meld Meld, Act Act, Piece[] Own)>();
        foreach (var offer in question.Offers)
        {
            if (offer == Act.Chow)
                foreach (var row in moves.Chows(seat, tile))
                    melds.Add((Meld.Of(MeldKind.Chow, Math.Min(tile.Cid, row[0].Cid), from.Index), offer, row));
            else
                melds.Add((Meld.Of(offer == Act.Pong ? MeldKind.Pong : MeldKind.ExposedKong, tile.Cid, from.Index), offer, []));
        }
        var chosen = strategy.Claim(View(seat), tile.Cid, melds.ConvertAll(each => each.Meld));
        var (_, act, own) = melds.Find(each => each.Meld == chosen);
        return chosen is null ? new() : new() { Act = act, Tiles = own };
    }

    Decision Discard(Seat seat, RobotStrategy strategy)
    {
        var wanted = strategy.Discard(View(seat));
        // Among equal tiles, discarding the one just drawn reveals the least about the hand.
        var piece = seat.Drawn is { } drawn && drawn.Cid == wanted ? drawn : seat.Hand.Find(held => held.Cid == wanted);
        if (piece == default || !moves.MayDiscard(seat, piece))
            piece = TileToLetGo(seat);
        return new()
        {
            Tiles = [piece],
            OpensHand =
                rules.OpenHand > 1 && seat.OpenHand == 1 && seat.Won.Count == 0 && strategy.OpensHand(View(seat, seat.Holding(piece))),
        };
    }

    // Absent players.

    /// <summary>
    /// Takes each win that the player would want, passes on everything else and discards the tile just drawn, or the least useful one where
    /// that has to stay.
    /// </summary>
    public Decision ForAbsent(Question question)
    {
        var seat = question.Seat;
        var decision = new Decision { ForAbsent = true };
        var wins = question.Win is not null && !room.IsUnwise(question);
        return question.Kind switch
        {
            Ask.ThreeTiles => decision with { Tiles = moves.ThreeToPassOn(seat) },
            Ask.MissingSuit => decision with { MissingSuit = moves.ShortestSuit(seat) },
            Ask.Discard => decision with { Tiles = [TileToLetGo(seat)] },
            Ask.Claim when wins => decision with { Act = Act.WinOnDiscard },
            Ask.OwnTurn when wins => decision with { Act = Act.SelfDrawnWin },
            _ => decision,
        };
    }

    Piece TileToLetGo(Seat seat)
    {
        if (seat.Drawn is { } drawn && moves.MayDiscard(seat, drawn) && !(rules.Family == Family.Crazy && board.IsWild(drawn)))
            return drawn;
        var free = seat.Hand.FindAll(piece => moves.MayDiscard(seat, piece));
        strategy ??= new RobotStrategy(board.Judge);
        var least = strategy.Discard(View(seat));
        return free.Find(piece => piece.Cid == least) is var found && found != default ? found : free[0];
    }
}
