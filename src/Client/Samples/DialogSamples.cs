/*
 * Opens the common dialogs, toasts and waiting screens with typical and with very long texts.
 * Begin prepares an empty stage, and the samples then go either through the GameUtils helpers or
 * straight to the window manager with a TipsData or plain arguments. Nothing here reacts to an
 * answer: where a callback is wanted, the samples pass Nothing, so a button can be pressed without
 * consequence.
 */
namespace Lumora.Client.Samples;

/// <summary>The common dialogs as players meet them.</summary>
static class DialogSamples
{
    /// <summary>
    /// One long text serves several dialogs, so their wrapping and growth can be compared; a change
    /// to it alters all those samples.
    /// </summary>
    const string LongText =
        "由于玩家 荔湾阿梅 离线时间过长，本房间已自动解散，未打完的牌局不计入战绩，已支付的房费将在十分钟内退还到您的账户，请注意查收。";

    [SampleStage]
    static void Begin() => GameStart.BeginEmpty();

    /// <summary>
    /// Both callbacks are given, which makes this the form with two buttons; Notice leaves out the
    /// cancel callback and gets one.
    /// </summary>
    [WindowSample("SmallPopWindow")]
    static void Question() =>
        GameUtils.ShowSmallPop(PopUpType.NORMAL, "您的金币不足，是否前往商城补充？", sureCallBack: Nothing, cancelCallBack: Nothing);

    [WindowSample("SmallPopWindow", "long, one button")]
    static void Notice() => GameUtils.ShowSmallPop(PopUpType.NORMAL, LongText, sureCallBack: Nothing, sureLabel: "知道了");

    [WindowSample("SmallPopWindow2")]
    static void TwoLines() =>
        GameUtils.ShowSmallPop2(
            PopUpType.NORMAL,
            "确定要离开牌桌吗？",
            "这一局还没有打完，离开后由系统托管。",
            sureCallBack: Nothing,
            cancelCallBack: Nothing
        );

    [WindowSample("SmallPopWindow3")]
    static void HeadingAndText() =>
        GameUtils.ShowSmallPop3(
            PopUpType.NORMAL,
            "防作弊说明",
            "一、对局中不得与他人通气，也不得使用任何辅助软件。\n二、同一网络或位置相近的玩家，牌桌上会有提示。\n三、发现异常请及时反馈，我们会在一个工作日内处理并回复。",
            sureCallBack: Nothing
        );

    [WindowSample("SmallPopTipsWindow")]
    static void MustBeAnswered() => GameUtils.ShowSmallPopTips(PopUpType.NORMAL, "所有玩家已同意解散房间", sureCallBack: Nothing);

    /// <summary>
    /// Unlike the short sample, this one passes a cancel callback and labels for both buttons, so
    /// the long text meets the fuller row of buttons.
    /// </summary>
    [WindowSample("SmallPopTipsWindow", "long, two buttons")]
    static void MustBeAnsweredLong() =>
        GameUtils.ShowSmallPopTips(
            PopUpType.NORMAL,
            LongText,
            sureCallBack: Nothing,
            cancelCallBack: Nothing,
            sureLabel: "重新观看",
            cancelLabel: "放弃领取"
        );

    /// <summary>
    /// TipsData carries the choices as fields. Those left unset keep their defaults, so the sample
    /// names just what it wants to differ.
    /// </summary>
    [WindowSample("TipsWindow")]
    static void Titled() =>
        App.WindowManager.Open(
            WindowConst.TipsWindow,
            new TipsData
            {
                titleLabel = "提示",
                tipsLabel = "当前网络较差，请重试连接",
                sureLabel = "重试",
                cancelFunc = Nothing,
                showClose = true,
            }
        );

    /// <summary>
    /// No title is set, so the text has to stand alone, and showSure asks for the button
    /// explicitly.
    /// </summary>
    [WindowSample("TipsWindow", "long, no title")]
    static void Untitled() => App.WindowManager.Open(WindowConst.TipsWindow, new TipsData { tipsLabel = LongText, showSure = true });

    [WindowSample("NewTipsWindow")]
    static void Ribboned() =>
        App.WindowManager.Open(
            WindowConst.NewTipsWindow,
            new TipsData
            {
                titleLabel = "离开牌桌",
                tipsLabel = "现在离开牌桌吗？",
                sureLabel = "托管离开",
                cancelLabel = "继续打牌",
                showClose = true,
            }
        );

    /// <summary>
    /// Takes the helper instead of filling a TipsData as Ribboned does, so the helper's own
    /// defaults for labels and buttons are seen.
    /// </summary>
    [WindowSample("NewTipsWindow", "long, no title")]
    static void RibbonedLong() => GameUtils.ShowSysTipsNew(PopUpType.NORMAL, LongText);

    [WindowSample("ToastWindow")]
    static void Toast() => GameUtils.ToastTips("昵称修改成功", 60);

    [WindowSample("ToastWindow", "long")]
    static void LongToast() => GameUtils.ToastTips("网络不太稳定，正在为您重新连接牌桌，请稍候片刻再进行操作", 60);

    /// <summary>
    /// Both kinds of toast are raised in one go, to show how they share the screen; the ordinary
    /// one comes first.
    /// </summary>
    [WindowSample("NetToastWindow", "beside a toast")]
    static void TwoToasts()
    {
        GameUtils.ToastTips("昵称修改成功", 60);
        GameUtils.NetToastTips("当前网络不佳，正在重试");
    }

    [WindowSample("HintWindow")]
    static void Hint() => App.WindowManager.Open(WindowConst.Hint, "请等待其他玩家选择缺门", true);

    [WindowSample("RequstMaskWindow")]
    static void Waiting() => GameUtils.ShowRequstMask();

    /// <summary>
    /// The progress is set on the instance that Open returns, so the window must be there at once;
    /// a null would throw here.
    /// </summary>
    [WindowSample("DownloadAbProgressWindow")]
    static void Downloading() =>
        App.WindowManager.Open<DownloadAbProgressWindow>(WindowConst.DownloadAbProgressWindow)!.UpdateProgress(0.575f);

    [WindowSample("ChangeSceneWindow")]
    static void ChangingScene() => App.WindowManager.Open(WindowConst.ChangeSceneWindow);

    /// <summary>
    /// This and the next two samples open the same window. Its content is chosen by the method
    /// called afterwards, so the window needs both steps.
    /// </summary>
    [WindowSample("CommonTipsWindow", "fan cap")]
    static void FanCap() => App.WindowManager.Open<CommonTipsWindow>(WindowConst.CommonTipsWindow)!.ShowFanTips();

    [WindowSample("CommonTipsWindow", "horse base score")]
    static void HorseScore() => App.WindowManager.Open<CommonTipsWindow>(WindowConst.CommonTipsWindow)!.ShowDifenTips();

    [WindowSample("CommonTipsWindow", "dead horse score")]
    static void DeadHorse() => App.WindowManager.Open<CommonTipsWindow>(WindowConst.CommonTipsWindow)!.ShowDeadHorseScoreTips();

    /// <summary>
    /// Stands in as a callback that is present but does nothing, which differs from null where a
    /// button depends on having one.
    /// </summary>
    static void Nothing() { }
}
