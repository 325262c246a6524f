using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>A player's own turn: the draw, a win or kong from the hand, and the discard.</summary>
sealed partial class Round
{
    /// <summary>Where the tile of a turn comes from: a replacement comes from the far end, a claimed tile is in the hand already.</summary>
    enum From
    {
        Hand,
        Wall,
        FarEnd,
    }

    void BeginTurn(Seat seat, From source)
    {
        board.Stage = Stage.Turns;
        board.Turn = seat;
        if (source != From.FarEnd)
            board.KongThisTurn = null;
        if (source != From.Hand && board.Wall.IsEmpty)
        {
            EndDrawn();
            return;
        }
        announcer.Turn(seat);
        if (source != From.Hand && !Draw(seat, source))
            return;
        // After a chow or pong there is only the discard; the dealer's first turn is a turn like any other.
        if (seat.Drawn is { } drawn)
            OfferOwnActions(seat, drawn);
        else
        {
            ReadyHands.TellReadiness(seat);
            AskForDiscard(seat);
        }
    }

    /// <summary>False when the wall ran out before the player had a tile to keep.</summary>
    bool Draw(Seat seat, From source)
    {
        seat.Draws++;
        seat.WinsBlocked = false;
        seat.PongsBlocked.Clear();
        while (!board.Wall.IsEmpty)
        {
            var piece = source == From.FarEnd ? board.Wall.DrawReplacement() : board.Wall.Draw();
            seat.Hand.Add(piece);
            seat.Drawn = piece;
            announcer.Draw(seat, piece);
            if (!Tile.IsIn(piece.Cid, rules.SetAside))
                return true;

            seat.Hand.Remove(piece);
            board.LayAside(seat, piece);
            board.AnyDrawnTileLaidAside = true;
            announcer.Discard(seat, seat.River[^1], bySystem: true);
            source = From.FarEnd;
        }
        EndDrawn();
        return false;
    }

    void OfferOwnActions(Seat seat, Piece drawn)
    {
        var win = judge.OnDraw(seat, drawn);
        var offers = new List<Act>();
        if (win is not null)
            offers.Add(Act.SelfDrawnWin);
        var kongs = moves.MustWin(win) ? [] : moves.OwnKongs(seat);
        if (kongs.Exists(kong => kong.Kind == MeldKind.ConcealedKong))
            offers.Add(Act.ConcealedKong);
        if (kongs.Exists(kong => kong.Kind == MeldKind.AddedKong))
            offers.Add(Act.AddedKong);
        ReadyHands.TellReadiness(seat);
        tips.ExplainWild(seat, drawn);
        if (win is null)
            tips.ExplainMissedWin(seat, drawn);

        if (seat.IsLocked && win is not null)
            timer.Then(LockedHandPause, () => WinSelfDrawn(seat, win));
        else if (offers.Count == 0)
            AskForDiscard(seat);
        else
        {
            var question = new Question(Ask.OwnTurn, seat, questions.Deadline(room.TimeToAct)) { Offers = offers, Win = win };
            questions.Add(question);
            Replay.NoteOffer(question);
            announcer.Offer(question);
        }
    }

    void AskForDiscard(Seat seat)
    {
        if (seat.IsLocked)
        {
            timer.Then(LockedHandPause, () => Discard(seat, seat.Drawn ?? seat.Hand[^1], bySystem: true));
            return;
        }
        announcer.DiscardAwaited(seat);
        questions.Add(new Question(Ask.Discard, seat, questions.Deadline(room.TimeToAct)));
    }

    // The actions offered after a draw.

    /// <summary>Whether the player moved before he could see what he is asked now: his move was meant for something older.</summary>
    /// <param name="seenUntil">The server's time of the last message that he had seen; 0 when his game does not tell.</param>
    public bool IsUnseen(Player player, long seenUntil)
    {
        // A question and the messages about it come at about the same time.
        const int together = 1000;
        return seenUntil > 0
            && board.SeatOf(player) is { } seat
            && questions.To(seat) is { } question
            && question.AskedAtServerTime > seenUntil + together;
    }

