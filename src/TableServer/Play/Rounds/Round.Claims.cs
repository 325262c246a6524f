/*
 * Runs the stage in which other players may take a tile. OpenClaims asks all of them at once,
 * AnswerClaim checks a player's answer, and Claim stores a decision and calls SettleClaims. That
 * waits while an open question could still change the outcome, then closes them all and continues
 * with wins, a meld, the interrupted kong or the next player's turn. The questions list is the
 * shared state, and its order decides between claims of equal rank.
 */
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Claims on a discard, or on the tile that a player adds to a pong.</summary>
sealed partial class Round
{
    /// <summary>Asks everybody who can do something with the tile, all at once. False when nobody can.</summary>
    bool OpenClaims(Claimable tile)
    {
        var claims = new List<Question>();
        foreach (var seat in board.OthersAfter(tile.From))
        {
            var win = seat.WinsBlocked ? null : judge.OnClaim(seat, tile);
            // This also runs for a seat whose wins are blocked, since its win was set to null
            // above.
            if (win is null)
                tips.ExplainMissedWin(seat, tile);
            var offers = moves.Claims(seat, tile, win);
            if (offers.Count == 0)
                continue;
            // Who plays on after a win takes each further one without being asked.
            var wins = seat.IsLocked && win is not null;
            // A locked winner's question starts out settled, but is still listed so that
            // SettleClaims counts the win.
            claims.Add(
                new Question(Ask.Claim, seat, questions.Deadline(room.TimeToAct))
                {
                    Tile = tile,
                    Offers = offers,
                    Win = win,
                    Answer = wins ? Act.WinOnDiscard : null,
                    IsSettled = wins,
                }
            );
        }
        // Nothing has been changed yet, so the caller can carry on as if no claim were possible.
        if (claims.Count == 0)
            return false;

        board.Stage = Stage.Claims;
        foreach (var claim in claims)
        {
            Replay.NoteOffer(claim);
            if (!claim.IsSettled)
                announcer.Offer(claim);
            questions.Add(claim);
        }
        // With every question settled, no answer will come to trigger SettleClaims, so a timer
        // does it.
        if (questions.AreSettled)
            timer.Then(LockedHandPause, SettleClaims);
        return true;
    }

