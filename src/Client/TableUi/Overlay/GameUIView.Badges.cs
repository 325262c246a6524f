/*
 * Keeps the badges beside the portraits in step with the table: ready marks before a round, then
 * auto-play, offline and back marks, and the countdown for an absent player. Status changes enter
 * through ShowOffline or CheckTrust and meet in CheckOffline, which picks the one state a seat
 * shows. ShowOfflineTime fills the shared seconds and uid, and a single routine counts them down
 * until StopOfflineTimer ends it. Seats are looked up by direction, and a missing one is skipped.
 */
using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The seats' ready and offline badges.</summary>
public partial class GameUIView
{
    const float Step = 0.25f;

    /// <summary>
    /// Seconds left, with fractions; the routine lowers it and ShowOfflineTime may overwrite it in
    /// mid-count.
    /// </summary>
    float offlineTimeNum;
    long offlineTimeUid;
    /// <summary>
    /// Null while nothing counts, which is how ShowOfflineTime knows whether to start a routine.
    /// </summary>
    Routine? offlineTimer;

    // ---- ready ----

    public void ReadyIconVisible(bool flag)
    {
        foreach (var seat in seats.All)
            seat.readyedIcon.Object.SetActive(flag);
    }

    /// <param name="target">One seat, or all.</param>
    void UpdateReadyIcon(Direction target)
    {
        foreach (var direction in GetDirectionArray())
        {
            // Direction.Unknown stands for all seats here, so it passes the first test for each
            // direction.
            if (target != Direction.Unknown && target != direction || GetIconByDirection(direction) is not { } seat)
                continue;
            // Outside a friend room the status stays null, so the badge is switched off below.
            var status = IsFriendRoom ? (PlayerStatus?)Model?.GetPlayerInfoByDirection(direction)?.Status : null;
            var shown = status is PlayerStatus.PlayerStatusJoin or PlayerStatus.PlayerStatusReady;
            seat.readyedIcon.Object.SetActive(shown);
            if (shown)
                seat.readyedIcon.SetValue(status == PlayerStatus.PlayerStatusReady ? ReadyEnum.Readyed : ReadyEnum.UnReady);
        }
    }

    public void ShowPlayReady(IReadOnlyList<long>? uids)
    {
        if (uids == null || Model is not { } table)
            return;
        // Everyone in the room is marked unready first, and the loop after it overwrites those who
        // are ready. The other order would wipe the ready marks.
        if (IsFriendRoom && table is { isShowUnready: true, homeInfo: { } room })
            foreach (var uid in room.JoinUidMap.Values)
                Show(uid, ReadyEnum.UnReady);
        foreach (var uid in uids)
            Show(uid, IsFriendRoom ? ReadyEnum.Readyed : ReadyEnum.Readying);

        void Show(long uid, ReadyEnum state)
        {
            if (GetIconByDirection(table.GetPlayerRelativeDirection(uid)) is not { } seat)
                return;
            seat.readyedIcon.Object.SetActive(true);
            seat.readyedIcon.SetValue(state);
        }
    }

    // ---- offline ----

    /// <param name="player">Whose state has changed.</param>
    /// <param name="isResume">It has changed just now.</param>
    public void ShowOffline(Bean_Stage_PlayerInfo? player, bool isResume)
    {
        if (player != null)
        {
            var direction = TableSeats.SeatOf(player.Uid);
            CheckOffline(direction, player.Status, isResume);
            // The room's own entry takes over the new status, so that later reads of the map agree
            // with the badge.
            foreach (var seated in Model?.homeInfo?.JoinPlayerMap.Values ?? [])
                if (seated.Uid == player.Uid)
                    seated.Status = player.Status;
            if (isResume)
            {
                UpdateReadyIcon(direction);
                // Redrawn from the stored ready list, since UpdateReadyIcon has just set this seat
                // by status alone.
                if (IsFriendRoom && Model is { readyList.Count: > 0 } table)
                    ShowPlayReady(table.readyList);
            }
        }
        startTips.CheckShowStartTips();
    }

    /// <summary>Only a room with a turn clock lets the server play for an absent player.</summary>
    static bool HasSystemCountdown =>
        IsReplay || Model is { homeConfig: { } rules, homeInfo: not null } && GameUtils.GetIntFromJson(rules, "systemCountdownTime") != 0;

