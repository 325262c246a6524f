using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// Who is ready, who is offline and for whom the server plays; and the countdown until a room is disbanded because a player is away.
/// </summary>
public sealed class SeatBadges : OverlayElement
{
    /// <summary>Seconds after which the countdown is written again.</summary>
    const float Step = 0.25f;

    /// <summary>The absence whose countdown was started last, and when it ends in real time.</summary>
    Bean_Home_OfflineDisbandInfo? counted;
    double endsAt;
    Routine? countdown;

    TableSeats Seats => Overlay.seats;

    public override void Reset()
    {
        HideReturn();
        ReadyIconVisible(false);
    }

    /// <summary>There is no next round to be ready for.</summary>
    public override void RoomGone() => ReadyIconVisible(false);

    public override void Refresh()
    {
        if (TableSeats.BeforeDeal)
            ShowGuestsReady(Direction.Unknown);
        if (IsFriendRoom)
            foreach (var player in Model?.homeInfo?.JoinPlayerMap.Values ?? [])
                ShowAbsence(TableSeats.SeatOf(player.Uid), player.Status, justNow: false);
        // The server announces a countdown only once, and it may outlast the round.
        if (
            Model is { offlineDisbandInfo: { } absent } table
            && table.GetPlayerInfoByUid(absent.Uid) is { Status: (int)PlayerStatus.PlayerStatusOffLine }
        )
            ShowCountdown();
    }

    // ---- ready ----

    public void ReadyIconVisible(bool flag)
    {
        foreach (var seat in Seats.All)
            seat.readyedIcon.Object.SetActive(flag);
    }

    /// <summary>Before a friend room's match: shows who is ready for it.</summary>
    /// <param name="target">One seat, or Unknown for all.</param>
    public void ShowGuestsReady(Direction target)
    {
        foreach (var direction in GameUtils.GetDirectionArray())
            if (target == Direction.Unknown || target == direction)
                Seats.At(direction)?.ShowReady(ReadinessOf(direction));
    }

    static ReadyEnum? ReadinessOf(Direction direction) =>
        (IsFriendRoom ? (PlayerStatus?)Model?.GetPlayerInfoByDirection(direction)?.Status : null) switch
        {
            PlayerStatus.PlayerStatusJoin => ReadyEnum.UnReady,
            PlayerStatus.PlayerStatusReady => ReadyEnum.Readyed,
            _ => null,
        };

    /// <summary>Between two rounds: shows who is ready for the next one.</summary>
    public void ShowPartnersReady(IReadOnlyList<long>? uids)
    {
        if (uids == null || Model is not { } table)
            return;
        if (IsFriendRoom && table is { isShowUnready: true, homeInfo: { } room })
            foreach (var uid in room.JoinUidMap.Values)
                Show(uid, ReadyEnum.UnReady);
        foreach (var uid in uids)
            Show(uid, IsFriendRoom ? ReadyEnum.Readyed : ReadyEnum.Readying);

        void Show(long uid, ReadyEnum state) => Seats.At(table.GetPlayerRelativeDirection(uid))?.ShowReady(state);
    }

    // ---- offline ----

    /// <param name="player">Whose status has changed.</param>
    /// <param name="justNow">It has changed just now.</param>
    public void ShowStatus(Bean_Stage_PlayerInfo? player, bool justNow)
    {
        if (player != null)
        {
            var direction = TableSeats.SeatOf(player.Uid);
            ShowAbsence(direction, player.Status, justNow);
            // The pushed record is not the model's own.
            foreach (var seated in Model?.homeInfo?.JoinPlayerMap.Values ?? [])
                if (seated.Uid == player.Uid)
                    seated.Status = player.Status;
            if (justNow)
            {
                ShowGuestsReady(direction);
                if (IsFriendRoom && Model is { readyList.Count: > 0 } table)
                    ShowPartnersReady(table.readyList);
            }
        }
        Overlay.startTips.Refresh();
    }

    /// <summary>Shows whether the server plays for a friend.</summary>
    public void ShowAutoPlay(long uid)
    {
        if (IsAmongFriends && Model?.GetPlayerInfoByUid(uid) is { } player)
            ShowAbsence(Model.GetPlayerRelativeDirection(uid), player.Status, true);
    }

    void ShowAbsence(Direction direction, int status, bool justNow) =>
        Seats
            .At(direction)
            ?.absence.Show(
                offline: status == (int)PlayerStatus.PlayerStatusOffLine,
                serverPlays: HasSystemCountdown && Model?.GetPartnerInfoByDirection(direction) is { IsTrust: true, IsAuto: false },
                justNow
            );

    /// <summary>Only a room with a turn clock lets the server play for an absent player.</summary>
    static bool HasSystemCountdown =>
        IsReplay || Model is { homeConfig: { } rules, homeInfo: not null } && GameUtils.GetIntFromJson(rules, "systemCountdownTime") != 0;

    public void HideOffline()
    {
        foreach (var seat in Seats.All)
            seat.absence.HideOffline();
    }

    public void HideReturn()
    {
        foreach (var seat in Seats.All)
            seat.absence.HideReturn();
    }

    /// <summary>Hides all that tells of absent players, and ends the countdown.</summary>
    public void HideAbsence()
    {
        StopCountdown();
        foreach (var seat in Seats.All)
            seat.absence.Hide();
    }

    // ---- the countdown until the room is disbanded ----

    /// <summary>Starts or resumes the countdown that the model holds, or ends it when there is none.</summary>
    public void ShowCountdown()
    {
        if (Model?.offlineDisbandInfo is not { } absent)
        {
            StopCountdown();
            return;
        }
        if (absent != counted)
        {
            counted = absent;
            endsAt = Stage.Clock.RealTime + absent.RemainTime / 1000f;
        }
        if (AbsentSeat is not { } seat)
            return;
        seat.absence.ShowCountdown(TimeLeft);
        countdown ??= StartRoutine(CountDown());
    }

    SeatIcon? AbsentSeat => Seats.At(TableSeats.SeatOf(counted?.Uid ?? 0));

    string TimeLeft => App.StringUtils.Num2Time((long)Math.Max(0, endsAt - Stage.Clock.RealTime), "00:00");

    IEnumerator CountDown()
    {
        while (true)
        {
            yield return GetWaitForSeconds(Step);
            AbsentSeat?.absence.WriteCountdown(TimeLeft);
        }
    }

    void StopCountdown()
    {
        countdown?.Stop();
        countdown = null;
    }
}
