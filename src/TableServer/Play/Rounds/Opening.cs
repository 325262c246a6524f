using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The start of a round: the players see who sits where, the dice are thrown and the tiles are dealt.</summary>
/// <param name="dealt">Goes on when everybody has his tiles.</param>
sealed class Opening(Room room, Board board, TableInfo info, StepTimer timer, Action dealt)
{
    // The client shows the seats, throws the dice and builds the wall before it can take the next message.
    const int SeatsShown = 3700,
        DiceThrown = 4000;

    // Shorter for players who stay at their table: no matchmaking screen to leave, and no dealer to be introduced.
    const int SeatsKnown = 1800,
        DiceThrownAgain = 3000;

    bool IsFirst => board.Place.LastDealer == 0;

    public void Start()
    {
        room.State = RoomState.BeforeDeal;
        room.TellAll(new() { PushHomeHomePrePlay = new() { PartnerListInfo = { info.Partners } } });
        timer.Then(IsFirst ? SeatsShown : SeatsKnown, ThrowDice);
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
                    DealerUid = board.Dealer.Uid,
                    OriginCardNum = board.Wall.Size,
                    PrevDealerUid = board.Place.LastDealer,
                },
            }
        );
        timer.Then(IsFirst ? DiceThrown : DiceThrownAgain, Deal);
    }

    void Deal()
    {
        room.State = RoomState.Playing;
        board.Deal();
        if (board.Rules.Type == GameType.TYPE_CRAZYMJ_BUXIPAI)
            foreach (var seat in board.Seats)
                seat.Advice = Advice.For(seat.Holding().Concealed);

        board.Stage = Stage.Dealt;
        foreach (var seat in board.Seats)
            room.Tell(seat.Player, new() { ResHomeHomePlay = DealtTable(seat) });
        dealt();
    }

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
        foreach (var seat in board.Seats)
        {
            table.HandCardInfo[seat.Uid] = ToProtocol.Hand(seat, board.Wall, seat == viewer);
            table.HandCardNumMap[seat.Uid] = seat.Hand.Count;
            if (board.Rules.SetAside != 0)
                table.RedDragonCountMap[seat.Uid] = seat.SetAside;
        }
        return table;
    }
}
