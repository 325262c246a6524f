namespace Lumora.Client.Economy;

/// <summary>
/// Base of the dialogs that offer a broke player one way to keep playing. The left button leads to a lower room or gives up the
/// round. Arguments: the product's id; with three, the dialog can be closed and the third is the left button's label.
/// </summary>
public abstract class BrokeDialog : BaseWindow
{
    const string TooFewCoins = "wen_jbbz",
        TooFewBeans = "tc_btz_jdbz";

    /// <summary>The label by which a caller has the left button lead to a lower room. With any other it gives up the round.</summary>
    internal const string ToLowerRoom = "前往低级场";
    const float DistanceFromMiddle = 149;

    /// <summary>The sorting order above the window with a game's rooms.</summary>
    const int OverRooms = 6;

    public Image Title = null!,
        heap = null!;
    public Text Content = null!,
        LeftBtnLab = null!;
    public SceneObject LeftBtn = null!,
        RightBtn = null!,
        CloseBtn = null!;

    bool leadsToLowerRoom;

    /// <summary>The coins or beans that the product gives.</summary>
    protected long goldNum;

    protected static QuickStartNewMgr Quick => QuickStartNewMgr.Instance;
    protected static BeanHomeDetail? Room => PlayerInfoMgr.Instance.GetServerConfig(Quick.serverId);

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ClickBgClose = datas.Length == 3;
        CloseBtn.SetActive(ClickBgClose);
        var label = Args(datas).Optional(2, "");
        LeftBtn.SetActive(!ClickBgClose || label != "");
        if (label != "")
        {
            LeftBtnLab.Value = label;
            leadsToLowerRoom = label == ToLowerRoom;
        }
        this.Sort(App.WindowManager.IsShow(WindowConst.NewHallMainWindow), OverRooms);
        ResetBtnPos();
    }

    public void ResetBtnPos() =>
        RightBtn.Transform.LocalPosition = new(LeftBtn.ActiveSelf ? DistanceFromMiddle : 0, RightBtn.Transform.LocalPosition.Y, 0);

    /// <summary>Shows what the player gets, and keeps the left button only when he can afford some room of the game.</summary>
    protected void ShowCurrency(bool beans, long amount)
    {
        Title.Sprite = beans ? TooFewBeans : TooFewCoins;
        heap.Sprite = beans ? MoneyPicture.OfBeans(amount) : MoneyPicture.OfCoins(amount);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.HomeConfig,
            text =>
            {
                if (!this.IsAlive())
                    return;
                var category = Room?.category;
                var balance = beans ? Wallet.Current.Beans : Wallet.Current.Coins;
                var rooms = Json.Parse<BeanHomeRes>(text)?.data ?? [];
                LeftBtn.SetActive(rooms.Any(room => room.category == category && room.minEnterCoin != 0 && room.minEnterCoin <= balance));
                ResetBtnPos();
            }
        );
    }

    /// <summary>Makes the left button one that gives up the round, with the time that is left.</summary>
    protected void ShowCountdown(int seconds)
    {
        leadsToLowerRoom = false;
        LeftBtnLab.Value = seconds > 0 ? $"认输({seconds})" : "认输";
    }

    public abstract void OnOk();

    public void OnCancel()
    {
        GoldBrokenWindow.CancelEntry();
        if (leadsToLowerRoom)
        {
            Statistic.BrokeToLowerRoom();
            if (PlayerInfoMgr.Instance.GetNearlyServerConfig() is { } room)
            {
                PlayerInfoMgr.Instance.EnterGame(room);
                Quick.reset(false);
            }
        }
        else
            GameResurrectionWindow.Concede();
        App.WindowManager.CloseWindow(this);
    }

    public void OnCloseBtn()
    {
        GoldBrokenWindow.CancelEntry();
        OnClickClose();
    }

    public override void OnClickClose()
    {
        Statistic.BrokeClosed();
        base.OnClickClose();
    }

    public override void OnCloseBkg()
    {
        if (ClickBgClose)
            GoldBrokenWindow.CancelEntry();
        base.OnCloseBkg();
    }
}
