namespace Lumora.Client.TableUi;

/// <summary>What a result offers: to double the win or pay back the loss, and a purchase that opens over it after a while.</summary>
public abstract partial class BaseGoldResultWindow
{
    /// <summary>For so long the player reads the result before anything lies over it.</summary>
    protected const float OfferDelay = 5;

    /// <summary>Seconds after which an offer tries again while the player has something open.</summary>
    const float OfferRetry = 1;

    /// <summary>What may be open beside a result without being something that the player reads.</summary>
    static readonly string[] besideResult =
    [
        WindowConst.NewResult,
        WindowConst.Result,
        WindowConst.Result2Player,
        WindowConst.ScmjResult,
        WindowConst.Hint,
        WindowConst.CardRecordWindow,
    ];

    public SceneObject shareGroup = null!,
        btnReplay = null!,
        btnChangeDesk = null!;

    /// <summary>Shows the offer to double the win or pay back the loss, if there is one.</summary>
    protected abstract void DrawVideoBtn();

    /// <summary>Withdraws the offer, since it was paid out some other way.</summary>
    public void HideShareDouble() => OnHideShare();

    /// <summary>Hides the offer and shows the continue buttons.</summary>
    protected void OnHideShare()
    {
        shareGroup.SetActive(false);
        ShowContinueButtons(true);
    }

    protected void ShowContinueButtons(bool show)
    {
        btnReplay.SetActive(show);
        btnChangeDesk.SetActive(show);
    }

    /// <summary>One window at most opens by itself over a result, and none over what the player reads or has opened.</summary>
    void OpenOffer()
    {
        if (IsBeingRead || App.WindowManager.HasOpenExcept(besideResult))
            AddSequence(Stage.Tweens.Sequence().AppendInterval(OfferRetry).AppendCallback(OpenOffer));
        else if (!OpenNews() && PayUtils.CanPay)
            OfferPurchase();
    }

    /// <summary>Opens what the round has finished; false when there is nothing.</summary>
    protected virtual bool OpenNews() => false;

    /// <summary>Opens the purchase offer that the server asked for with this round.</summary>
    void OfferPurchase()
    {
        switch (data.GameEndRechargeType)
        {
            case PayKind.FirePower:
                ConfigCenter.Instance.GetConfigByName(
                    ConfigConst.AppShopConfig,
                    text =>
                    {
                        if (this.IsAlive() && Json.Parse(text).Get("data") is { } shop)
                            App.WindowManager.Open(WindowConst.FirePowerWindow, shop);
                    }
                );
                break;
            case PayKind.Double:
                App.WindowManager.Open(WindowConst.DoubleWindow, (float)Math.Abs(myMoney));
                break;
            case PayKind.NoLose:
                App.WindowManager.Open(WindowConst.NoLoseWindow, (float)Math.Abs(myMoney));
                break;
        }
        App.FirePowerMgr.CheckShowSupplyCoinWindow(data);
    }
}
