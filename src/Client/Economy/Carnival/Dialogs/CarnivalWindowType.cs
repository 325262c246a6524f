namespace Lumora.Client.Economy;

/// <summary>
/// The kinds of carnival dialog. Patches know all of them; those that <see cref="CarnivalMgr.OpenCarnivalWindow"/> does not name open
/// nothing.
/// </summary>
public static class CarnivalWindowType
{
    public const string JumpToWXMiniGame = "JumpToWXMiniGame",
        LotteryCountdownPrompt = "LotteryCountdownPrompt",
        WatchLiveBroadcast = "WatchLiveBroadcast",
        WrongPrizeCode = "WrongPrizeCode",
        CarnivalRule = "CarnivalRule",
        CarnivalRewardHistory = "CarnivalRewardHistory",
        CarnivalReward = "CarnivalReward",
        ReceiveTelephoneBill = "ReceiveTelephoneBill",
        ReceiveTelephoneBillConfirmInfo = "ReceiveTelephoneBillConfirmInfo",
        ReceiveInKind = "ReceiveInKind",
        ReceiveInKindConfirmInfo = "ReceiveInKindConfirmInfo",
        ReceiveGoldenBean = "ReceiveGoldenBean",
        EditPhone = "EditPhone";
}
