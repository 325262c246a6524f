namespace Lumora.Client.Helpers;

/// <summary>Opens the form for a new friend room, or leads back to a match that still runs.</summary>
public static partial class GameUtils
{
    public static void ShowCreateRoom(GameType type = GameType.TypeNone)
    {
        gameType = type;
        if (Table is { isExitStatus: true })
            PopInGameHint();
        else
            OpenCreateRoom();
    }

    public static void OpenCreateRoom() => App.WindowManager.Open(WindowConst.CreateFriendRoomWindow, gameType);

    /// <summary>Asks whether to go back to the match that still runs without the player.</summary>
    public static void PopInGameHint() =>
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = "正在对局中，是否返回？",
                isSettled = () => Table is not { isExitStatus: true },
                sureFunc = () => MahjongSocketCmd.GameReload(Table?.exitRoomId ?? 0),
                cancelFunc = () => { },
            }
        );

    /// <summary>Tells why the player is in a new room and not in the one he asked for. He can leave it as by the menu.</summary>
    /// <param name="reason">From the server: 0 it is that one, 1 play has begun there, 2 it is full.</param>
    public static void CheckShowCreateRoomTips(int reason)
    {
        if (reason == 0)
            return;
        var text = reason switch
        {
            1 => "由于该房间游戏已开始，已为您创建新的房间",
            2 => "由于该房间人数已满，已为您创建新的房间",
            _ => "已为您创建新的房间",
        };
        ShowSmallPop(
            PopUpType.NORMAL,
            text,
            sureCallBack: () => TableNow.Overlay?.OnExit(),
            cancelCallBack: () => { },
            sureLabel: "退出房间",
            cancelLabel: null
        );
    }

    /// <summary>Loads the rules and patterns of friend rooms, then goes on.</summary>
    public static void GetRuleConfig(Action callback) =>
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.FriendRoomConfig, ConfigConst.FanConfig],
            texts =>
            {
                var session = PlayerInfoMgr.Instance;
                var (rules, patterns) = (texts[ConfigConst.FriendRoomConfig], texts[ConfigConst.FanConfig]);
                // They seldom change, and reading them at each opening of the form would hold up a frame.
                if (session.ruleConfig == null || session.ruleConfigTexts != (rules, patterns))
                {
                    session.ruleConfigTexts = (rules, patterns);
                    session.ruleConfig = new JsonObject
                    {
                        ["ruleConfig"] = Json.Parse(rules).Get("data")?.DeepClone(),
                        ["fanConfig"] = Json.Parse(patterns).Get("data")?.DeepClone(),
                    };
                }
                callback();
            },
            false
        );
}
