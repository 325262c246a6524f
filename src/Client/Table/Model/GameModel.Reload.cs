namespace Lumora.Client.Table;

/// <summary>Fills the model from a reload answer. Most records that the answer lacks keep their value.</summary>
public sealed partial class GameModel
{
    public void Fill(Res_Home_Reload answer)
    {
        (handCardTingInfo, lastTingInfo) = (answer.CurrentTingInfo, answer.LastTingInfo);
        isShowUnready = false;
        readyList = [.. answer.RoundInfo?.RoundOkList ?? []];
        deskInfo = answer.DeskInfo;
        IsVoting = answer.DeskInfo?.DisbandApplyInfo != null;
        offlineDisbandInfo = answer.DeskInfo?.OfflineDisbandInfo;
        if (answer.WallInfo != null || roundStatus != ERoundStatus.Dice) // until the deal the answer has neither wall nor dice
            diceInfo = new()
            {
                DealerUid = answer.RoundInfo?.DealerUid ?? 0,
                DiceInfo = answer.WallInfo?.DiceInfo,
                OriginCardNum = answer.WallInfo?.OriginCardNum ?? 0,
            };
        roundInfo = answer.RoundInfo ?? roundInfo;
        wallInfo = answer.WallInfo ?? wallInfo;
        riverInfo = answer.RiverInfo ?? riverInfo;
        ResetPartnerListInfo(answer.PartnerListInfo);
        if (answer.FuuroInfo != null)
            SetfuuroInfo(answer.FuuroInfo.PartnerFuuroMap);
        (handCardMap, handCardNumInfo) = (answer.HandCardInfo, answer.HandCardNumInfo);
        (guoHuCountMap, redDragonCountMap) = (answer.GuoHuCountMap, answer.RedDragonCountMap);
        if (answer.RoundItemPointInfoList.Count > 0 || answer.RoundInfo is { RoundNum: <= 1 })
            duijuInfo = answer.RoundItemPointInfoList;
        journalAccountInfoList = answer.JournalAccountInfoList; // an empty one too: an older round's must not come back
        licenceInfo = answer.LicenceInfo;
        if (answer.LicenceInfo != null)
            lastRiverCardInfo = answer.RiverInfo?.LastRiverCardInfo;
        roundEndInfo = answer.RoundEndInfo ?? roundEndInfo;
    }
}
