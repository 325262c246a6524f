/*
 * Answers questions on behalf of robots and absent players. AnswerAsRobot consults the
 * RobotStrategy and turns its choice, made in tile kinds, back into pieces of the hand. Wins and
 * kinds it does not handle itself fall through to AnswerForAbsent, which follows fixed rules. Both
 * finish through the round's ordinary methods, such as Give, DeclareMissingSuit and Discard.
 * ThinkingTime supplies the delay that makes a robot's answer arrive later.
 */
using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Automatic answers: robots use their strategy, while auto-play for absent players only keeps the game going.</summary>
sealed partial class Round
{
    /// <summary>Milliseconds from the deal until the clients have shown the wild tiles.</summary>
    const int WildTilesShown = 4000;

    /// <summary>
    /// Created with the first robot answer and kept for the rest of the round.
    /// </summary>
    RobotStrategy? mind;

    /// <summary>Whether this is the dealer's first move, which comes while the clients still show the wild tiles.</summary>
    bool OpensUnderBanner(Seat seat) =>
        seat == Dealer
        && board.Wild.Count > 0
        && !rules.ChangeThree
        && !rules.MissingSuit
        && seat.Melds.Count == 0
        && seat.River.Count == seat.SetAside + (board.Indicator == null ? 0 : 1);

    /// <summary>A random delay before a robot answers, longer for harder decisions.</summary>
    int ThinkingTime(Question question)
    {
        // Shortest and longest delay in milliseconds. A claim or own turn that offers a win is
        // answered sooner. A usual discard takes 700 to 2400, the rare slow one up to 4800, and a
        // dealer's opening discard under the banner 4000 more, so at least 4700.
        var (least, most) = question.Kind switch
        {
            Ask.ThreeTiles => (2500, 8000),
            Ask.MissingSuit => (1500, 5000),
            Ask.Claim or Ask.OwnTurn => (600, question.Win is null ? 2200 : 1400),
            _ => (700, 2400),
        };
        // One discard in twelve may take up to twice as long.
        return (OpensUnderBanner(question.Seat) ? WildTilesShown : 0)
            + room.Chance.Next(least, question.Kind == Ask.Discard && room.Chance.Next(12) == 0 ? 2 * most : most);
    }

    /// <summary>
    /// A caller can pass another hand to have it judged, as LetGoAsRobot does with the hand left
    /// after its discard.
    /// </summary>
    SeatView View(Seat seat, Holding? hand = null) =>
        new(hand ?? seat.Holding(), board.Unseen(seat), wall.Remaining, seats.Count(other => !other.IsOut));

    void AnswerAsRobot(Question question)
    {
        mind ??= new RobotStrategy(board.Judge);
        var seat = question.Seat;
        switch (question.Kind)
        {
            case Ask.ThreeTiles:
                var three = Pick(seat, mind.ChangeThree(View(seat)));
                // Pick may return fewer tiles than the strategy named, so the result is checked
                // and the recommended tiles step in.
                Give(question, moves.MayPassOn(three) ? three : exchanges[seat].Recommended, himself: true);
                break;
            case Ask.MissingSuit:
                DeclareMissingSuit(question, mind.MissingSuit(View(seat)));
                break;
            // The guard sends an own turn with a win to the default case, where AnswerForAbsent
            // takes the win. Claims are split in the same way.
            case Ask.OwnTurn when question.Win is null:
                var kongs = moves.OwnKongs(seat);
                // The strategy judges melds, not pieces, so its answer is matched back by kind and
                // tile; it must be one of the kongs passed in, or the lookup fails.
                var kong = mind.Kong(View(seat), kongs.ConvertAll(each => Meld.Of(each.Kind, each.Tiles[0].Cid, seat.Index)));
                if (kong is null)
                    ActInOwnTurn(question, Act.Pass);
                else
                    Choose(question, kongs.Find(each => each.Kind == kong.Kind && each.Tiles[0].Cid == kong.Cid)!.Tiles);
                break;
            case Ask.Claim when question.Win is null:
                ClaimAsRobot(question, mind);
                break;
            case Ask.Discard:
                LetGoAsRobot(seat, mind);
                break;
            default:
                AnswerForAbsent(question);
                break;
        }
    }

