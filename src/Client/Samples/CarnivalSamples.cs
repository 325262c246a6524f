/*
 * Puts the carnival's windows on show without a server. Samples about a running or drawn period
 * fill the shared manager through StartPeriod before they open a window; those about winners then
 * push made-up replies through the message centre. The task samples build the state of
 * CarnivalTaskMgr with StartTasks and let that manager open the window, and the rest hand their
 * data over directly. The state lives in singletons and is overwritten, not restored, so a sample
 * has to set what it needs before it opens anything.
 */
using System.Collections;

namespace Lumora.Client.Samples;

/// <summary>The carnival's windows.</summary>
static class CarnivalSamples
{
    /// <summary>
    /// Hour is in milliseconds, 60 * 60 * 1000, to match the manager's timestamps. The twelve
    /// winners get consecutive uids from FirstWinner on, so the last is 20417744.
    /// </summary>
    const long Hour = 3_600_000,
        FirstWinner = 20_417_733;

    /// <summary>The number of the draw, and the best prize's id; those of the others lie below.</summary>
    const int Period = 7,
        BestPrize = 503;
    const string LongText =
        "恭喜您在第7期活动中获得一台名字很长很长的新款手机！请在2026/12/27 23:59:59前填写收货信息，逾期未领取的奖品将转入下一期。";

    const string LongRules = """
        1. 嘉年华每周开奖一次，开奖时间以活动页面下方的公告为准。
        2. 开奖前点击“获取兑奖码”领取本期兑奖码，每个账号每期限领一个，兑奖码只在当期有效。
        3. 开奖后输入兑奖码即可查询是否中奖。连续输错10次，将暂时无法查询。
        4. 实物奖品需要填写收货人、收货地址和手机号，我们会在十五个工作日内寄出。
        5. 话费奖品需要验证手机号，并在三个工作日内到账。
        6. 金豆奖品直接放入账户，可在不洗牌场使用。
        7. 请在本期结束前领取奖品，逾期未领取的大奖将自动转入下一期。
        8. 使用不正当手段参加活动的账号将被取消资格。如有疑问，请联系客服。
        """;
    /// <summary>
    /// The rounds asked for here are what the numbers given to StartTasks are measured against: 2,
    /// 3 and 5 in the short set, 66, 88 and 99 in the long one.
    /// </summary>
    const string ShortTasks = """{"items":[{"round":2,"awardNum":1},{"round":3,"awardNum":2},{"round":5,"awardNum":4}]}""",
        LongTasks = """{"items":[{"round":66,"awardNum":30},{"round":88,"awardNum":180},{"round":99,"awardNum":365}]}""";
    const string LongPrefix = "岭南春节限定典藏版豪华";

    static CarnivalMgr Manager => CarnivalMgr.Instance;

    static void Open(string key, params object?[] data) => App.WindowManager.Open(key, data);

    /// <summary>A period with three prizes.</summary>
    /// <param name="drawIn">Milliseconds until the draw; below 0 it has taken place.</param>
    /// <param name="prefix">Makes the names of the prizes longer.</param>
    static void StartPeriod(long drawIn, string prefix = "")
    {
        // Init comes first, so that the values assigned below are the last ones written.
        Manager.Init();
        // One reading of the clock serves all the times, which keeps their distances exact. With
        // drawIn at -2 hours the draw ended an hour ago and the period runs for 50 more; with 29
        // hours the draw is still ahead and the period ends in 81.
        var now = Manager.GetTimestamp(true);
        string[] names = ["新款手机", "500元购物卡", "100元话费"];
        string[] pictures = [SamplePictures.Url("prize-phone"), SamplePictures.Url("prize-card"), SamplePictures.Url("prize-fee")];
        // Ids count down from BestPrize: 503 for the phone, 502 for the shopping card, 501 for the
        // phone credit. AnswerWinners derives its award_id by the same rule, so the two must
        // change together.
        var items = names
            .Select(
                (name, i) =>
                    new CarnivalRewardConfig
                    {
                        id = BestPrize - i,
                        desc = prefix + name,
                        icon = pictures[i],
                        icon1 = pictures[i],
                    }
            )
            .ToList();
        // This replaces the whole dictionary, so 101 is the one key left in it.
        App.StringUtils.gameStringDic = new() { ["101"] = LongText };
        Manager.exchangeInfo = new();
        // The reward list reuses the configs above: levels run 1, 2, 3 and the counts 1, 5, 9,
        // from 1 + 4 * i.
        Manager.carnivalInfo = new()
        {
            fid = Period,
            timeStart = now - 100 * Hour,
            drawStart = now + drawIn,
            drawEnd = now + drawIn + Hour,
            timeEnd = now + drawIn + 52 * Hour,
            kefu = "cuiling_kefu",
            rewardConfig = items,
            reward =
            [
                .. items.Select(
                    (item, i) =>
                        new CarnivalRewardInfo
                        {
                            id = item.id,
                            lv = i + 1,
                            count = 1 + 4 * i,
                            config = item,
                        }
                ),
            ],
        };
    }

