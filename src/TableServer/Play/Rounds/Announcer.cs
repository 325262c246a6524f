/*
 * Turns what happens in a round into protocol messages, built from the state of seats and wall at
 * the moment of the call, so a change has to be made before it is announced. Events go to the
 * whole table, except that a draw is split into one message for the drawer and one for the others;
 * offers and choices go only to the player asked. Draws, discards and melds are noted in the
 * replay before they are sent. No method waits for an answer.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Tells the players what happens at the table and what they are offered, and has the replay record it.</summary>
sealed class Announcer(Room room, Board board, TableInfo info, Replay replay, Questions questions)
{
    // For all.

    public void Turn(Seat seat) =>
        room.TellAll(
            new()
            {
                PushDeskDoingInfo = new()
                {
                    DoingPartner = new() { Uid = seat.Uid, DoorWind = seat.Wind },
                    LicenceType = (int)Act.Turn,
                    CountdownTime = ToProtocol.Clock(room.TimeToAct),
                },
            }
        );

    public void Draw(Seat seat, Piece piece)
    {
        replay.NoteDraw(seat, piece);
        var wall = info.Wall();
        var tile = ToProtocol.Tile(piece, board.Wall.LeftAs(piece), seat.Uid);
        room.Tell(
            seat.Player,
            new()
            {
                PushDeskNewPickupCardInfo = new() { BeanCardHandCardInfo = tile, WallInfo = wall },
            }
        );
        // The others get the tile itself only if the hand is locked or its OpenHand is above 1.
        // Otherwise the field stays null, since the tile would give away part of a hidden hand.
        room.TellOthers(
            seat.Player,
            new()
            {
                PushDeskNewPickupCardOthersInfo = new()
                {
                    OnwerUid = seat.Uid,
                    WallInfo = wall,
                    HasWin = seat.Won.Count > 0,
                    BeanCardHandCardInfo = seat.IsLocked || seat.OpenHand > 1 ? tile : null,
                },
            }
        );
    }

    /// <summary>Opens the time for the player to choose his discard.</summary>
    public void DiscardAwaited(Seat seat) =>
        room.TellAll(
            new()
            {
                PushDeskPutdownReady = new() { Uid = seat.Uid, CountdownTime = ToProtocol.Clock(room.TimeToAct) },
            }
        );

    public void Discard(Seat seat, Discarded discarded, bool bySystem)
    {
        replay.NoteDiscard(seat, discarded.Piece);
        // Unlike a draw, a discard is open, so one message serves the discarder and the others
        // alike.
        room.TellAll(
            new()
            {
                PushDeskNewPutdownCardInfo = new()
                {
                    IsSystem = bySystem,
                    BeanCardRiverCardInfo = ToProtocol.Discard(discarded, seat, board.Wall),
                    BeanCardHandCardLineInfo = new()
                    {
                        Uid = seat.Uid,
                        // The client reads the one for dragons, the other for flowers.
                        RedDragonCnt = seat.SetAside,
                        FlowerCount = seat.SetAside,
                    },
                },
            }
        );
    }

    public void MeldLaid(Seat seat, TableMeld meld)
    {
        replay.NoteMeld(seat, meld);
        // Each player gets this same message, so whatever ToProtocol.Meld puts into it is shown to
        // the whole table.
        room.TellAll(
            new()
            {
                PushDeskFuuroCardInfo = new() { Uid = seat.Uid, FuuroCardInfo = ToProtocol.Meld(meld, seat, board.Wall) },
            }
        );
    }

    public void PassedWin(Seat seat) =>
        room.TellAll(
            new()
            {
                PushDeskGuoHu = new() { Uid = seat.Uid, Count = seat.PassedWins },
            }
        );

    /// <summary>Shows a win after which play goes on.</summary>
    public void Win(WinningTile win)
    {
        // One message covers all winners on the same tile: with two of them, Winners holds two
        // uids and both maps have an entry under each.
        var push = new Push_Desk_HuInfo
        {
            Card = ToProtocol.Won(win.Tile, board.Wall),
            WinType = (int)(win.SelfDrawn ? EndType.SelfDrawn : EndType.OnDiscard),
        };
        foreach (var (seat, worth) in win.Winners)
        {
            push.Winners.Add(seat.Uid);
            // Read as it stands now, so the index must already be set for this win.
            push.WinIndexs[seat.Uid] = seat.WinIndex;
            push.WinInfos[seat.Uid] = ToProtocol.Summary(worth);
        }
        room.TellAll(new() { PushDeskHuInfo = push });
    }

    // For the one who is asked.

    public void Offer(Question question)
    {
        // The win button shows the win's value, so that comes first.
        if (question.Win is { } win)
            room.Tell(question.Seat.Player, new() { PushDeskHuMultiInfo = new() { Multi = win.Total } });
        // The clock starts from what is left for this question, not from the full time to act.
        var clock = ToProtocol.Clock(questions.Left(question));
        // Pong and ExposedKong, for example, become { 2: true, 3: true }. ToDictionary throws on a
        // repeated key, so no act may be offered twice in one question.
        var offers = question.Offers.ToDictionary(offer => (int)offer, _ => true);
        // A tile up for claims decides the kind of message: with one, the player is asked about
        // that tile; without one, about his own hand.
        room.Tell(
            question.Seat.Player,
            question.Tile is { } tile
                ? new()
                {
                    PushDeskActionPollingInfo = new()
                    {
                        CountdownTimeInfo = clock,
                        RiverCardInfo = info.Claimed(tile),
                        ActionMap = { offers },
                    },
                }
                : new()
                {
                    PushDeskActionPickupInfo = new() { CountdownTime = clock, ActionMap = { offers } },
                }
        );
    }

    /// <summary>Offers the groups of tiles with which the chosen action can be made.</summary>
    public void Choices(Question question)
    {
        var push = new Push_Desk_DoingSelectCardListInfo { CountdownTime = ToProtocol.Clock(questions.Left(question)) };
        push.SelectCardList.AddRange(question.Choices.Select(ToProtocol.Choice));
        // Only a claim has a target tile; for a choice within the player's own hand the field
        // stays unset.
        if (question.Tile is { } tile)
            push.TargetCard = ToProtocol.Choice(tile.Piece);
        room.Tell(question.Seat.Player, new() { PushDeskDoingSelectCardListInfo = push });
    }
}
