/*
 * Turns a CarnivalWindowParam into the window that its type asks for, passing the arguments in the
 * order in which that window reads them. Plain messages go through ShowTips, and those that lead
 * to a mini program first through ShowMiniProgramTips, which drops the action where there is none.
 */
namespace Lumora.Client.Economy;

// Opens the carnival's dialogs.
public sealed partial class CarnivalMgr
{
    public void OpenCarnivalWindow(CarnivalWindowParam param)
    {
        var windows = App.WindowManager;
        switch (param.type)
        {
            case CarnivalWindowType.JumpToWXMiniGame:
                // The check for WeChat runs when the button is tapped, not when the dialog opens.
                ShowMiniProgramTips(param.Tips1, () => LaunchIfInstalled(param.MiniGameParam));
                break;
            case CarnivalWindowType.WatchLiveBroadcast:
                ShowMiniProgramTips(param.Tips1, () => ShareUtils.LaunchMiniGame(param.MiniGameParam));
                break;
            case CarnivalWindowType.LotteryCountdownPrompt or CarnivalWindowType.WrongPrizeCode or CarnivalWindowType.ReceiveTelephoneBill:
                ShowTips(param.Tips1);
                break;
            case CarnivalWindowType.CarnivalRule:
                windows.Open(WindowConst.CarnivalRuleWindow, param);
                break;
            case CarnivalWindowType.ReceiveGoldenBean:
                // canLevelup stays false, so the notice shows its page without tasks.
                windows.Open(WindowConst.CarnivalNoticeWindow, new CarnivalAwardNoticeParam { curNum = param.RewardNum });
                break;
            case CarnivalWindowType.EditPhone:
                // The order matters: CarnivalDialog reads the message at index 0, the phone window
                // its param at index 1.
                windows.Open(WindowConst.CarnivalEditPhoneCodeWindow, CarnivalDialog.Message(param.Tips1), param);
                break;
            case CarnivalWindowType.CarnivalRewardHistory:
                windows.Open(WindowConst.CarnivalRewardHistoryWindow, param);
                break;
        }
    }

    /// <param name="go">Makes the dialog's button lead somewhere else.</param>
    static void ShowTips(string tips, TipsFunc? go = null)
    {
        var message = CarnivalDialog.Message(tips);
        if (go != null)
        {
            // Without an action the message keeps the label 确定 and the button only closes the
            // dialog.
            message.sureFunc = go;
            message.sureLabel = "前往";
        }
        App.WindowManager.Open(WindowConst.CarnivalTipsWindow, message);
    }

    /// <summary>Where there is no mini program, the dialog only tells.</summary>
    static void ShowMiniProgramTips(string tips, TipsFunc go) => ShowTips(tips, ShareUtils.HasMiniProgram ? go : null);

    static void LaunchIfInstalled(string query)
    {
        if (!WeChatController.Instance.IsWeChatAppInstalled())
        {
            GameUtils.ToastTips("未检测到微信应用，请先安装后再试。");
            return;
        }
        // An empty query is only logged; the launch below still happens.
        if (query == "")
            Log.Error("跳转微信小游戏参数位赋值为空");
        ShareUtils.LaunchMiniGame(query);
    }
}
