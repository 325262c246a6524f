namespace Lumora.Client.Economy;

/// <summary>The paid fire-power privilege: while it lasts, coins below its level are topped up for free. Each check may offer that top-up.</summary>
public sealed class FirePowerMgr
{
    /// <summary>The reason of a push that asks for a check at once.</summary>
    public const int CheckNow = 1;

    public Push_Fire_Recharge? fireRecharge;

    /// <summary>The coins missing to the privilege's level.</summary>
    public long Shortfall => (fireRecharge?.FireSupplyCoin ?? 0) - Wallet.Current.Coins;

    /// <summary>The privilege was bought and has not expired.</summary>
    public bool CheckRemainTime() => fireRecharge?.ExpireTime > PlayerInfoMgr.ServerSeconds;

    public void Clear() => fireRecharge = null;

    /// <summary>The check after a round, unless the round's end brings an offer of its own.</summary>
    public bool CheckShowSupplyCoinWindow(Push_Desk_RoundEndInfo end) =>
        end.GameEndRechargeType is not (PayKind.NoLose or PayKind.Double or PayKind.FirePower) && Offer(false);

    /// <summary>The check in the lobby and at a table.</summary>
    /// <param name="quickStart">Claiming the coins resumes the entry into a match.</param>
    public bool CheckShowSupplyCoinWindow(bool quickStart) =>
        !App.WindowManager.AnyShown(WindowConst.TimedOnlineRewardWindow, WindowConst.SignWindow) && Offer(quickStart);

    /// <summary>The lobby's check after some seconds, unless the player is still in a match.</summary>
    public void CheckShowSupplyCoinWindow(float delay) =>
        Stage
            .Current.Tweens.Sequence()
            .AppendInterval(delay)
            .AppendCallback(() =>
            {
                if (PayUtils.Table is { isExitStatus: false })
                    CheckShowSupplyCoinWindow(false);
            });

    /// <summary>For a window that holds the check back while it shows: call it when that closes.</summary>
    public void CheckAfterClosing() => CheckShowSupplyCoinWindow(delay: 0.1f);

    bool Offer(bool quickStart)
    {
        if (!CheckRemainTime() || Shortfall <= 0 || App.WindowManager.IsShow(WindowConst.FirePowerHzslWindow))
            return false;
        App.PopWindowManager.StartActivity(PopWindowType.FirePowerHzslWindow, Shortfall, fireRecharge!.FireSupplyCoin, quickStart);
        return true;
    }
}
