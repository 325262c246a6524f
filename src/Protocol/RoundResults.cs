using Google.Protobuf.Collections;

namespace Protocol;

/// <summary>What the result of a round holds in every family of rules.</summary>
public interface IRoundResult
{
    int EndType { get; set; }
    int RoundNum { get; set; }
    int BenNum { get; set; }
    long DealerUid { get; set; }
    long Duration { get; set; }
    MapField<long, Bean_Card_HandCardLineInfo> HandCardInfoList { get; }
    MapField<long, Push_Desk_PartnerFuuroInfo> FuuroList { get; }
}

/// <summary>What one player's result holds in every family of rules.</summary>
public interface IPlayerResult
{
    long Uid { get; set; }
    int FanNum { get; set; }
    int ActualCoinIncome { get; set; }
    long ActualCoinIncome64 { get; set; }
    bool WinOverHoldCoin { get; set; }
    bool LoseOverHoldCoin { get; set; }
    long ExtraCoin { get; set; }
}

partial class Bean_Desk_RoundItemInfo : IRoundResult
{
    /// <summary>Whether the winning tile was taken from another player's kong.</summary>
    public bool RobbedKong => ResultList.Any(result => result.RobKongWin);
}

partial class Push_Desk_HuInfo
{
    /// <summary>Whether the winning tile was taken from another player's kong.</summary>
    public bool RobbedKong => WinInfos.Values.Any(win => win.RobKongWin > 0);
}

partial class Bean_Desk_SCMJ_RoundItemInfo : IRoundResult;

partial class Bean_Desk_ResultItemInfo : IPlayerResult;

partial class Bean_Desk_SCMJ_ResultItemInfo : IPlayerResult;
