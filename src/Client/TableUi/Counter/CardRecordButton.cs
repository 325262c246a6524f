namespace Lumora.Client.TableUi;

/// <summary>Which card of the tile counter the player would use next: none, one for days, or one for a round.</summary>
public enum CardRecordState
{
    CARD_TYPE_NULL,
    CARD_TYPE_DAY,
    CARD_TYPE_TIME,
}

/// <summary>The overlay's button of the tile counter. It shows which cards the player owns, and opens, uses or sells them.</summary>
public sealed class CardRecordButton : BaseBehaviour
{
    /// <summary>The shop entry of the day card.</summary>
    public const int DayId = 6;

    /// <summary>The items: one lasts for days, the other for a round.</summary>
    public const int DayCard = (int)RewardType.ItemJpqt,
        UseCard = (int)RewardType.ItemJpqj;

    public SceneObject counterBtn = null!,
        DayImage = null!,
        TimeImage = null!,
        ZeroImage = null!;
    public Text DayText = null!,
        TimeText = null!;

    CardRecordState state;

    /// <summary>A card was used for this round.</summary>
    bool OpenJiPaiQi;

    public static bool HasDayCard => App.BagManager.GetItemById(DayCard) != null;

    protected override void OnCreate()
    {
        Listen(SocketMsg.ResMoreItems, OnReqBagItemsBack);
        Listen(EventConst.UpdateCardRecordView, _ => Refresh());
        Listen(EventConst.UpdateOpenJiPaiQi, UpdateOpenJiPaiQi);
        Listen(SocketMsg.ResDeskJiPaiQi, OnJiPaiQiReqBack);
    }

    protected override void OnStart()
    {
        if (App.ControllerManager.GetControllerModel<HallModel>(ControllerConst.Hall)?.home_reload is { } reload)
            OpenJiPaiQi = reload.OpenJiPaiQi;
        MahjongSocketCmd.ReqMoreItems();
        Refresh();
    }

    void Refresh()
    {
        counterBtn.SetActive(!TableNow.IsAmongFriends);
        var uses = App.BagManager.GetItemNum(UseCard);
        state =
            HasDayCard ? CardRecordState.CARD_TYPE_DAY
            : uses > 0 ? CardRecordState.CARD_TYPE_TIME
            : CardRecordState.CARD_TYPE_NULL;
        DayText.Value = $"剩余{Math.Min(App.BagManager.GetItemNum(DayCard), 99)}天";
        TimeText.Value = $"×{Math.Min(uses, 999)}";
        DayImage.SetActive(state == CardRecordState.CARD_TYPE_DAY);
        TimeImage.SetActive(state == CardRecordState.CARD_TYPE_TIME);
        ZeroImage.SetActive(state == CardRecordState.CARD_TYPE_NULL && !OpenJiPaiQi);
    }

    static bool IsInPlay =>
        TableNow.Overlay is { roundEnd.changeDeskBtnGroup.ActiveSelf: false, earlyFinish.IsShown: false }
        && TableNow.Model?.roundStatus
            is ERoundStatus.Idle
                or ERoundStatus.WaitActionConfirm
                or ERoundStatus.ReadyPutdown
                or ERoundStatus.PickUpWaitActionConfirm;

    public void OnButtonClick()
    {
        Refresh();
        if (!IsInPlay)
            GameUtils.PopHint("该阶段暂时不可使用记牌器", 1.5f, true);
        else if (OpenJiPaiQi || state == CardRecordState.CARD_TYPE_DAY)
            App.WindowManager.Open(WindowConst.CardRecordWindow);
        else if (state == CardRecordState.CARD_TYPE_TIME && App.LocalStorage.GetBool(LocalStorageKey.UseJiPaiQiNotRemind))
            Use();
        else if (state == CardRecordState.CARD_TYPE_TIME)
            App.WindowManager.Open(WindowConst.CardRecordUseWindow);
        else if (App.BagManager.HasGetData())
            App.WindowManager.Open(WindowConst.CardRecordBuyWindow);
        else
            App.BagManager.ReqConfig(() => App.WindowManager.Open(WindowConst.CardRecordBuyWindow));
    }

    /// <summary>Spends a use card on this round.</summary>
    public static void Use()
    {
        if (TableNow.Model?.deskInfo is { } desk)
            MahjongSocketCmd.JiPaiQi(desk.HomeId);
    }

    void UpdateOpenJiPaiQi(object? open)
    {
        OpenJiPaiQi = open is true;
        Refresh();
        // A counter left open must not run on unpaid in the next round.
        if (!OpenJiPaiQi && !HasDayCard)
            App.WindowManager.Close(WindowConst.CardRecordWindow);
    }

    void OnJiPaiQiReqBack(object? body)
    {
        if (body is not PbMessage { ResDeskJiPaiQi: { Ret: 0, Item: { } item } })
            return;
        App.BagManager.SetItem(item);
        App.WindowManager.Open(WindowConst.CardRecordWindow);
        OpenJiPaiQi = true;
        Refresh();
    }

    void OnReqBagItemsBack(object? body)
    {
        if (body is PbMessage { ResMoreItems.Items: { } items })
            App.BagManager.SetBagItems(items);
        Refresh();
    }
}
