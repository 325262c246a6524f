/*
 * Runs a seat's turn as a chain of steps, between which the round waits for an answer or a timer.
 * BeginTurn announces the turn and draws; then OfferOwnActions puts wins and kongs to the player,
 * or AskForDiscard asks for a tile. Answers arrive through AnswerOwnTurn, ChooseTiles and Putdown,
 * which check them against the seat's open question before they change anything. Discard ends the
 * turn by offering the tile to the others, except that a wild tile in the crazy family gives the
 * same seat another turn. An answer closes the open questions before the next step can put new
 * ones.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A turn: the draw, what may be done with it, and the discard.</summary>
sealed partial class Round
{
    /// <summary>Where the tile of a turn comes from: a replacement comes from the far end, a claimed tile is in the hand already.</summary>
    enum From
    {
        /// <summary>
        /// Nothing is drawn, so a turn from the hand can begin even when the wall is empty.
        /// </summary>
        Hand,
        Wall,
        FarEnd,
    }

    /// <summary>The first turn, once the dealt hands are final: after the exchange, where there is one.</summary>
    void BeginPlay()
    {
        // The other seats are judged on their dealt hands here. The dealer starts as false and is
        // judged in Discard, once the first tile is gone.
        if (rules.Family == Family.Crazy)
            foreach (var seat in seats)
                seat.ReadySinceDeal = seat != Dealer && board.Judge.IsReady(seat.Holding());
        BeginTurn(Dealer, From.Hand);
    }

    /// <summary>
    /// Draws unless the source is the hand, then branches on Seat.Drawn: null leaves only a
    /// discard, while a drawn tile opens the choice of wins and kongs.
    /// </summary>
    void BeginTurn(Seat seat, From source)
    {
        board.Stage = Stage.Turns;
        board.Turn = seat;
        // A replacement draw continues the turn in which the kong was made, so the kong's payment
        // stays on record for a win on the replacement or on the discard after it. Other turns
        // start without one.
        if (source != From.FarEnd)
            board.KongThisTurn = null;
        // Checked before the turn is announced, so that no countdown starts for a tile that cannot
        // be drawn.
        if (source != From.Hand && wall.IsEmpty)
        {
            EndDrawn();
            return;
        }
        room.TellAll(
            new()
            {
                PushDeskDoingInfo = new()
                {
                    DoingPartner = new() { Uid = seat.Uid, DoorWind = seat.Wind },
                    LicenceType = (int)Act.Turn,
                    CountdownTime = Records.Clock(room.TimeToAct),
                },
            }
        );
        // On false, Draw has already ended the round, so nothing may be asked any more.
        if (source != From.Hand && !Draw(seat, source))
            return;
        // After a chow or pong there is only the discard; the dealer's first turn is a turn like any other.
        if (seat.Drawn is null)
        {
            ReadyHands.TellReadiness(seat);
            AskForDiscard(seat);
        }
        else
            OfferOwnActions(seat);
    }

    /// <summary>False when the wall ran out before the player had a tile to keep.</summary>
    bool Draw(Seat seat, From source)
    {
        // Counts one draw per call, however many tiles are set aside below. The blocks on wins and
        // pongs last only until the seat draws again.
        seat.Draws++;
        seat.WinsBlocked = false;
        seat.PongsBlocked.Clear();
        // A tile that the rules set aside is replaced from the far end until one can be kept. If
        // the last two tiles of the wall are both set aside, the loop runs twice, finds the wall
        // empty and ends the round as drawn.
        while (!wall.IsEmpty)
        {
            var piece = source == From.FarEnd ? wall.DrawReplacement() : wall.Draw();
            // The tile enters the hand and is announced before it is checked, so that the clients
            // see a set-aside tile drawn first and put down afterwards.
            seat.Hand.Add(piece);
            seat.Drawn = piece;
            TellDraw(seat, piece);
            if (!Tile.IsIn(piece.Cid, rules.SetAside))
                return true;

            seat.Hand.Remove(piece);
            // This must come before TellDiscard below, which takes the river's last entry for the
            // tile laid aside.
            board.LayAside(seat, piece);
            board.AnythingLaidAside = true;
            TellDiscard(seat, seat.River[^1], bySystem: true);
            source = From.FarEnd;
        }
        EndDrawn();
        return false;
    }

    void TellDraw(Seat seat, Piece piece)
    {
        Replay.NoteDraw(seat, piece);
        var wallInfo = info.Wall();
        room.Tell(
            seat.Player,
            new()
            {
                PushDeskNewPickupCardInfo = new()
                {
                    BeanCardHandCardInfo = Records.Tile(piece, wall.LeftAs(piece), seat.Uid),
                    WallInfo = wallInfo,
                },
            }
        );
        // The others learn only that a tile was drawn, with null in its place, unless the hand is
        // locked or its OpenHand is above 1.
        var open = seat.IsLocked || seat.OpenHand > 1;
        room.TellOthers(
            seat.Player,
            new()
            {
                PushDeskNewPickupCardOthersInfo = new()
                {
                    OnwerUid = seat.Uid,
                    WallInfo = wallInfo,
                    HasWin = seat.Won.Count > 0,
                    BeanCardHandCardInfo = open ? Records.Tile(piece, wall.LeftAs(piece), seat.Uid) : null,
                },
            }
        );
    }

    /// <summary>
    /// Needs a drawn tile. With neither a win nor a kong it falls through to the discard; otherwise
    /// the question stays open until an answer or a timer moves the turn on.
    /// </summary>
    void OfferOwnActions(Seat seat)
    {
        var drawn = seat.Drawn!.Value;
        var win = judge.OnDraw(seat, drawn);
        var offers = new List<Act>();
        if (win is not null)
            offers.Add(Act.SelfDrawnWin);
        // When the win is compulsory the kongs are left out, so that the win is the only offer.
        var kongs = moves.MustWin(win) ? [] : moves.OwnKongs(seat);
        if (kongs.Exists(kong => kong.Kind == MeldKind.ConcealedKong))
            offers.Add(Act.ConcealedKong);
        if (kongs.Exists(kong => kong.Kind == MeldKind.AddedKong))
            offers.Add(Act.AddedKong);
        ReadyHands.TellReadiness(seat);
        tips.ExplainWild(seat, drawn);
        if (win is null)
            tips.ExplainMissedWin(seat, drawn);

        // A locked hand takes its win without being asked, after a pause. Without a win it may
        // still be offered a kong.
        if (seat.IsLocked && win is not null)
            timer.Then(LockedHandPause, () => WinSelfDrawn(seat, win));
        else if (offers.Count == 0)
            AskForDiscard(seat);
        else
        {
            var question = Put(new Question(Ask.OwnTurn, seat, Deadline(room.TimeToAct)) { Offers = offers, Win = win });
            Replay.NoteOffer(question);
            TellOwnOffer(question);
        }
    }

    /// <summary>
    /// Sends the time left and not the full time, because the same offer is sent again when the
    /// player backs out of a choice of kongs.
    /// </summary>
    void TellOwnOffer(Question question)
    {
        TellWorth(question);
        var push = new Push_Desk_ActionPickupInfo { CountdownTime = Records.Clock(question.Left(room.Loop.Now)) };
        foreach (var offer in question.Offers)
            push.ActionMap[(int)offer] = true;
        room.Tell(question.Seat.Player, new() { PushDeskActionPickupInfo = push });
    }

    /// <summary>Sends the win's value before the offer, because the win button shows it.</summary>
    void TellWorth(Question question)
    {
        if (question.Win is { } win)
            room.Tell(question.Seat.Player, new() { PushDeskHuMultiInfo = new() { Multi = win.Total } });
    }

    /// <summary>
    /// A locked hand gets no question: after a pause it puts down the drawn tile, or the last tile
    /// in the hand if none was drawn.
    /// </summary>
    void AskForDiscard(Seat seat)
    {
        if (seat.IsLocked)
        {
            timer.Then(LockedHandPause, () => Discard(seat, seat.Drawn ?? seat.Hand[^1], bySystem: true));
            return;
        }
        room.TellAll(
            new()
            {
                PushDeskPutdownReady = new() { Uid = seat.Uid, CountdownTime = Records.Clock(room.TimeToAct) },
            }
        );
        Put(new Question(Ask.Discard, seat, Deadline(room.TimeToAct)));
    }

    /// <summary>Handles the player's answer to the actions offered after a draw.</summary>
    public Refusal? AnswerOwnTurn(Player player, Act act)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (QuestionTo(seat) is not { Kind: Ask.OwnTurn } question)
            return Refusal.NothingOffered;
        if (act == Act.Pass && question.Answer is not null)
        {
            // Back from the choice of tiles to the choice of actions.
            question.Answer = null;
            question.Choices = [];
            TellOwnOffer(question);
            return null;
        }
        // A compulsory win cannot be passed, so the pass is turned into the win. This has to
        // precede the check of the offers.
        if (act == Act.Pass && moves.MustWin(question.Win))
            act = Act.SelfDrawnWin;
        // Passing is exempt because it is never listed among the offers.
        if (act != Act.Pass && !question.Offers.Contains(act))
            return Refusal.ActionNotOffered;
        EndAutoPlay(player);
        ActInOwnTurn(question, act);
        return null;
    }

    /// <summary>
    /// Carries out an action that has already been checked. The question object keeps its win after
    /// CloseQuestions, which only stops its timers and empties the list.
    /// </summary>
    void ActInOwnTurn(Question question, Act act)
    {
        var seat = question.Seat;
        switch (act)
        {
            case Act.SelfDrawnWin:
                CloseQuestions();
                WinSelfDrawn(seat, question.Win!);
                break;
            case Act.Pass:
                CloseQuestions();
                Replay.NotePass(seat);
                if (question.Win is not null && rules.PassedWinLimit > 0)
                    CountPassedWin(seat);
                AskForDiscard(seat);
                break;
            default:
                // The client's one kong button names only the last kind offered, so all kongs are there to choose from.
                var kongs = moves.OwnKongs(seat);
                // With several kongs the question stays open for a second answer. The stored
                // Answer makes a later pass mean "back", and Choices lets ChooseTiles accept a
                // reply.
                if (kongs.Count > 1)
                {
                    question.Answer = act;
                    question.Choices = kongs.ConvertAll(kong => kong.Tiles);
                    Replay.Note(seat.Player, Happening.KongChoice, [.. question.Choices.Select(tiles => tiles[0].Cid)]);
                    TellChoices(question, null);
                    // The deadline stays the same, but a robot or a player on auto-play needs a
                    // new timer to make this second answer.
                    RestartTimers(question);
                    break;
                }
                CloseQuestions();
                Kong(seat, kongs[0]);
                break;
        }
    }

    void TellChoices(Question question, Piece? claimed)
    {
        var push = new Push_Desk_DoingSelectCardListInfo { CountdownTime = Records.Clock(question.Left(room.Loop.Now)) };
        push.SelectCardList.AddRange(question.Choices.Select(Records.Choice));
        if (claimed is { } tile)
            push.TargetCard = Records.Choice(tile);
        room.Tell(question.Seat.Player, new() { PushDeskDoingSelectCardListInfo = push });
    }

    /// <summary>Handles the player's choice among the offered tile groups; a kong may be identified by one of its tiles.</summary>
    public Refusal? ChooseTiles(Player player, IReadOnlyList<int> sids)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (QuestionTo(seat) is not { Choices.Count: > 0 } question)
            return Refusal.NothingOffered;
        // All the ids sent must lie in one group, and the first such group is taken. For a group
        // with ids 5, 6, 7 and 8, a reply of 6 alone is enough, 5 with 20 fails, and an empty
        // reply matches nothing.
        var chosen = question.Choices.FirstOrDefault(group => sids.Count > 0 && sids.All(sid => group.Any(piece => piece.Sid == sid)));
        if (chosen is null)
            return Refusal.TileNotInHand;
        EndAutoPlay(player);
        Choose(question, chosen);
        return null;
    }

    void Choose(Question question, Piece[] chosen)
    {
        // Other players may have claims on the same tile, so the choice is only recorded here and
        // SettleClaims decides what happens.
        if (question.Kind == Ask.Claim)
        {
            question.Chosen = chosen;
            Settle(question);
            SettleClaims();
            return;
        }
        CloseQuestions();
        // The question holds only tiles, so the kong is looked up again by the first of them.
        Kong(question.Seat, moves.OwnKongs(question.Seat).First(kong => kong.Tiles.Contains(chosen[0])));
    }

    /// <summary>
    /// Accepts a discard only from the seat whose turn it is and only while it has an open
    /// question. Refusals come before any change, so the question and its timers go on.
    /// </summary>
    public Refusal? Putdown(Player player, int sid)
    {
        if (board.SeatOf(player) is not { } seat)
            return Refusal.NotInThisRoom;
        if (board.Stage != Stage.Turns || seat != board.Turn || QuestionTo(seat) is not { } question)
            return Refusal.NotYourTurn;
        // In a coin match the client lets a player discard while an offer is open; that counts as a pass.
        if (question.Kind != Ask.Discard && (room.Kind == RoomKind.Friend || moves.MustWin(question.Win)))
            return Refusal.NotYourTurn;
        if (seat.Holds(sid) is not { } piece)
            return Refusal.TileNotInHand;
        if (!moves.MayDiscard(seat, piece))
            return board.IsWild(piece) ? Refusal.WildTileStays : Refusal.MissingSuitFirst;
        EndAutoPlay(player);
        // Discarding over an offered win counts towards the limit just as a pass does.
        if (question.Kind != Ask.Discard && question.Win is not null && rules.PassedWinLimit > 0)
            CountPassedWin(seat);
        // Discard may put questions to the other seats, so clearing the list after it would lose
        // them.
        CloseQuestions();
        Discard(seat, piece, bySystem: false);
        return null;
    }

    void Discard(Seat seat, Piece piece, bool bySystem)
    {
        // Compares kinds and not single tiles: putting down the twin of the drawn tile leaves the
        // same hand. It must be read before Drawn is cleared, and is false when nothing was drawn.
        var keepsHand = piece.Cid == seat.Drawn?.Cid;
        seat.Hand.Remove(piece);
        seat.Drawn = null;
        seat.Discards++;
        // The dealer is dealt a tile more, so only the first discard shows whether the dealt hand is ready.
        if (rules.Family == Family.Crazy && seat == Dealer && seat.Discards == 1)
            seat.ReadySinceDeal = board.Judge.IsReady(seat.Holding());
        else if (!keepsHand)
            seat.ReadySinceDeal = false;
        // The number is the tile's place in the river counted from 1, so a river of three tiles
        // gives the next one 4.
        var discarded = new Discarded(piece, seat.River.Count + 1);
        seat.River.Add(discarded);
        board.LastDiscard = (discarded, seat);
        TellDiscard(seat, discarded, bySystem);
        OpenHands.ShowIfWanted(seat);

        // A discarded wild tile counts as a kong here: it is paid for, is not offered to the
        // others, and the seat draws a replacement. The stored payment survives because that turn
        // starts from the far end.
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
        // Comes last, after the river, the messages and the payments are up to date, because it
        // hands control to the other seats.
        OfferToOthers(seat, piece);
    }

    /// <summary>
    /// Serves both real discards and tiles laid aside after a draw; the counts sent along are those
    /// of the seat's set-aside tiles.
    /// </summary>
    void TellDiscard(Seat seat, Discarded discarded, bool bySystem)
    {
        Replay.NoteDiscard(seat, discarded.Piece);
        room.TellAll(
            new()
            {
                PushDeskNewPutdownCardInfo = new()
                {
                    IsSystem = bySystem,
                    BeanCardRiverCardInfo = Records.Discard(discarded, seat, wall),
                    BeanCardHandCardLineInfo = new()
                    {
                        Uid = seat.Uid,
                        RedDragonCnt = seat.SetAside,
                        FlowerCount = seat.SetAside,
                    },
                },
            }
        );
    }
}