    /// <summary>What a server would answer: the winners, and who they are.</summary>
    static void AnswerWinners()
    {
        string[] names = ["荔湾阿梅", "东山口最会打麻将的兰姐", "西关陈叔", "阿豪"];
        var users = new JsonObject();
        // The value is assigned as a string, so under each uid lies JSON text inside a JSON
        // string, not a nested object. The four names repeat through i % 4.
        for (var i = 0; i < 12; i++)
            users[$"{FirstWinner + i}"] =
                $$"""{"uid":{{FirstWinner + i}},"nickname":"{{names[i % 4]}}","avtarUrl":"{{SamplePictures.Face(i)}}"}""";
        // Integer division puts four winners on each prize: i from 0 to 3 gives award 503 at level
        // 1, 4 to 7 gives 502 at level 2, 8 to 11 gives 501 at level 3. The status alternates
        // between 4 and 5.
        var records = string.Join(
            ',',
            Enumerable
                .Range(0, 12)
                .Select(i =>
                    $$"""{"uid":{{FirstWinner + i}},"award_id":{{BestPrize - i / 4}},"level":{{1 + i / 4}},"status":{{4 + i % 2}}}"""
                )
        );
        // The records go out before the user details, which are keyed by the same uids.
        App.MessageCenter.Dispatch(
            HttpMsg.CarnivalRecord,
            $$$"""{"code":0,"data":{"fid":{{{Period}}},"records":[{{{records}}}],"curIndex":12,"totalNum":12}}"""
        );
        // With three dollar signs a hole takes three braces, so the two closing braces that follow
        // it stay part of the JSON.
        App.MessageCenter.Dispatch(HttpMsg.CarnivalGetUserInfo, $$$"""{"code":0,"data":{"res":{{{users.ToJsonString()}}}}}""");
    }

    /// <summary>The template comes from a bundle some frames later, and only then is the list asked for.</summary>
    static void AnswerWinnersOnceOpen(string key)
    {
        // Without a server the question fails, and the window would say so.
        App.MessageCenter.AddOnce(HttpMsg.HttpError, _ => AnswerWinners());
        // The error handler is registered before the routine starts, so a question that fails
        // early is answered too. Both ways may fire; they dispatch the same data, so a second
        // answer changes nothing in it.
        App.WindowManager.StartRoutine(Answer());

        IEnumerator Answer()
        {
            // Checks again after each yield until the window's object exists. An answer sent
            // sooner could find no window listening.
            while (App.WindowManager.GetWindowObject(key) == null)
                yield return null;
            AnswerWinners();
        }
    }

    static void OpenWinners(string key, string prefix = "")
    {
        // A negative drawIn puts the draw in the past, which a list of winners needs, and the
        // period has to be in place before the window opens.
        StartPeriod(-2 * Hour, prefix);
        Open(key);
        AnswerWinnersOnceOpen(key);
    }

    /// <param name="value">The rounds played for each task, two digits each, the first task's last.</param>
    /// <param name="tasks">What the tasks ask for.</param>
    static void StartTasks(int value, string tasks = ShortTasks) =>
        CarnivalTaskMgr.Instance.taskInfo = CarnivalTaskInfo.Read(
            new()
            {
                Value = value,
                SrcUid = SampleTable.Own,
                TimeExpire = CarnivalTaskMgr.Now + 200_000,
                Cfg = tasks,
            },
            CarnivalTaskMgr.Now
        );

