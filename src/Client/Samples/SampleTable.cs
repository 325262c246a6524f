using Google.Protobuf.Collections;

namespace Lumora.Client.Samples;

/// <summary>Builds a table in mid-round for the samples that show something on or over it.</summary>
static class SampleTable
{
    /// <summary>The 3D table with all its panels, for the players that <see cref="TableSamples.SitDown"/> has seated.</summary>
    public static GameView3D Build()
    {
        var model = TableNow.Model!;
        PlayerInfoMgr.Instance.loginData.lastGameData = model.homeInfo!.Category; // the cloth shows its name
        if (TableNow.IsCoinMatch)
            PlayerInfoMgr.Instance.curServerConfigInfo ??= new() { category = model.homeInfo.Category, basePoint = 1000 };
        // Flowers are wild there; any other wild tile would be revealed in a window of its own.
        if (GameUtils.IsCrazyMj() && !GameUtils.IsHongZhongXueLiu())
            model.wallInfo!.GhostList[0] = 41;
        Templates.Instantiate("table/table-overlay", Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground"));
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
        var left = Math.Max(4, 136 - (players - 1) * discards - 20 * (5 - players));
        TableNow.Overlay!.wallCount.Show(left);
        table.InitCardRiverPos();
        table.InitCardWall(136, TableSamples.Own, false);
        table.UpdateCardWall(136, left, 0, false, false);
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
}
