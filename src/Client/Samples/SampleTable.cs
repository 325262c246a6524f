using Google.Protobuf.Collections;

namespace Lumora.Client.Samples;

/// <summary>Builds a table in mid-round for the samples that show something on or over it.</summary>
static class SampleTable
{
    /// <summary>The ids of the local player and, in turn, of the others.</summary>
    public const long Own = 178359,
        Right = Own + 1,
        Top = Own + 2,
        Left = Own + 3;

    const int WallTiles = 136;

    /// <summary>Signs in, and seats four players at a table of that game.</summary>
    public static GameModel SitDown(GameType game, HomeType kind)
    {
        (GameContext.loginSuccess, GameContext.Uid) = (true, (int)Own);
        PlayerInfoMgr.Instance.loginData.userInfo.avatarUrl = SamplePictures.Face();
        App.ControllerManager.Register<GameController>(ControllerConst.Game);
        var table = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        table.homeInfo = new()
        {
            HomeId = 123456,
            OwnerUid = kind == HomeType.GoldGame ? 0 : Own + 1,
            HomeType = (int)kind,
            Category = (int)game,
            Status = (int)HomeStatus.Doing,
            HomeConfig = """{"playerNum":4,"roundNum":8,"systemCountdownTime":15}""",
        };
        string[] names = ["荔湾阿梅不打烊茶楼", "东山兰姐", "西关陈叔", "龙"];
        table.ResetPartnerListInfo(
            names.Select(
                (name, i) =>
                    new Bean_Desk_PartnerInfo
                    {
                        Uid = Own + i,
                        DoorWind = i + 1,
                        Nickname = name,
                        AvtarUrl = SamplePictures.Face(i),
                        Coin = 1_286_000 * i + 800,
                        PointNum = i * 12 - 20,
                        IsTrust = i == 1,
                    }
            )
        );
        table.diceInfo = new() { DealerUid = Own + 3 };
        table.wallInfo = new() { GhostList = { 35 }, RemainCardNum = 83 };
        table.handCardMap = new()
        {
            [Own] = new()
            {
                HandCardMap =
                {
                    [1] = new()
                    {
                        Sid = 1,
                        Cid = 3,
                        Type = 1,
                    },
                    [2] = new()
                    {
                        Sid = 2,
                        Cid = 13,
                        Type = 2,
                    },
                },
            },
        };
        return table;
    }

    /// <summary>The 3D table with all its panels, for the players that <see cref="SitDown"/> has seated.</summary>
    public static GameView3D Build()
    {
        var model = TableNow.Model!;
        PlayerInfoMgr.Instance.loginData.lastGameData = model.homeInfo!.Category; // the cloth shows its name
        if (TableNow.IsCoinMatch)
            PlayerInfoMgr.Instance.curServerConfigInfo ??= new() { category = model.homeInfo.Category, basePoint = 1000 };
        // Flowers are wild there; any other wild tile would be revealed in a window of its own.
        if (GameUtils.IsCrazyMj() && !GameUtils.IsHongZhongXueLiu())
            model.wallInfo!.GhostList[0] = 41;
        Templates.Instantiate("table/table-overlay", SampleCanvas.Ground);
        var table = new SceneObject(nameof(GameView3D)).AddComponent<GameView3D>();
        App.ViewManager.Open(ViewConst.GameUI);
        return table;
    }

    /// <summary>The 3D table before anybody has sat down.</summary>
    public static void BuildEmpty()
    {
        App.ControllerManager.Register<GameController>(ControllerConst.Game);
        new SceneObject(nameof(GameView3D)).AddComponent<GameView3D>();
    }

    /// <summary>Gives each seat a hand, that many discards and melds, and takes those tiles from the wall.</summary>
    public static void Deal(GameView table, int discards, int melds)
    {
        var model = TableNow.Model!;
        var players = model.partnerList!.Length;
        // About what such a round leaves; fewer players play with fewer tiles.
        var left = Math.Max(4, WallTiles - (players - 1) * discards - 20 * (5 - players));
        TableNow.Overlay!.wallCount.Show(left);
        table.InitCardRiverPos();
        table.InitCardWall(WallTiles, Own, false);
        table.UpdateCardWall(WallTiles, left, 0, false, false);
        table.dashBoard!.UpdateWindInfo();
        model.riverInfo = new();
        foreach (var player in model.partnerList!)
        {
            var seat = model.GetPlayerRelativeDirection(player.Uid);
            table.handCardViewMap[seat].ResetHandCard(13 - 3 * melds, false);
            var river = model.riverInfo.PartnerRiverMap[player.Uid] = new();
            for (var i = 0; i < discards; i++)
            {
                var tile = new Bean_Card_RiverCardInfo
                {
                    Uid = player.Uid,
                    Cid = (i + (int)seat) % 3 * 10 + i * 4 % 9 + 1,
                    Sid = i,
                };
                river.RiverCardList.Add(tile);
                table.cardRiverViewMap[seat].NewRiverCard(tile);
            }
            for (var i = 0; i < melds; i++)
                table
                    .fuuroViewMap[seat]
                    .NewFuuro(
                        new() { Type = (int)FuuroType.Pong + i, CardList = { new Bean_Card_HandCardInfo { Cid = 21 + i + (int)seat } } },
                        false
                    );
        }
        table.GetIFrontHandView()!.RandomHandCard(Hand(14 - 3 * melds), false, false);
        TableNow.Overlay!.UpdateUI();
    }

    public static MapField<int, Bean_Card_HandCardInfo> Hand(int count) =>
        new()
        {
            Enumerable
                .Range(1, count)
                .ToDictionary(
                    sid => sid,
                    sid => new Bean_Card_HandCardInfo
                    {
                        Sid = sid,
                        Type = sid / 6 + 1,
                        Wid = sid,
                        Cid = sid / 6 * 10 + sid % 6 + 1,
                    }
                ),
        };

    /// <summary>The overlay of a table at which each player has discarded eight tiles.</summary>
    public static GameUIView Overlay(GameType game, HomeType kind)
    {
        SitDown(game, kind);
        Deal(Build(), discards: 8, melds: 1);
        var overlay = TableNow.Overlay!;
        overlay.ShowLight(Direction.Right);
        return overlay;
    }

    /// <summary>Opens a window over a table at which nobody has discarded yet.</summary>
    public static void Open(string window, params object?[] data)
    {
        SitDown(GameType.TypeXueZhanDaoDi, HomeType.GoldGame);
        Deal(Build(), discards: 0, melds: 0);
        App.WindowManager.Open(window, data);
    }

    /// <summary>A friend room in which so many players sit and the match has not begun.</summary>
    public static void FillRoom(long owner, int players)
    {
        var overlay = Overlay(GameType.TypeTuiDaoHu, HomeType.FriendGame);
        var table = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        var room = table.homeInfo!;
        (room.Status, room.OwnerUid) = ((int)HomeStatus.Uninit, owner);
        foreach (var seat in table.partnerList!.Take(players))
        {
            room.JoinUidMap[seat.DoorWind] = seat.Uid;
            room.JoinPlayerMap[seat.Uid] = new()
            {
                Uid = seat.Uid,
                Nickname = seat.Nickname,
                AvtarUrl = seat.AvtarUrl,
                Status = (int)(seat.DoorWind == 3 ? PlayerStatus.PlayerStatusJoin : PlayerStatus.PlayerStatusReady),
            };
        }
        table.ResetPartnerListInfo(null);
        App.ViewManager.Open(ViewConst.GameUI);
        overlay.wallCount.Hide();
        TableNow.View!.Clear(false);
    }
}
