/*
 * Shows the steps around a coin match: choosing a game or level, searching for a table, running
 * out of money and receiving rewards. Rooms invents a ladder of levels for a game, and Own puts a
 * sum into the player's wallet. Open, OpenOlder, Match, WantRoom and Broke combine these into the
 * shared player state before a window appears. That state outlives a single call, so each path
 * sets what its window depends on.
 */
namespace Lumora.Client.Samples;

/// <summary>The ways into a coin match.</summary>
static class GoldSamples
{
    [WindowSample("NewHallMainWindow")]
    static void Levels() => Open(Rooms(GameType.TypeTuiDaoHu, 6), 128_600);

    /// <summary>
    /// With 3,000 coins only the first level is within reach, since the entries are 1,000, 6,000
    /// and 36,000.
    /// </summary>
    [WindowSample("NewHallMainWindow", "three levels")]
    static void FewLevels() => Open(Rooms(GameType.TypeTwo, 3), 3_000);

    [WindowSample("NewHallMainWindow", "eight levels, beans, long words")]
    static void ManyLevels()
    {
        var rooms = Rooms(GameType.TYPE_CRAZYMJ_BUXIPAI, 8);
        // Raises the sums a thousandfold to test wide numbers; the first entry becomes 1,000,000.
        // The top level keeps its maximum of 0, as 0 * 1000 is still 0.
        foreach (var room in rooms.homeList!)
        {
            (room.minEnterCoin, room.maxEnterCoin, room.basePoint) = (
                room.minEnterCoin * 1000,
                room.maxEnterCoin * 1000,
                room.basePoint * 1000
            );
            room.goldRule = new()
            {
                maxWin = 999_999,
                flowerCount = 4,
                noShuffle = 1,
            };
        }
        // Stored before the window opens, so that the rules of this game already count as seen.
        GameUtils.SetLocalStorage(RuleHelpWindow.SeenKey(GameType.TYPE_CRAZYMJ_BUXIPAI), "1");
        Open(rooms, 30_000_000);
    }

    [WindowSample("HallMainWindow")]
    static void OlderLevels() => OpenOlder(6);

    [WindowSample("HallMainWindow", "eight levels")]
    static void ManyOlderLevels() => OpenOlder(8);

    static void OpenOlder(int levels)
    {
        Own(128_600);
        // The older window is opened without data, so the rooms are placed in the shared
        // configuration first.
        PlayerInfoMgr.Instance.SetHomeConfig(Rooms(GameType.TypeTuiDaoHu, levels));
        // Only as many items as there are rooms are touched, because newData is read without a
        // null check. The division is whole: level 1 shows 12806, level 6 shows 2134.
        foreach (var item in App.WindowManager.Open<HallMainWindow>(WindowConst.HallMainWindow)!.hallMainItems.Take(levels))
            item.UpdateOnlineTxt(12806 / item.newData!.level);
    }

    [WindowSample("SelectCategoryWindow")]
    static void Games()
    {
        Own(128_600);
        var hall = App.ControllerManager.GetControllerModel<HallModel>(ControllerConst.Hall);
        // Without a hall model the player counts are left out and the window still opens.
        if (hall != null)
            hall.SetOnlineNum(
                new()
                {
                    DeskTypePlayerNumMap =
                    {
                        [(int)GameType.Type100] = 9371,
                        [(int)GameType.TypeTuiDaoHu] = 12806,
                        [(int)GameType.TypeXueLiuChengHe] = 8215,
                        [(int)GameType.TypeTwo] = 1204,
                        [(int)GameType.TypeXueZhanDaoDi] = 5027,
                        [(int)GameType.TypeHongZhong] = 2540,
                        [(int)GameType.TYPE_CRAZYMJ] = 6340,
                        [(int)GameType.TYPE_HONGZHONGXUELIU] = 4106,
                        [(int)GameType.TypeZhuoPaiTuiDaoHu] = 58,
                    },
                }
            );
        App.WindowManager.Open(WindowConst.SelectCategoryWindow);
    }

    [WindowSample("NewMatchWindow")]
    static void Search() => Match(WindowConst.NewMatchWindow, new Res_Home_Match { ServerId = 10202, Countdown = 15 });

    /// <summary>
    /// No answer is passed, so the window receives an empty array, not null.
    /// </summary>
    [WindowSample("NewMatchWindow", "request under way")]
    static void Request() => Match(WindowConst.NewMatchWindow);

    /// <summary>
    /// Passes the second and third of four rooms. Each call to Rooms builds its own list, with
    /// equal values.
    /// </summary>
    [WindowSample("NewMatchWindow", "rises to higher rooms", At = 1.4f)]
    static void Rise() =>
        Match(WindowConst.NewMatchWindow, Rooms(GameType.TypeTuiDaoHu, 4).homeList![1], Rooms(GameType.TypeTuiDaoHu, 4).homeList![2]);

    [WindowSample("MatchWindow")]
    static void OlderSearch() => Match(WindowConst.MatchWindow, new Res_Home_Match { ServerId = 10202, Countdown = 15 });

    [WindowSample("GoldBrokenWindow")]
    static void Broke() => Broke(10, GameType.TypeTuiDaoHu, 0);