    [WindowSample("CarnivalEntranceWindow")]
    static void Waiting()
    {
        StartPeriod(29 * Hour);
        Manager.OpenCanivalEntranceWithInfo();
    }

    [WindowSample("CarnivalEntranceWindow", "long texts")]
    static void WaitingForLongNames()
    {
        StartPeriod(29 * Hour, LongPrefix);
        Manager.OpenCanivalEntranceWithInfo();
    }

    [WindowSample("CarnivalEntranceWindow", "drawn, codes blocked")]
    static void Drawn()
    {
        StartPeriod(-2 * Hour);
        // Set after StartPeriod, which puts an empty exchangeInfo in its place. Ten errors and a
        // time one hour ahead make the block that the sample shows.
        Manager.exchangeInfo = new() { errNum = 10, errorTimestemp = Manager.GetTimestamp(true) + Hour };
        Manager.OpenCanivalEntranceWithInfo();
        AnswerWinnersOnceOpen(WindowConst.CarnivalEntranceWindow);
    }

    [WindowSample("CarnivalRewardHistoryWindow")]
    static void History() => OpenWinners(WindowConst.CarnivalRewardHistoryWindow);

    [WindowSample("CarnivalRewardHistoryWindow", "long texts")]
    static void LongHistory() => OpenWinners(WindowConst.CarnivalRewardHistoryWindow, LongPrefix);

    [WindowSample("CarnivalRecordWindow")]
    static void Record() => OpenWinners(WindowConst.CarnivalRecordWindow);

    [WindowSample("CarnivalRewardListWindow")]
    static void List() => OpenWinners(WindowConst.CarnivalRewardListWindow);

    [WindowSample("CarnivalRewardWindow")]
    static void Prize() => Manager.ShowCarnivalReward(new() { desc = "新款手机", icon = SamplePictures.Url("prize-phone") }, null);

    [WindowSample("CarnivalAddressWindow", "long texts")]
    static void Address()
    {
        // With 0 the draw starts at this very moment and the period ends 52 hours from now, so the
        // address is asked for within the period.
        StartPeriod(0);
        Open(WindowConst.CarnivalAddressWindow, new CarnivalAddressData(Period, "", "", 101));
    }

    [WindowSample("CarnivalConfirmReceiverInfoWindow")]
    static void Confirm() =>
        Open(
            WindowConst.CarnivalConfirmReceiverInfoWindow,
            CarnivalDialog.Message("姓名：陈小梅\n地区：广东省广州市越秀区\n地址：北京路1号\n电话：13800000000")
        );

    [WindowSample("CarnivalConfirmReceiverInfoWindow", "long texts")]
    static void ConfirmLongAddress() =>
        Open(
            WindowConst.CarnivalConfirmReceiverInfoWindow,
            CarnivalDialog.Message(
                "姓名：欧阳小梅（请放在门卫处）\n地区：广西壮族自治区防城港市防城区\n"
                    + "地址：防城镇人民路一百二十八号翠岭花园第三期十六栋二单元一八〇二室，从东门进入后左转第二个电梯\n电话：13800000000"
            )
        );

    [WindowSample("CarnivalEditPhoneCodeWindow", "long texts")]
    static void TopUp() => Manager.OpenCarnivalWindow(new() { type = CarnivalWindowType.EditPhone, Tips1 = LongText });

    [WindowSample("CarnivalReceiveGoldenBeanWindow")]
    static void Beans() =>
        Open(
            WindowConst.CarnivalReceiveGoldenBeanWindow,
            CarnivalDialog.Message("恭喜获得幸运奖"),
            new CarnivalWindowParam { RewardNum = 50_000_000 }
        );

    [WindowSample("CarnivalExchangeFailWindow")]
    static void WrongCode() => Open(WindowConst.CarnivalExchangeFailWindow, 3, 10);

    /// <summary>
    /// Passes the same 3 and 10 as WrongCode, but through the manager, which leads to a different
    /// window.
    /// </summary>
    [WindowSample("CarnivalTipsWindow")]
    static void Tips() => Manager.OpenExchangeFailWindow(3, 10);

