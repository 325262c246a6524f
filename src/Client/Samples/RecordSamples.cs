/*
 * Fills the records windows and the record panel with invented matches. Match computes a match
 * from its number alone, so the list, the details and the summary agree on the same number. The
 * usual path is to sign in, open the window and then dispatch the message that would carry the
 * server's answer, as Page does for friend-room matches. Coin rounds come from CoinAnswer, which
 * the window receives as a message and the panel finds already parsed in RoleInfoManager.
 */
namespace Lumora.Client.Samples;

/// <summary>The records windows, filled with made-up matches.</summary>
public static class RecordSamples
{
    /// <summary>
    /// Noon is in Unix seconds and falls at 12:00 UTC. Match goes back 600 seconds, ten minutes,
    /// for each number, and the rounds in Details go forward by 317.
    /// </summary>
    const long Own = SampleTable.Own,
        Noon = 1_768_737_600;

    /// <summary>
    /// Runs parallel to faces: the same index gives a player's name and picture, so the two must
    /// stay equally long. Index 0 is the local player.
    /// </summary>
    static readonly string[] names = ["荔湾阿梅", "老齐", "小宁", "一个名字很长的玩家", "荣伯", "Amy", "西关陈叔"];
    static readonly string[] faces = ["face-mei", "face-qi", "face-ning", "face-kun", "face-bo", "face-xue", "face-chen"];
    /// <summary>
    /// The order matters to Match, which picks by number % 4: index 2 is the two-player game, and 2
    /// is also the remainder for which Match seats only two.
    /// </summary>
    static readonly GameType[] games = [GameType.TypeTuiDaoHu, GameType.TypeHuiZhouZhuangGuiPai, GameType.TypeTwo, GameType.TypeHongZhong];

    /// <summary>A match of the local player; the higher the number, the older.</summary>
    public static Bean_Stage_FriendRoomRecord Match(int number)
    {
        // The points add up to zero whatever the number is. Number 1 gives 47, 12, -20 and -39;
        // number 2 is a match of two with 24 and -24.
        int[] points = number % 4 == 2 ? [24, -24] : [46 + number, 12, -20, -38 - number];
        var totals = new Bean_Stage_UserBattlePointWithTime { Time = Noon - number * 600 };
        foreach (var (seat, point) in points.Index())
        {
            // The local player takes seat 0 in even matches and seat 1 in odd ones. The others get
            // an index from 1 to 6, distinct because neighbouring seats give neighbouring
            // remainders. Number 1 seats the indexes 2, 0, 4 and 5.
            var who = seat == number % 2 ? 0 : 1 + (seat + number) % (names.Length - 1);
            totals.UserPoints.Add(
                new Bean_Stage_UserBattlePoint
                {
                    Uid = Own + who,
                    Nickname = names[who],
                    AvatarUrl = SamplePictures.Url(faces[who]),
                    Point = point,
                }
            );
        }
        return new()
        {
            GameType = (int)games[number % games.Length],
            BattleId = 100 + number,
            HomeId = 208631 + number * 137,
            Round = 6,
            TotalRound = 8,
            OwnerUid = totals.UserPoints[0].Uid,
            DataHomeConfig = "{}",
            UserPointList = { totals },
        };
    }

    /// <summary>Answers the page request of the open records view.</summary>
    public static void Page(int first, int count, int total) =>
        App.MessageCenter.Dispatch(
            SocketMsg.SocketHistoryRecord,
            new PbMessage
            {
                ResStageFriendRoomRecord = new()
                {
                    FriendRoomRecord = { Enumerable.Range(first, count).Select(Match) },
                    TotalCount = total,
                    TotalPoint = 36,
                },
            }
        );

    [WindowSample("HistoryRecordWindow")]
    public static void Matches()
    {
        // The window opens before the answers go out, because they are dispatched once and only a
        // listener that is already there gets them.
        Open(false);
        Page(0, 8, 8);
        App.MessageCenter.Dispatch(HttpMsg.REQ_TOTAL_SCORE_INFO, """{"code":0,"data":{"videoRecordInfo":{"datePermission":{}}}}""");
    }

    [WindowSample("HistoryRecordWindow", "no matches")]
    static void Empty()
    {
        Open(false);
        // An answer with no records is still sent, so the window shows an empty list and not one
        // that is waiting.
        Page(0, 0, 0);
    }

    [WindowSample("HistoryRecordWindow", "coin rounds")]
    static void Coins()
    {
        Open(true);
        App.MessageCenter.Dispatch(HttpMsg.HttpGoldHistoryRecord, CoinAnswer);
    }

