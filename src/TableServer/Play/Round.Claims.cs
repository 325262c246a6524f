/*
 * Runs the claims on a tile from the moment it is offered until the game moves on. OpenClaims puts
 * the tile in claimable, adds one question for each seat that has something to offer, and enters
 * Stage.Claims. AnswerClaim checks a player's act and hands it to Claim, which settles the
 * question and calls SettleClaims. That method waits while an open question could still matter,
 * then closes them all and passes control to the win, to TakeDiscard, to the interrupted kong or
 * to the next player's turn. The field claimable must stay set as long as claims are open.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Claims on a discard, or on the tile that a player adds to a pong.</summary>
sealed partial class Round
{
    /// <summary>
    /// Set by OpenClaims and cleared when nobody has an offer or when SettleClaims resolves.
    /// ClaimedTile, Claim and SettleClaims read it without a null check, so they may run only in
    /// between.
    /// </summary>
    Claimable? claimable;

    void OfferToOthers(Seat from, Piece piece)
    {
        // A wild tile, discarded from a hand that holds nothing else, cannot be claimed.
        if (!board.IsWild(piece) && OpenClaims(new Claimable(from, piece, null)))
            return;
        BeginTurn(board.After(from), From.Wall);
    }

    /// <summary>Asks everybody who can do something with the tile, all at once. False when nobody can.</summary>
    bool OpenClaims(Claimable tile)
    {
        claimable = tile;
        // The order of the seats becomes the order of the questions, and SettleClaims takes the
        // first answer of the best rank.
        foreach (var seat in board.OthersAfter(tile.From).ToArray())
        {
            // A blocked seat gets no win here but can still be offered its other claims.
            var win = seat.WinsBlocked ? null : judge.OnClaim(seat, tile);
            if (win is null)
                tips.ExplainMissedWin(seat, tile);
            var offers = moves.Claims(seat, tile, win);
            if (offers.Count == 0)
                continue;
            var question = new Question(Ask.Claim, seat, Deadline(room.TimeToAct)) { Offers = offers, Win = win };
            // A locked hand that can win is not asked: its answer is filled in and settled at
            // once.
            if (seat.IsLocked && win is not null)
            {
                question.Answer = Act.WinOnDiscard;
                question.IsSettled = true;
            }
            questions.Add(question);
        }
        if (questions.Count == 0)
        {
            claimable = null;
            return false;
        }
        board.Stage = Stage.Claims;
        foreach (var question in questions)
        {
            Replay.NoteOffer(question);
            if (question.IsSettled)
                continue;
            TellClaim(question);
            RestartTimers(question);
        }
        // When every question is settled in advance, no answer will arrive to trigger
        // SettleClaims, so the timer has to.
        if (questions.TrueForAll(question => question.IsSettled))
            timer.Then(LockedHandPause, SettleClaims);
        return true;
    }

    void TellClaim(Question question)
    {
        TellWorth(question);
        room.Tell(question.Seat.Player, new() { PushDeskActionPollingInfo = ClaimInfo(question) });
    }

    Push_Desk_ActionPollingInfo ClaimInfo(Question question)
    {
        var push = new Push_Desk_ActionPollingInfo
        {
            CountdownTimeInfo = Records.Clock(question.Left(room.Loop.Now)),
            RiverCardInfo = ClaimedTile(),
        };
        foreach (var offer in question.Offers)
            push.ActionMap[(int)offer] = true;
        return push;
    }

    Bean_Card_RiverCardInfo ClaimedTile() => Records.Discard(new Discarded(claimable!.Piece, 0), claimable.From, wall);

    public Refusal? AnswerClaim(Player player, Act act)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (board.Stage != Stage.Claims || QuestionTo(seat) is not { Kind: Ask.Claim } question)
            return Refusal.NothingOffered;
        // After a chow with several possible rows, the question stays open with its answer set. A
        // pass then takes the chow back and shows the offers again, instead of giving up the tile.
        if (act == Act.Pass && question.Answer is not null)
        {
            question.Answer = null;
            question.Choices = [];
            TellClaim(question);
            return null;
        }
        // A forced win turns the pass into a win before the check against the offers.
        if (act == Act.Pass && moves.MustWin(question.Win))
            act = Act.WinOnDiscard;
        if (act != Act.Pass && !question.Offers.Contains(act))
            return Refusal.ClaimNotOffered;
        EndAutoPlay(player);
        Claim(question, act);
        return null;
    }

    void Claim(Question question, Act act)
    {
        // The answer is stored even if the rows must still be chosen, because SettleClaims ranks
        // an open question by it: a player who is choosing a chow counts as 1 and no longer holds
        // up another's pong.
        question.Answer = act;
        if (act == Act.Chow)
        {
            var rows = moves.Chows(question.Seat, claimable!.Piece);
            if (rows.Count > 1)
            {
                question.Choices = rows;
                TellChoices(question, claimable.Piece);
                RestartTimers(question);
                return;
            }
            question.Chosen = rows[0];
        }
        Settle(question);
        SettleClaims();
    }

    static int Rank(Act? act) =>
        act switch
        {
            Act.WinOnDiscard => 3,
            Act.ExposedKong or Act.Pong => 2,
            Act.Chow => 1,
            _ => 0,
        };

    /// <summary>Resolves the claims once no pending answer can outrank the best one given. Several players can win on one tile.</summary>
    void SettleClaims()
    {
        // Settled answers alone count here; DefaultIfEmpty makes the best rank 0 when there are
        // none.
        var best = questions.Where(question => question.IsSettled).Select(question => Rank(question.Answer)).DefaultIfEmpty().Max();
        foreach (var open in questions)
        {
            if (open.IsSettled)
                continue;
            // An unanswered question counts as its highest offer. With a pong settled (2), a
            // player who could only chow (1) is not waited for, but one who could win (3) is. At 3
            // against 3 the wait goes on, since both may win.
            var hope = open.Answer is null ? open.Offers.Max(offer => Rank(offer)) : Rank(open.Answer);
            if (hope > best || best == 3 && hope == 3)
                return;
        }

        // The branches below still need the answers and the tile after the questions are closed
        // and claimable is null, hence the copies.
        var answers = questions.ToArray();
        var tile = claimable!;
        CloseQuestions();
        claimable = null;
        foreach (var answer in answers)
            RememberPass(answer, tile.Piece);

        if (best == 3)
            WinOnOthersTile([.. answers.Where(answer => answer.Answer == Act.WinOnDiscard)], tile);
        else if (best > 0 && answers.First(answer => answer.IsSettled && Rank(answer.Answer) == best) is var claim)
            TakeDiscard(claim, tile);
        else if (tile.RobbedFrom is { } kong)
            FinishKong(tile.From, kong);
        else
            BeginTurn(board.After(tile.From), From.Wall);
    }

    void RememberPass(Question answer, Piece piece)
    {
        var seat = answer.Seat;
        if (answer.Answer is Act.Pass)
            Replay.NotePass(seat);
        // Taking the tile for a pong or chow instead of winning counts as a passed win too.
        if (answer.Win is not null && answer.Answer != Act.WinOnDiscard)
        {
            seat.WinsBlocked = rules.PassedWinBlocks;
            if (rules.PassedWinLimit > 0)
                CountPassedWin(seat);
        }
        // Unlike a passed win, this needs an explicit pass: a pong that was merely outranked does
        // not block the tile.
        if (
            rules.PassedPongBlocks
            && answer.IsSettled
            && answer.Answer is Act.Pass
            && answer.Offers.Any(offer => offer is Act.Pong or Act.ExposedKong)
        )
            seat.PongsBlocked.Add(piece.Cid);
    }

    /// <summary>Each passed win doubles the player's next win, up to the room's limit.</summary>
    void CountPassedWin(Seat seat)
    {
        // With a limit of 2, a third passed win changes nothing and is not announced.
        if (seat.PassedWins >= rules.PassedWinLimit)
            return;
        seat.PassedWins++;
        room.TellAll(
            new()
            {
                PushDeskGuoHu = new() { Uid = seat.Uid, Count = seat.PassedWins },
            }
        );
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
        // The claimer adds two tiles of his own to a pong and three to a kong, lowest Sid first; a
        // chow uses the row chosen earlier.
        var own =
            claim.Answer == Act.Chow
                ? claim.Chosen
                :
                [
                    .. seat
                        .Hand.Where(piece => piece.Cid == tile.Piece.Cid)
                        .OrderBy(piece => piece.Sid)
                        .Take(kind == MeldKind.Pong ? 2 : 3),
                ];
        tile.From.River[^1].TakenBy = seat;
        // The claimed tile came from another player, so no drawn tile may remain noted for this
        // turn.
        seat.Drawn = null;
        LayDown(seat, new TableMeld(kind, tile.From, tile.Piece, [.. own.Select(piece => (piece, seat)), (tile.Piece, tile.From)]));
        if (kind == MeldKind.ExposedKong)
        {
            // LayDown has just appended this meld, so the last one is the kong.
            FinishKong(seat, seat.Melds[^1]);
            return;
        }
        BeginTurn(seat, From.Hand);
    }

    /// <summary>Moves a meld's tiles from the hand to the table; an added kong replaces its pong.</summary>
    void LayDown(Seat seat, TableMeld meld)
    {
        board.AnythingClaimed = true;
        // The claimed tile is listed with its discarder as giver and was never in this hand, so it
        // is passed over.
        foreach (var (piece, giver) in meld.Tiles)
            if (giver == seat)
                seat.Hand.Remove(piece);
        // The added kong takes the pong's index, which keeps the order of the melds. For other
        // kinds the index is -1 and the meld is appended.
        var pong = meld.Kind == MeldKind.AddedKong ? seat.Melds.FindIndex(old => old.Kind == MeldKind.Pong && old.Cid == meld.Cid) : -1;
        if (pong >= 0)
            seat.Melds[pong] = meld;
        else
            seat.Melds.Add(meld);
        Replay.NoteMeld(seat, meld);
        room.MeldLaid(seat);
        room.TellAll(
            new()
            {
                PushDeskFuuroCardInfo = new() { Uid = seat.Uid, FuuroCardInfo = Records.Meld(meld, seat, wall) },
            }
        );
    }
}
