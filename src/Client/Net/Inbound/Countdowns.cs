namespace Lumora.Client.Net;

/// <summary>
/// The countdowns in a message. The server has counted on since it sent the message, while that was on its way, waited behind an animation
/// or for a scene.
/// </summary>
public static class Countdowns
{
    const int Second = 1000;

    /// <summary>Takes off what has passed, in whole seconds: a shorter wait moves no clock. Call it again after another wait.</summary>
    public static void TakeOffWait(PbMessage message)
    {
        var sent = message.ResServerTime;
        var waited = sent == 0 ? 0 : (PlayerInfoMgr.Instance.GetServerTime() - sent + Second / 2) / Second * Second;
        if (waited <= 0)
            return;
        message.ResServerTime += waited;

        message.PushDeskChangeCard?.Info?.RemainTime = Left(message.PushDeskChangeCard.Info.RemainTime);
        message.PushDeskShortCard?.Info?.RemainTime = Left(message.PushDeskShortCard.Info.RemainTime);
        Bean_Desk_CountdownTimeInfo?[] turns =
        [
            message.PushDeskDoingInfo?.CountdownTime,
            message.PushDeskPutdownReady?.CountdownTime,
            message.PushDeskActionPickupInfo?.CountdownTime,
            message.PushDeskActionPollingInfo?.CountdownTimeInfo,
            message.PushDeskDoingSelectCardListInfo?.CountdownTime,
        ];
        foreach (var turn in turns)
            turn?.TotalCountdownTime = Left(turn.TotalCountdownTime);

        if (message.ResHomeReload is not { } table)
            return;
        var (licence, desk) = (table.LicenceInfo, table.DeskInfo);
        licence?.LicenceOwner?.CountdownTime = Left(licence.LicenceOwner.CountdownTime);
        licence?.ActionInfo?.CountdownTime = Left(licence.ActionInfo.CountdownTime);
        desk?.ChangeCardInfo?.RemainTime = Left(desk.ChangeCardInfo.RemainTime);
        desk?.ShortCardInfo?.RemainTime = Left(desk.ShortCardInfo.RemainTime);
        desk?.DisbandApplyInfo?.RemainTime = Left(desk.DisbandApplyInfo.RemainTime);
        desk?.OfflineDisbandInfo?.RemainTime = Left(desk.OfflineDisbandInfo.RemainTime);

        // 0 means no time limit.
        int Left(int time) => time <= 0 ? time : (int)Math.Max(1, time - waited);
    }
}