    /// <summary>
    /// Each piece found is removed from the copy, so equal cids yield different pieces. A cid not
    /// held is skipped: asking for 5, 5, 7 with a single 5 and a 7 gives two pieces.
    /// </summary>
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

    void ClaimAsRobot(Question question, RobotStrategy mind)
    {
        var (seat, tile) = (question.Seat, claimable!.Piece);
        var melds = new List<(Meld Meld, Act Act, Piece[] Own)>();
        foreach (var offer in question.Offers)
        {
            // One chow offer can be met with several rows, and each becomes its own candidate. The
            // meld is named by its lowest tile: claiming 4 with 5 and 6 gives 4, with 3 and 5
            // gives 3. This needs row[0] to be the lower of the player's own tiles.
            if (offer == Act.Chow)
                foreach (var row in moves.Chows(seat, tile))
                    melds.Add((Meld.Of(MeldKind.Chow, Math.Min(tile.Cid, row[0].Cid), claimable.From.Index), offer, row));
            else
                melds.Add((Meld.Of(offer == Act.Pong ? MeldKind.Pong : MeldKind.ExposedKong, tile.Cid, claimable.From.Index), offer, []));
        }
        var chosen = mind.Claim(View(seat), tile.Cid, melds.ConvertAll(each => each.Meld));
        // If the strategy declines, Find returns an empty tuple whose Own is null; hence the Pass
        // and the empty array below.
        var (_, act, own) = melds.Find(each => each.Meld == chosen);
        question.Answer = chosen is null ? Act.Pass : act;
        question.Chosen = own ?? [];
        Settle(question);
        SettleClaims();
    }

    void LetGoAsRobot(Seat seat, RobotStrategy mind)
    {
        var wanted = mind.Discard(View(seat));
        // Among equal tiles, discarding the one just drawn reveals the least about the hand.
        var piece = seat.Drawn is { } drawn && drawn.Cid == wanted ? drawn : seat.Hand.Find(held => held.Cid == wanted);
        // Find yields the default piece when the wanted tile is not in the hand; that case and a
        // forbidden discard both fall back to TileToLetGo.
        if (piece == default || !moves.MayDiscard(seat, piece))
            piece = TileToLetGo(seat);
        // Asked for before the discard, and judged on the hand without that tile. The conditions
        // match those under which OpenHand accepts a player's request: the rule is on, the hand is
        // not open yet and nothing has been won.
        if (rules.OpenHand > 1 && seat.OpenHand == 1 && seat.Won.Count == 0 && mind.OpensHand(View(seat, seat.Holding(piece))))
            seat.WantsOpenHand = true;
        CloseQuestions();
        Discard(seat, piece, bySystem: false);
    }

    /// <summary>Auto-play: takes any win, passes on everything else and discards the tile just drawn.</summary>
    void AnswerForAbsent(Question question)
    {
        var seat = question.Seat;
        switch (question.Kind)
        {
            case Ask.ThreeTiles:
                // Marked as not chosen by the player, so the tiles are not reported back as his
                // own choice.
                Give(question, exchanges[seat].Recommended, himself: false);
                break;
            case Ask.MissingSuit:
                DeclareMissingSuit(question, moves.ShortestSuit(seat));
                break;
            case Ask.OwnTurn:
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

    /// <summary>
    /// Prefers the tile just drawn, except a wild one in the crazy games; then the newest permitted
    /// tile that is not wild, and if only wild ones are permitted, the first of them. At least one
    /// tile must be discardable, since free[0] is read in any case.
    /// </summary>
    Piece TileToLetGo(Seat seat)
    {
        if (seat.Drawn is { } drawn && moves.MayDiscard(seat, drawn) && !(rules.Family == Family.Crazy && board.IsWild(drawn)))
            return drawn;
        var free = seat.Hand.FindAll(piece => moves.MayDiscard(seat, piece));
        return free.Where(piece => !board.IsWild(piece)).DefaultIfEmpty(free[0]).MaxBy(wall.LeftAs);
    }
}
