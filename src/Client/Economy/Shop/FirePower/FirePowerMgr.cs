namespace Lumora.Client.Economy;

/// <summary>The paid fire-power privilege: while it lasts, coins below its level are topped up for free. Each check may offer that top-up.</summary>
public sealed class FirePowerMgr
{
    /// <summary>The reason of a push that asks for a check at once.</summary>
    public const int CheckNow = 1;

    /// <summary>The pack that was bought. What its owner spends lowers the privilege's level, but not the name of what he has.</summary>
    static readonly Request<Pack> Bought = new("vmr/fire-power/pack");

    public Push_Fire_Recharge? fireRecharge;

    /// <summary>The level of the pack that was bought; 0 until it is known.</summary>
    public long BoughtCoins { get; private set; }

    /// <summary>The coins missing to the privilege's level.</summary>
    public long Shortfall => (fireRecharge?.FireSupplyCoin ?? 0) - Wallet.Current.Coins;

    /// <summary>The privilege was bought and has not expired.</summary>
    public bool CheckRemainTime() => fireRecharge?.ExpireTime > PlayerInfoMgr.ServerSeconds;

    public void Clear() => (fireRecharge, BoughtCoins) = (null, 0);

    /// <summary>The privilege has begun or has changed.</summary>
    /// <param name="component">It lives as long as the game.</param>
    public void Take(Push_Fire_Recharge privilege, object component)
    {
        fireRecharge = privilege;
        Bought.Listen(component, pack => BoughtCoins = pack.coins);
        Bought.Load();
    }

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
        object?[] data = [Shortfall, fireRecharge!.FireSupplyCoin, quickStart];
        if (quickStart)
            App.PopWindowManager.OpenNow(PopWindowType.FirePowerHzslWindow, data);
        else
            App.PopWindowManager.StartActivity(PopWindowType.FirePowerHzslWindow, data);
        return true;
    }

    sealed class Pack
    {
        public long coins;
    }
}