    [WindowSample("GoldBrokenWindow", "beans, a higher room")]
    static void BrokeInBeans() => Broke(12_000, GameType.TYPE_CRAZYMJ_BUXIPAI, 2);

    [WindowSample("RewardWindow")]
    static void Reward() => GameUtils.ShowReward(RewardType.Coin, 3000);

    [WindowSample("RewardWindow", "on the way to another room")]
    static void RewardOnTheWay()
    {
        // The wanted room and the current one differ on purpose: 70,000 coins cover the 6,000 for
        // index 1 but not the 216,000 for index 3. Both are in place before the reward is shown.
        WantRoom(70_000, GameType.TypeTuiDaoHu, 1);
        PlayerInfoMgr.Instance.curServerConfigInfo = Rooms(GameType.TypeTuiDaoHu, 4).homeList![3];
        QuickStartNewMgr.Instance.enterType = GoldEnterType.NextRound;
        GameUtils.ShowReward(RewardType.Coin, 3000);
    }

    [WindowSample("RewardWindow", "many, long words")]
    static void Rewards() =>
        GameUtils.ShowRewardList([
            new(RewardType.Coin, 128_600, title: "贵族加成"),
            new(RewardType.Diamond, 100),
            new(RewardType.Ticket, 6),
            new(RewardType.Bean, 30_000_000),
            new(RewardType.ItemCloth, 168, "江南烟雨春水初生主题牌桌", scale: 1, itemID: 7),
        ]);

    /// <summary>
    /// Prepares a player who wants to enter one of four rooms. The level is an index from 0 to 3,
    /// one less than the level number in the room. A given entry replaces the room's minimum before
    /// the configuration is stored; null keeps the computed one.
    /// </summary>
    public static void WantRoom(long money, GameType type, int level, long? entry = null)
    {
        ShopSamples.Prepare(level == 0 ? 1 : 6);
        Own(money);
        var rooms = Rooms(type, 4);
        if (entry is { } least)
            rooms.homeList![level].minEnterCoin = least;
        PlayerInfoMgr.Instance.SetHomeConfig(rooms);
        Wallet.Current.Set(RewardType.Ticket, 2);
        QuickStartNewMgr.Instance.serverId = rooms.homeList![level].serverId;
    }

    /// <summary>
    /// The money should lie below the chosen room's minimum: 10 against 1,000 at index 0, or 12,000
    /// against 36,000 at index 2.
    /// </summary>
    static void Broke(long money, GameType type, int level)
    {
        WantRoom(money, type, level);
        App.AlmsMgr.reliefData = new() { freeTotalCount = 2, freeAwardNum = 3000 };
        App.WindowManager.Open(WindowConst.GoldBrokenWindow, new GoldBrokeCardParam { gameType = (int)type, cancel = "前往低级场" });
    }

    static void Match(string window, params object[] data)
    {
        Own(30_000);
        // Index 1 is the upper of two rooms and therefore has no maximum, only 0.
        PlayerInfoMgr.Instance.curServerConfigInfo = Rooms(GameType.TypeTuiDaoHu, 2).homeList![1];
        SampleTable.BuildEmpty();
        App.WindowManager.Open(window, data);
    }

    static void Open(BeanHomeInfo rooms, long money)
    {
        Own(money);
        App.WindowManager.Open(WindowConst.NewHallMainWindow, rooms);
        // The items exist only once the window is open, so the player counts follow afterwards.
        foreach (var item in App.WindowManager.GetWindowObject(WindowConst.NewHallMainWindow)!.GetComponentsInChildren<NewHallMainItem>())
            item.UpdateOnlineTxt(12806 / item.newData.level);
    }

    /// <summary>
    /// Writes the same sum as coins and as beans, so a sample need not care which of the two its
    /// game uses.
    /// </summary>
    static void Own(long money)
    {
        var login = PlayerInfoMgr.Instance.loginData;
        login.wallet.Set(RewardType.Coin, money);
        login.wallet.Set(RewardType.Bean, money);
        login.userInfo.avatarUrl = SamplePictures.Face();
    }

    /// <summary>
    /// Prices grow by powers: base and cost by 4, entry limits by 6. Level 3 of 6 has base 1,600,
    /// cost 800 and limits of 36,000 and 1,800,000. The last level has maximum 0. The level number
    /// stops at 6, so with eight rooms the last three share it, while their server ids stay
    /// distinct.
    /// </summary>
    static BeanHomeInfo Rooms(GameType type, int levels) =>
        new()
        {
            category = (int)type,
            subType = (int)type,
            homeList =
            [
                .. Enumerable
                    .Range(1, levels)
                    .Select(level => new BeanHomeDetail
                    {
                        serverId = 10000 + (int)type * 100 + level,
                        category = (int)type,
                        subType = (int)type,
                        level = Math.Min(level, 6),
                        openEndTime = 24,
                        horseNum = 2,
                        openGhostType = level % 3 + 2,
                        basePoint = (long)(100 * Math.Pow(4, level - 1)),
                        cost = (long)(50 * Math.Pow(4, level - 1)),
                        minEnterCoin = (long)(1000 * Math.Pow(6, level - 1)),
                        maxEnterCoin = level == levels ? 0 : (long)(50_000 * Math.Pow(6, level - 1)),
                    }),
            ],
        };
}
