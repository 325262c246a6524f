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
        seating.PartnerListInfo.AddRange(seats.Select(Partner));
        room.TellAll(new() { PushHomeHomePrePlay = seating });
        Then(room.Pause(Place.LastDealer == 0 ? SeatsShown : SeatsKnown), ThrowDice);
    }

    void ThrowDice()
    {
        board.Stage = Stage.Dice;
        room.TellAll(
            new()
            {
                PushDeskDiceInfo = new()
                {
                    DiceInfo = Dice,
                    DealerUid = Dealer.Uid,
                    OriginCardNum = wall.Size,
                    PrevDealerUid = Place.LastDealer,
                },
            }
        );
        Then(room.Pause(DiceThrown), Deal);
    }

    void Deal()
    {
        room.State = RoomState.Playing;
        board.Deal();
        if (room.Category == 32)
            foreach (var seat in seats)
                seat.Advice = Advice.For(seat.Holding().Concealed);

        board.Stage = Stage.Turns;
        foreach (var seat in seats)
            room.Tell(seat.Player, new() { ResHomeHomePlay = DealtTable(seat) });
        NoteDeal();
        PayFee();
        if (Place.Number == 1)
            room.RobotChat.Greet();

        if (rules.ChangeThree)
            AskForThreeTiles();
        else if (rules.MissingSuit)
            AskForMissingSuits();
        else
            BeginPlay();
    }

    Res_Home_HomePlay DealtTable(Seat viewer)
    {
        var table = new Res_Home_HomePlay
        {
            WallInfo = WallInfo(),
            RoundInfo = RoundInfo(),
            DeskInfo = DeskInfo(viewer),
            RiverInfo = RiverInfo(),
            FuuroInfo = new(),
        };
        table.PartnerListInfo.AddRange(seats.Select(Partner));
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

    // Messages shared by the deal, the draws and the reconnect snapshot.

    Bean_Desk_DiceInfo Dice => new() { Point1 = board.Dice.First, Point2 = board.Dice.Second };

    Bean_Desk_PartnerInfo Partner(Seat seat) =>
        new()
        {
            Uid = seat.Uid,
            DoorWind = seat.Wind,
            PointNum = seat.Player.Points,
            AvtarUrl = seat.Player.Persona.Avatar,
            Nickname = seat.Player.Persona.Nickname,
            Coin = room.Kind == RoomKind.Friend ? 0 : room.Held(seat.Player),
            Sex = seat.Player.Persona.Sex,
            Area = Persona.Area,
            IsTrust = seat.Player.Trustee,
            ShortCard = seat.MissingSuit,
            BrokenStatus = (int)seat.Credit,
            InvestTime = seat.Credit == Credit.Recharging ? (int)(Math.Max(0, seat.RechargeUntil - room.Loop.Now) / 1000) : 0,
        };

    Bean_Desk_Wallnfo WallInfo()
    {
        var info = new Bean_Desk_Wallnfo
        {
            RemainCardNum = wall.Remaining,
            OriginCardNum = wall.Size,
            DiceInfo = Dice,
            KongCount = wall.Replacements,
        };
        info.GhostList.AddRange(board.Wild);
        if (board.Indicator is { } shown)
            info.GhostTipInfo = new()
            {
                Cid = shown.Cid,
                Type = Records.SuitOf(shown.Cid),
                Sid = shown.Sid,
                Wid = wall.LeftAs(shown),
            };
        return info;
    }

    Bean_Desk_RoundInfo RoundInfo() =>
        new()
        {
            DealerUid = Dealer.Uid,
            RoundNum = Place.Number,
            BenNum = Place.KeptDeals,
            RoundStatus = 2,
            BattleId = Place.Battle,
            RoundId = Place.Id,
        };

    Bean_Desk_RiverInfo RiverInfo()
    {
        var info = new Bean_Desk_RiverInfo();
        foreach (var seat in seats)
        {
            var river = new Bean_Desk_PartnerRiverInfo();
            foreach (var tile in seat.River)
                river.RiverCardList.Add(Records.Discard(tile, seat, wall));
            info.PartnerRiverMap[seat.Uid] = river;
        }
        if (board.LastDiscard is { } last)
            info.LastRiverCardInfo = Records.Discard(last.Tile, last.Seat, wall);
        return info;
    }
}