    [WindowSample("HistoryRecordDetailWindow")]
    static void Details()
    {
        SignIn();
        var match = new MyFriendRoomRecord(Match(1));
        App.WindowManager.Open(
            WindowConst.HistoryRecordDetail,
            match.record.BattleId,
            match.Caption.Names(),
            match.Caption.Uids(),
            match.record
        );
        // In each round the seat with index round % 4 wins what the other three lose. In round 2,
        // seat 2 gets 18 + 6 = 24 and the others lose 8 each.
        var rounds = Enumerable
            .Range(0, 8)
            .Select(round => new Bean_Stage_UserBattlePointWithTime
            {
                Time = Noon + round * 317,
                PlayCode = 8120551 + round,
                UserPoints =
                {
                    match
                        .Caption.Uids()
                        .Select(
                            (uid, seat) =>
                                new Bean_Stage_UserBattlePoint { Uid = uid, Point = seat == round % 4 ? 18 + 3 * round : -6 - round }
                        ),
                },
            });
        App.MessageCenter.Dispatch(
            SocketMsg.SocketHistoryRecordDetail,
            new PbMessage { ResStageFriendRoomRecordSplit = new() { FriendRoomRecordSplit = new() { UserPointList = { rounds } } } }
        );
    }

    [WindowSample("HistoryRecordComponentSum")]
    static void Summary()
    {
        SignIn();
        App.WindowManager.Open(
            WindowConst.HistoryRecordComponentSum,
            Enumerable.Range(0, 8).Select(number => new MyFriendRoomRecord(Match(number))).ToList()
        );
    }

    [WindowSample("UnlockTotalScoreWindow")]
    static void Unlock() => App.WindowManager.Open(WindowConst.UnlockTotalScore, "2026-1-18");

    [WindowSample("RoleHistoryRecordComponent")]
    static void Panel()
    {
        // The friend-room list needs a page sent after the panel is open. PanelOfCoins sends none,
        // as OpenPanel has already stored the coin rounds.
        OpenPanel(false);
        Page(0, 5, 5);
    }

    [WindowSample("RoleHistoryRecordComponent", "coin rounds")]
    static void PanelOfCoins() => OpenPanel(true);

    /// <summary>
    /// Built anew on each read. The three dollar signs leave single and double braces literal, so
    /// only a triple brace inserts the joined rounds. The sums include a loss, a zero and a
    /// nine-digit win.
    /// </summary>
    static string CoinAnswer =>
        $$$"""{"code":0,"data":{"records":[{{{string.Join(',', new long[] { 123456, -3000, 0, 987654321, -45000, 600 }.Select(CoinRound))}}}]}}""";

    /// <summary>
    /// IDs and minutes fall as i rises, so the newest round comes first: i = 0 gives ID 9 at
    /// 20:40:07, i = 5 gives ID 4 at 20:35:07. The games repeat after four rounds.
    /// </summary>
    static string CoinRound(long coins, int i) =>
        $$"""{"ID":"{{9 - i}}","GameKind":{{(int)games[i % games.Length]}},"CostCoin":{{coins}},"DataTime":"2026-01-18 20:{{40 - i}}:07"}""";

    /// <summary>
    /// Sets the coin flag on each call, also to false, so a coin scene shown earlier does not
    /// change the next one.
    /// </summary>
    static void SignIn(bool coins = false)
    {
        SampleTable.SitDown(GameType.TypeTuiDaoHu, HomeType.None);
        App.HistoryRecordManager.PlayedForCoins = coins;
    }

    public static void Open(bool coins)
    {
        SignIn(coins);
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
    }

    static void OpenPanel(bool coins)
    {
        // The uid and the parsed coin rounds are stored right after signing in, before the panel
        // exists, so they are there when InitData runs. They are stored for friend-room matches
        // too.
        SignIn(coins);
        (App.RoleInfoManager.CurScoreUid, App.RoleInfoManager.CurGoldCacheData) = (Own, GoldHistoryRecord.ListFrom(Json.Parse(CoinAnswer)));
        var sheet = new SceneObject("Sheet", SampleCanvas.Ground).AddComponent<Image>();
        (sheet.Sprite, sheet.Transform.SizeDelta) = ("dialog", new(910, 580));
        // The panel is a child of the sheet, which gives it a background. It is not opened by the
        // window manager, so its three steps are called by hand, in this order.
        var panel = Templates.Instantiate<RoleHistoryRecordComponent>("RoleHistoryRecordComponent", sheet.Transform);
        panel.InitUI();
        panel.InitData();
        panel.OpenUI();
    }
}
