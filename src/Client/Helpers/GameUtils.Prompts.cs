namespace Lumora.Client.Helpers;

/// <summary>Opens toasts, hints, rewards and other common windows with one call.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// Shows a short message, for the given seconds. By default it stays two seconds, a longer one until it can be read. When it has stood
    /// its time, <paramref name="onRead"/> runs; not if something else has closed it before.
    /// </summary>
    public static void ToastTips(string str, float time = 0, Action? onRead = null) =>
        App.WindowManager.Open(
            WindowConst.ToastWindow,
            new ToastData
            {
                tips = str,
                time = time > 0 ? time : MathF.Max(2, str.Length / 6f),
                onRead = onRead,
            }
        );

    public static void NetToastTips(string str) =>
        App.WindowManager.Open(WindowConst.NetToastWindow, new ToastData { tips = str, time = 5 });

    public static void HideTips() => App.WindowManager.Close(WindowConst.ToastWindow);

    public static void HideNetToastTips() => App.WindowManager.Close(WindowConst.NetToastWindow);

    /// <summary>Shows a hint. The duration is in seconds up to 500 and in milliseconds above; 0 stays until hidden.</summary>
    public static void PopHint(string txt, float duration = 0, bool isGameTips = false)
    {
        var seconds = duration > 500 ? duration / 1000 : duration;
        if (isGameTips && seconds > 0 && TableNow.Overlay is { notices: { } notices })
            notices.Say(NoticeRank.Action, txt, seconds: seconds);
        else
            App.ControllerManager.ApplyFunc(
                ControllerConst.PopUp,
                PopUpConst.HINT_SHOW,
                new PopUpStruct
                {
                    text = txt,
                    duration = seconds,
                    isGameTips = isGameTips,
                }
            );
    }

    public static void ShowRequstMask() => App.WindowManager.Open(WindowConst.RequstMaskWindow);

    public static void HideRequstMask() => App.WindowManager.Close(WindowConst.RequstMaskWindow);

    public static void ShowReward(RewardType type, long number)
    {
        Log.Debug("恭喜获得4");
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(type, number));
    }

    public static void ShowRewardList(List<RewardInfo> rewardList) =>
        App.WindowManager.Open(WindowConst.ClaimReward, rewardList, "RewardList");

    public static void ShowGameRecurrectionWindow(int time) => App.WindowManager.Open(WindowConst.GameResurrectionWindow, time);

    public static void OpenNoticeWindow(string title) =>
        NoticeManager.WithNotices(() => App.PopWindowManager.OpenNow(PopWindowType.NoticeWindow, title));
}
