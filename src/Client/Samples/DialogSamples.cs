namespace Lumora.Client.Samples;

/// <summary>The common dialogs as players meet them.</summary>
static class DialogSamples
{
    [SampleStage] static void Begin() => GameStart.EmptySheet();

    [WindowSample("SmallPopWindow")]
    static void Question() => GameUtils.ShowSmallPop(PopUpType.NORMAL, "您的金币不足，是否前往商城补充？", sureCallBack: Nothing, cancelCallBack: Nothing);

    [WindowSample("SmallPopWindow", "long, one button")]
    static void Notice() => GameUtils.ShowSmallPop(PopUpType.NORMAL,
        "由于玩家 荔湾阿梅 离线时间过长，本房间已自动解散，未打完的牌局不计入战绩，已支付的房费将在十分钟内退还到您的账户，请注意查收。", sureCallBack: Nothing, sureLabel: "知道了");

    [WindowSample("SmallPopWindow2")]
    static void TwoLines() => GameUtils.ShowSmallPop2(PopUpType.NORMAL, "确定要离开牌桌吗？", "这一局还没有打完，离开后由系统托管。", sureCallBack: Nothing, cancelCallBack: Nothing);

    [WindowSample("ToastWindow")]
    static void Toast() => GameUtils.ToastTips("昵称修改成功", 60);

    [WindowSample("ToastWindow", "long")]
    static void LongToast() => GameUtils.ToastTips("网络不太稳定，正在为您重新连接牌桌，请稍候片刻再进行操作", 60);

    static void Nothing() { }
}
