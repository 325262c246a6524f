namespace Lumora.Client.Economy;

/// <summary>The kinds of carnival dialog.</summary>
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

/// <summary>A request for a carnival dialog; its <see cref="type"/> says which of the other fields count.</summary>
public sealed class CarnivalWindowParam
{
    public string type = "",
        Tips1 = "",
        Rule = "",
        Address = "";

    /// <summary>The query with which the mini-program is launched.</summary>
    public string MiniGameParam = "";
    public long RewardNum;
}