    /// <summary>Handles the player's answer to the offer.</summary>
    public Refusal? AnswerOwnTurn(Player player, Act act)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (questions.To(seat) is not { Kind: Ask.OwnTurn } question)
            return Refusal.NothingOffered;
        return AnswerOffer(question, act);
    }

    /// <summary>Handles a player's answer to offered actions, on his own turn or on another's tile.</summary>
    Refusal? AnswerOffer(Question question, Act act)
    {
        if (act == Act.Pass && question.Answer is not null)
        {
            // Back from the choice of tiles to the choice of actions.
            question.Answer = null;
            question.Choices = [];
            announcer.Offer(question);
            return null;
        }
        var isClaim = question.Kind == Ask.Claim;
        if (act == Act.Pass && moves.MustWin(question.Win))
            act = isClaim ? Act.WinOnDiscard : Act.SelfDrawnWin;
        if (act != Act.Pass && !question.Offers.Contains(act))
            return isClaim ? Refusal.ClaimNotOffered : Refusal.ActionNotOffered;
        SetAutoPlay(question.Seat.Player, false);
        if (act is Act.SelfDrawnWin or Act.WinOnDiscard && !IsMeant(question))
            return null;
        if (isClaim)
            Claim(question, act, []);
        else
            ActInOwnTurn(question, act);
        return null;
    }

    /// <summary>Warns the player of a win that he would regret, and offers it again. The second half of a double click is no answer.</summary>
    bool IsMeant(Question question)
    {
        const int doubleClick = 600;
        var now = room.Loop.Uptime;
        if (question.WarnedAt < now - doubleClick || !room.IsUnwise(question))
            return true;
        question.WarnedAt ??= now;
        tips.WarnOfMissingGoals(question.Seat);
        announcer.Offer(question);
        return false;
    }

    void ActInOwnTurn(Question question, Act act)
    {
        var seat = question.Seat;
        switch (act)
        {
            case Act.SelfDrawnWin:
                questions.Close();
                WinSelfDrawn(seat, question.Win!);
                break;
            case Act.Pass:
                questions.Close();
                Replay.NotePass(seat);
                if (question.Win is not null)
                    CountPassedWin(seat);
                AskForDiscard(seat);
                break;
            default:
                // The client's one kong button names only the last kind offered, so all kongs are there to choose from.
                var kongs = moves.OwnKongs(seat);
                if (kongs.Count > 1)
                {
                    Replay.Note(seat.Player, Happening.KongChoice, [.. kongs.Select(kong => kong.Tiles[0].Cid)]);
                    OfferChoices(question, act, kongs.ConvertAll(kong => kong.Tiles));
                    break;
                }
                questions.Close();
                Kong(seat, kongs[0]);
                break;
        }
    }

    /// <summary>Lets the player choose the tiles for an action that can be made in several ways.</summary>
    void OfferChoices(Question question, Act act, List<Piece[]> choices)
    {
        question.Answer = act;
        question.Choices = choices;
        announcer.Choices(question);
        questions.RestartTimers(question);
    }

    /// <summary>Handles the player's choice among the offered tile groups; a kong may be identified by one of its tiles.</summary>
    public Refusal? ChooseTiles(Player player, IReadOnlyList<int> sids)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (questions.To(seat) is not { Choices.Count: > 0 } question)
            return Refusal.NothingOffered;
        var chosen = question.Choices.FirstOrDefault(group => sids.Count > 0 && sids.All(sid => group.Any(piece => piece.Sid == sid)));
        if (chosen is null)
            return Refusal.TileNotInHand;
        SetAutoPlay(player, false);
        if (question.Kind == Ask.Claim)
            Claim(question, question.Answer!.Value, chosen);
        else
            Kong(question, chosen);
        return null;
    }

    // Kongs from the hand.

    void Kong(Question question, Piece[] chosen)
    {
        questions.Close();
        Kong(question.Seat, moves.OwnKongs(question.Seat).First(kong => kong.Tiles.Contains(chosen[0])));
    }

    void Kong(Seat seat, KongChoice kong)
    {
        var meld = kong.ToMeld(seat);
        LayDown(seat, meld);

        var canBeRobbed = kong.Kind == MeldKind.ConcealedKong ? rules.OrphansRobConcealedKongs : rules.CanRobKongs;
        if (!canBeRobbed || !OpenClaims(new Claimable(seat, kong.Tiles[0], meld)))
            FinishKong(seat, meld);
    }

    /// <summary>Pays the kong, and gives its maker a replacement tile.</summary>
    void FinishKong(Seat seat, TableMeld kong)
    {
        board.KongThisTurn = Pay(BalanceChange.Kong, Payment.ForKong(board, seat, kong));
        WhenSolvent(KongShown, () => BeginTurn(seat, From.FarEnd));
    }

    // The discard.

    public Refusal? Putdown(Player player, int sid)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (board.Stage != Stage.Turns || seat != board.Turn || questions.To(seat) is not { } question)
            return Refusal.NotYourTurn;
        // In a coin match the client lets a player discard while an offer is open; that counts as a pass.
        if (question.Kind != Ask.Discard && (room.Kind == RoomKind.Friend || moves.MustWin(question.Win)))
            return Refusal.NotYourTurn;
        if (seat.Holds(sid) is not { } piece)
            return Refusal.TileNotInHand;
        if (!moves.MayDiscard(seat, piece))
            return board.IsWild(piece) ? Refusal.WildTileStays : Refusal.MissingSuitFirst;
        SetAutoPlay(player, false);
        if (question.Win is not null)
            CountPassedWin(seat);
        questions.Close();
        Discard(seat, piece, bySystem: false);
        return null;
    }

    void Discard(Seat seat, Piece piece, bool bySystem)
    {
        var keepsDealtHand = board.KeepsDealtHand(seat, piece.Cid);
        seat.Hand.Remove(piece);
        seat.Drawn = null;
        seat.Discards++;
        seat.ReadySinceDeal = keepsDealtHand && (seat.ReadySinceDeal || board.Judge.IsReady(seat.Holding()));
        var discarded = new Discarded(piece, seat.River.Count + 1);
        seat.River.Add(discarded);
        board.LastDiscard = (discarded, seat);
        announcer.Discard(seat, discarded, bySystem);
        OpenHands.ShowIfWanted(seat);
        ReadyHands.TellOthers(seat);

        if (board.IsWild(piece) && rules.Family == Family.Crazy)
        {
            seat.WildKongs++;
            tips.ExplainDiscardedWild(seat, piece);
            board.KongThisTurn = Pay(BalanceChange.Kong, Payment.ForWildKong(board, seat, piece));
            WhenSolvent(KongShown, () => BeginTurn(seat, From.FarEnd));
            return;
        }
        ReadyHands.TellWaits(seat);
        if (rules.FollowDealer && followedDealer.IsCompletedBy(seat, piece))
        {
            Replay.Note(board.Dealer.Player, Happening.DealerFollowed);
            Pay(BalanceChange.DealerFollowed, Payment.ForFollowedDealer(board));
        }
        // A wild tile, discarded from a hand that holds nothing else, cannot be claimed.
        if (board.IsWild(piece) || !OpenClaims(new Claimable(seat, piece, null)))
            BeginTurn(board.After(seat), From.Wall);
    }
}