    void CheckOffline(Direction direction, int status, bool isResume)
    {
        if (GetIconByDirection(direction) is not { } seat)
            return;
        var away = status == (int)PlayerStatus.PlayerStatusOffLine;
        if (!away)
            ShowBack(seat, isResume);
        // Auto-play wins over absence: a player who is both away and played for by the server
        // shows only the auto mark. IsAuto must be false for this.
        if (HasSystemCountdown && Model?.GetPartnerInfoByDirection(direction) is { IsTrust: true, IsAuto: false })
        {
            seat.imgAuto.SetActive(true);
            seat.imgOffline.SetActive(false);
            return;
        }
        seat.imgAuto.SetActive(false);
        seat.imgOffline.SetActive(away);
        if (!away)
            return;
        seat.offlineTip.SetActive(false);
        seat.HideBack();
        ShineAvatar(direction, true);
    }

    /// <summary>Ends the countdown and the blinking of an absent player, also while the server still plays for him.</summary>
    static void ShowBack(SeatIcon seat, bool isResume)
    {
        // The tip's visibility tells whether an absence was being shown, so it has to be read
        // before the next line hides it.
        if (seat.offlineTip.ActiveSelf && isResume)
            seat.TellBack();
        seat.offlineTip.SetActive(false);
        seat.Blink(false);
    }

    /// <summary>Starts or stops the blinking of a portrait.</summary>
    public void ShineAvatar(Direction direction, bool on) => GetIconByDirection(direction)?.Blink(on);

    public void CheckTrust(long uid)
    {
        if (!IsAmongFriends || Model?.GetPlayerInfoByUid(uid) is not { } player)
            return;
        if (Model.GetPlayerRelativeDirection(uid) is var direction and not Direction.Unknown)
            CheckOffline(direction, player.Status, true);
    }

    public void ResetOfflineIcon()
    {
        foreach (var seat in seats.All)
            seat.HideAway();
    }

    void ResetOnlineIcon()
    {
        foreach (var seat in seats.All)
            seat.HideBack();
    }

    public void HideOffLineInfo()
    {
        // Stopped before the tips are hidden; the routine would otherwise go on writing times.
        StopOfflineTimer();
        foreach (var seat in seats.All)
        {
            seat.offlineTip.SetActive(false);
            seat.HideBack();
            seat.HideAway();
        }
    }

    // ---- countdown until the room is disbanded ----

    public void ShowOfflineTime()
    {
        if (Model?.offlineDisbandInfo is not { } absence)
        {
            StopOfflineTimer();
            return;
        }
        offlineTimeUid = absence.Uid;
        if (GetIconByDirection(Model.GetPlayerRelativeDirection(absence.Uid)) is not { } seat)
            return;
        // The server's value is in milliseconds: 90500 becomes 90.5 seconds.
        offlineTimeNum = absence.RemainTime / 1000f;
        WriteOfflineTime(seat);
        seat.offlineTip.SetActive(true);
        seat.HideBack();
        // A running routine is kept and simply goes on from the new number, so two never count at
        // once.
        offlineTimer ??= StartRoutine(CountOfflineTime());
    }

    /// <summary>
    /// Does not end by itself: at zero it keeps writing zero until StopOfflineTimer. The seat is
    /// looked up anew at each step, as the player may have none by then.
    /// </summary>
    IEnumerator CountOfflineTime()
    {
        while (true)
        {
            yield return GetWaitForSeconds(Step);
            offlineTimeNum = MathF.Max(0, offlineTimeNum - Step);
            if (GetIconByDirection(Model?.GetPlayerRelativeDirection(offlineTimeUid) ?? Direction.Unknown) is { } seat)
                WriteOfflineTime(seat);
        }
    }

    /// <summary>
    /// The cast drops the fraction, so 89.75 is written as 89 seconds.
    /// </summary>
    void WriteOfflineTime(SeatIcon seat) => seat.imgOfflineTime.Value = App.StringUtils.Num2Time((long)offlineTimeNum, "00:00");

    void StopOfflineTimer()
    {
        offlineTimer?.Stop();
        // Cleared so that the next ShowOfflineTime starts a new routine.
        offlineTimer = null;
    }
}