    public Refusal? AnswerClaim(Player player, Act act)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        // To finds only unsettled questions, so a second answer to the same claim is refused.
        if (board.Stage != Stage.Claims || questions.To(seat) is not { Kind: Ask.Claim } question)
            return Refusal.NothingOffered;
        return AnswerOffer(question, act);
    }

    /// <param name="chosen">The hand's tiles for a chow; none to let the player choose where there are several ways.</param>
    void Claim(Question question, Act act, Piece[] chosen)
    {
        if (act == Act.Chow && chosen.Length == 0)
        {
            var rows = moves.Chows(question.Seat, question.Tile!.Piece);
            if (rows.Count > 1)
            {
                // The question stays unsettled until the tiles are picked.
                OfferChoices(question, act, rows);
                return;
            }
            chosen = rows[0];
        }
        question.Answer = act;
        question.Chosen = chosen;
        Questions.Settle(question);
        SettleClaims();
    }

    /// <summary>Nothing outranks a win.</summary>
    const int WinRank = 3;

    /// <summary>
    /// Pass and a missing answer both rank 0.
    /// </summary>
    static int Rank(Act? act) =>
        act switch
        {
            Act.WinOnDiscard => WinRank,
            Act.ExposedKong or Act.Pong => 2,
            Act.Chow => 1,
            _ => 0,
        };

    /// <summary>Resolves the claims once no pending answer can outrank the best one given. Several players can win on one tile.</summary>
    void SettleClaims()
    {
        // A copy is needed, because Close below empties the list behind All.
        var claims = questions.All.ToArray();
        var best = claims.Where(claim => claim.IsSettled).Select(claim => Rank(claim.Answer)).DefaultIfEmpty().Max();
        foreach (var open in claims)
        {
            if (open.IsSettled)
                continue;
            // A player still picking tiles has already named the action, so only that one counts,
            // not the best offer.
            var hope = open.Answer is null ? open.Offers.Max(offer => Rank(offer)) : Rank(open.Answer);
            // With a pong (2) given, an open chow (1) is not waited for, but an open win (3) is.
            // Equal ranks wait only for wins, since several can succeed together.
            if (hope > best || best == WinRank && hope == WinRank)
                return;
        }

        // Stops the timers of overtaken questions and empties the list before the next step asks
        // new ones.
        questions.Close();
        foreach (var claim in claims)
            RememberPass(claim);

        var tile = claims[0].Tile!;
        // Wins are all taken together; otherwise the first claim of the best rank gets the tile.
        // If everybody passed, a tile added to a pong completes its kong, and after a discard the
        // next player draws.
        if (best == WinRank)
            WinOnOthersTile([.. claims.Where(claim => claim.Answer == Act.WinOnDiscard)], tile);
        else if (best > 0)
            TakeDiscard(claims.First(claim => claim.IsSettled && Rank(claim.Answer) == best), tile);
        else if (tile.RobbedFrom is { } kong)
            FinishKong(tile.From, kong);
        else
            BeginTurn(board.After(tile.From), From.Wall);
    }

    void RememberPass(Question claim)
    {
        var seat = claim.Seat;
        if (claim.Answer is Act.Pass)
            Replay.NotePass(seat);
        // Choosing a pong, kong or chow instead of the win counts as passing it too.
        if (claim.Win is not null && claim.Answer != Act.WinOnDiscard)
        {
            seat.WinsBlocked = rules.PassedWinBlocks;
            CountPassedWin(seat);
        }
        // Only an explicit pass blocks the kind; a player who took a chow or was overtaken keeps
        // the right to claim it.
        if (
            rules.PassedPongBlocks
            && claim.IsSettled
            && claim.Answer is Act.Pass
            && claim.Offers.Any(offer => offer is Act.Pong or Act.ExposedKong)
        )
            seat.PongsBlocked.Add(claim.Tile!.Piece.Cid);
    }

    /// <summary>Each passed win doubles the player's next win, up to the room's limit, which is 0 where passing earns nothing.</summary>
    void CountPassedWin(Seat seat)
    {
        // With a limit of 2, the third passed win neither counts nor is announced; with 0, not
        // even the first does.
        if (seat.PassedWins >= rules.PassedWinLimit)
            return;
        seat.PassedWins++;
        announcer.PassedWin(seat);
    }

    void TakeDiscard(Question claim, Claimable tile)
    {
        var seat = claim.Seat;
        var kind = claim.Answer switch
        {
            Act.Chow => MeldKind.Chow,
            Act.Pong => MeldKind.Pong,
            _ => MeldKind.ExposedKong,
        };
        // Among equal tiles, those with the lowest ids are used: two for a pong, three for a kong.
        var own =
            kind == MeldKind.Chow
                ? claim.Chosen
                : seat.Hand.Where(piece => piece.Cid == tile.Piece.Cid).OrderBy(piece => piece.Sid).Take(kind == MeldKind.Pong ? 2 : 3);
        var meld = new TableMeld(kind, tile.From, tile.Piece, [.. own.Select(piece => (piece, seat)), (tile.Piece, tile.From)]);
        // The claimed discard must still be the last one in the giver's river. It stays there,
        // marked as taken.
        tile.From.River[^1].TakenBy = seat;
        seat.Drawn = null;
        LayDown(seat, meld);
        // A pong or chow continues from the hand, without drawing from the wall.
        if (kind == MeldKind.ExposedKong)
            FinishKong(seat, meld);
        else
            BeginTurn(seat, From.Hand);
    }

    /// <summary>
    /// The seat changes first, so that the messages and the others' recalculated waits already
    /// reflect the meld.
    /// </summary>
    void LayDown(Seat seat, TableMeld meld)
    {
        board.AnyMeldLaid = true;
        seat.LayDown(meld);
        room.MeldLaid(seat);
        announcer.MeldLaid(seat, meld);
        ReadyHands.TellOthers(seat);
    }
}
