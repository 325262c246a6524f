/*
 * Takes a round from the seating to the first decision of the players. Start, ThrowDice and Deal
 * form a chain in which the timer calls the next step, so the client has time for its animations.
 * Deal fills the hands, sends every player his own view of the table and then opens the exchange
 * of tiles, the choice of a missing suit or normal play.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The start of a round: seating, dice and the deal.</summary>
sealed partial class Round
{
    // The client shows the seats, throws the dice and builds the wall before it can take the next message.
    const int SeatsShown = 3000;
    const int DiceThrown = 4000;

    /// <summary>A shorter pause when the players stay at the same table, with no matchmaking screen to leave.</summary>
    const int SeatsKnown = 1800;

    public void Start()
    {
        room.State = RoomState.BeforeDeal;
        var seating = new Push_Home_HomePrePlay();
        seating.PartnerListInfo.AddRange(info.Partners);
        room.TellAll(new() { PushHomeHomePrePlay = seating });
        // A last dealer of 0 means that no round came before at this table, so the longer pause
        // applies.
        timer.Then(Place.LastDealer == 0 ? SeatsShown : SeatsKnown, ThrowDice);
    }

    void ThrowDice()
    {
        board.Stage = Stage.Dice;
        room.TellAll(
            new()
            {
                PushDeskDiceInfo = new()
                {
                    DiceInfo = info.Dice,
                    DealerUid = Dealer.Uid,
                    OriginCardNum = wall.Size,
                    PrevDealerUid = Place.LastDealer,
                },
            }
        );
        timer.Then(DiceThrown, Deal);
    }

    void Deal()
    {
        room.State = RoomState.Playing;
        // The tiles must be dealt before the advice and the tables below, which are both made from
        // the hands.
        board.Deal();
        if (room.Category == 32)
            foreach (var seat in seats)
                seat.Advice = Advice.For(seat.Holding().Concealed);

        board.Stage = Stage.Turns;
        foreach (var seat in seats)
            room.Tell(seat.Player, new() { ResHomeHomePlay = DealtTable(seat) });
        Replay.Begin();
        if (room.Fee != 0)
            journal.TellFee(ledger.TakeFee());
        if (Place.Number == 1)
            room.RobotChat.Greet();

        // The exchange is tested first, so a room with both rules starts with it and not with the
        // missing suits.
        if (rules.ChangeThree)
            AskForThreeTiles();
        else if (rules.MissingSuit)
            AskForMissingSuits();
        else
            BeginPlay();
    }

    /// <summary>
    /// Built anew for each viewer, because a hand is written differently for its owner than for the
    /// others.
    /// </summary>
    Res_Home_HomePlay DealtTable(Seat viewer)
    {
        var table = new Res_Home_HomePlay
        {
            WallInfo = info.Wall(),
            RoundInfo = info.Round,
            DeskInfo = info.Desk,
            RiverInfo = info.Rivers(),
            FuuroInfo = new(),
        };
        table.PartnerListInfo.AddRange(info.Partners);
        table.TmpEmotionInfo.AddRange(room.TakeWaitingBlessing(viewer.Uid));
        foreach (var seat in seats)
        {
            table.HandCardInfo[seat.Uid] = Records.Hand(seat, wall, seat == viewer);
            table.HandCardNumMap[seat.Uid] = seat.Hand.Count;
            if (rules.SetAside != 0)
                table.RedDragonCountMap[seat.Uid] = seat.SetAside;
        }
        return table;
    }
}