    [WindowSample("CarnivalRuleWindow", "long texts")]
    static void Rules() => Manager.OpenCarnivalWindow(new() { type = CarnivalWindowType.CarnivalRule, Rule = LongRules });

    [WindowSample("CarnivalCardRuleWindow")]
    static void CardRules() => Open(WindowConst.CarnivalCardRuleWindow);

    [WindowSample("CarnivalNoticeWindow")]
    static void Notice() =>
        Open(
            WindowConst.CarnivalNoticeWindow,
            new CarnivalAwardNoticeParam
            {
                curNum = 50_000_000,
                levelupNum = 3,
                canLevelup = true,
            }
        );

    /// <summary>
    /// The sum is large yet stays below 2,147,483,647, the highest value of an int.
    /// </summary>
    [WindowSample("CarnivalNoticeWindow", "large sums")]
    static void RichNotice() =>
        Open(
            WindowConst.CarnivalNoticeWindow,
            new CarnivalAwardNoticeParam
            {
                curNum = 1_987_654_321,
                levelupNum = 365,
                canLevelup = true,
            }
        );

    [WindowSample("CarnivalNoticeWindow", "beans only")]
    static void NoticeWithoutTasks() =>
        Manager.OpenCarnivalWindow(new() { type = CarnivalWindowType.ReceiveGoldenBean, RewardNum = 50_000_000 });

    [WindowSample("CarnivalWindow")]
    static void SecretCode() => Open(WindowConst.CarnivalWindow);

    [WindowSample("CarnivalTaskWindow")]
    static void Tasks()
    {
        // Read in pairs of digits from the right, 202 means 2 rounds for the first task, 2 for the
        // second and 0 for the third. Against 2, 3 and 5 the first is done and the second lacks
        // one.
        StartTasks(202);
        CarnivalTaskMgr.Instance.OpenTaskWindow(false, CarnivalTaskIcon.IconScene.大厅);
    }

    [WindowSample("CarnivalTaskFinishWindow")]
    static void TasksDone()
    {
        // 50302 splits into 2, 3 and 5 from the right, exactly what the short tasks ask for, so
        // all three are done.
        StartTasks(50302);
        // A week ahead, counted in seconds as CarnivalTaskMgr.Now is, unlike the period's
        // milliseconds. It is set before the window opens.
        PlayerInfoMgr.Instance.loginData.hyInfo.endTime = CarnivalTaskMgr.Now + 7 * 86_400;
        CarnivalTaskMgr.Instance.OpenTaskWindow(false, CarnivalTaskIcon.IconScene.大厅);
    }

    [WindowSample("CarnivalTaskWindow", "large numbers")]
    static void HardTasks()
    {
        // 8766 gives 66 of 66 rounds for the first task, 87 of 88 for the second and 0 of 99 for
        // the third.
        StartTasks(8766, LongTasks);
        CarnivalTaskMgr.Instance.OpenTaskWindow(false, CarnivalTaskIcon.IconScene.大厅);
    }

    [WindowSample("CombineInfoWindow")]
    static void Merge() => OpenMerge("岭南小麻雀");

    /// <summary>
    /// Opens the window with a long name, then invokes the click handler of the button on the
    /// second tab image's parent, as a tap would. A changed template without that parent or button
    /// makes this throw.
    /// </summary>
    [WindowSample("CombineInfoWindow", "the rules, a long name")]
    static void MergeRules() =>
        OpenMerge("东山口最会打麻将的老街坊陈伯").tabImgs[1].Transform.Parent!.Object.GetComponent<Button>()!.OnClick.Invoke();

    static CombineInfoWindow OpenMerge(string name)
    {
        (GameContext.loginSuccess, GameContext.Uid) = (true, (int)SampleTable.Own);
        // The arguments are boxed as objects, so the suffix L matters: a boxed long cannot be
        // unboxed as an int.
        Open(WindowConst.CombineInfoWindow, 6818001L, name);
        // Relies on the window being there as soon as Open returns, unlike the winners' windows,
        // which are waited for.
        return App.WindowManager.GetWindow<CombineInfoWindow>(WindowConst.CombineInfoWindow)!;
    }
}
