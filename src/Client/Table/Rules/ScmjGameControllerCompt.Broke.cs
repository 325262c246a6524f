/*
 * Follows a seat through running out of coins, driven by server pushes. OnBankrupt records the
 * pushed status in the seat's model and hands it to ShowBrokenInfo, which switches the seat's
 * marks and, for the local player, the recharge windows. UpdateBrokeTime later replaces time and
 * wording while a recharge is pending, and TimerLoop passes ticks on to the overlay. The clock
 * itself is kept by SichuanOverlay, not here.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>A player without coins gets time to recharge, or is out of the round.</summary>
public sealed partial class ScmjGameControllerCompt
{
    /// <summary>The words over the clock of a player who may recharge.</summary>
    const string Recharging = "game_tap_word_02",
        Prolonged = "game_tap_word_03";

    /// <summary>Windows that offer the local player coins to go on with.</summary>
    static readonly string[] offers =
    [
        WindowConst.BrokeBuyWindow,
        WindowConst.BrokeExchangeWindow,
        WindowConst.GameResurrectionWindow,
        WindowConst.GameResurrectionConfirmWindow,
    ];

    /// <summary>
    /// A model without wallInfo passes this check; only a known count below 1 stops the push.
    /// </summary>
    void OnBankrupt(object? body)
    {
        // With the wall empty the round ends anyway.
        if (body is not PbMessage { PushDeskBrokenStatus: { } push } || Model is not { wallInfo: not { RemainCardNum: < 1 } } model)
            return;
        model.GetPartnerInfo(push.Uid)?.BrokenStatus = push.Status;
        ShowBrokenInfo(model.GetPlayerRelativeDirection(push.Uid), push.Status, push.LeftTime);
    }

    /// <param name="dir">Whose seat.</param>
    /// <param name="type">A <see cref="BrokenStatus"/>.</param>
    /// <param name="time">Seconds to recharge.</param>
    public void ShowBrokenInfo(Direction dir, int type, int time)
    {
        // Both overlays are needed: if either is missing, the windows are left as they are too.
        if (SichuanOverlay is not { } marks || Overlay is not { } overlay)
            return;
        var own = dir == Direction.Front;
        switch ((BrokenStatus)type)
        {
            case BrokenStatus.NORMAL:
                marks.ClearCharge(dir);
                if (own)
                    Close(offers);
                break;
            case BrokenStatus.BROKEN_TIME:
                marks.ClearCharge(dir);
                Label(overlay, dir, Recharging);
                marks.ShowCharge(dir, time);
                if (own)
                {
                    QuickStartNewMgr.Instance.serverId = Room?.serverId ?? 0;
                    GameUtils.ShowGameRecurrectionWindow(time);
                }
                else
                    overlay.seats.At(dir)?.openHand.ShowAvatarBrokeEff();
                break;
            case BrokenStatus.BROKEN:
                if (own)
                {
                    // AlmsWindow is not among the offers, so a return to NORMAL leaves it open and
                    // only BROKEN closes it.
                    Close(WindowConst.AlmsWindow);
                    Close(offers);
                }
                marks.ClearCharge(dir);
                marks.ShowPlayerBroken(dir);
                marks.ShowEndState(dir, EndType.Broken, 1);
                // Another seat gets this avatar effect already at BROKEN_TIME; the local player's
                // waits until the chance to recharge is gone.
                if (own)
                {
                    overlay.seats.At(dir)?.openHand.ShowAvatarBrokeEff();
                    marks.HuAutoPlay();
                }
                break;
        }
    }

    static void Label(GameUIView overlay, Direction dir, string sprite)
    {
        if (overlay.seats.At(dir)?.OnChargeDes is not { } label)
            return;
        label.Sprite = sprite;
        // Must follow the sprite's assignment, as the size is taken from the current sprite.
        label.SetNativeSize();
    }

    /// <summary>A pending recharge extends the time.</summary>
    void UpdateBrokeTime(object? body)
    {
        // The status tested is the one in this push, not the model's: an InvestTime of 0 or a
        // NORMAL seat changes nothing.
        if (
            body is not PbMessage { PushDeskPlayerInfo.PartnerInfo: { InvestTime: > 0, BrokenStatus: not (int)BrokenStatus.NORMAL } seat }
            || Model is not { } model
        )
            return;
        var dir = model.GetPlayerRelativeDirection(seat.Uid);
        SichuanOverlay?.ShowCharge(dir, seat.InvestTime);
        if (Overlay is { } overlay)
            Label(overlay, dir, Prolonged);
    }

    void TimerLoop(object? body) => SichuanOverlay?.UpdateCharge();
}
