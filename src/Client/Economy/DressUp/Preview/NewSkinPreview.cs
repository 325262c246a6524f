/*
 * Shows what SetData is given: it stores the item, finds the suit it belongs to, then updates the
 * texts, the stage and the buttons. The fields come first, because SetBtn and the button handlers
 * read them through Target. The stage and the remaining time follow curData even on the suit tab,
 * while use, buy and renew follow Target. After a use, the window's RefreshView is the callback.
 */
namespace Lumora.Client.Economy;

/// <summary>The right side of the skin shop: the chosen item as it would be seen, its description, and the use, buy and renew buttons.</summary>
public sealed class NewSkinPreview : BaseBehaviour
{
    public SkinStage root3D = null!;
    public WornSample sample = null!;
    public EventTrigger touchArea = null!;
    public Text title = null!,
        desc = null!,
        leftTime = null!,
        btnText = null!,
        renewText = null!;
    public SceneObject btnUse = null!,
        btnRenew = null!,
        btnPreview = null!,
        linkTxt = null!;

    /// <summary>
    /// The chosen item, and its suit: the item itself if it is one, else the suit named by
    /// masterSuit, or null without one.
    /// </summary>
    UserClothItemData? curData,
        suitData;
    bool isInSuitTab;

    /// <summary>
    /// Looked up on first access and then kept, so this object must already be under its window by
    /// then.
    /// </summary>
    NewSkinWindow attachment => field ??= Object.GetComponentInParents<NewSkinWindow>()!;

    /// <summary>What the buttons act on: on the suit tab the whole suit.</summary>
    UserClothItemData? Target => isInSuitTab ? suitData : curData;

    /// <summary>In its last minute a day is no longer counted, so that the number does not change just after the item was bought.</summary>
    public static string LeftTimeText(long seconds)
    {
        const int Minute = 60;
        if (seconds < 1)
            return "";
        // With 7 days and 30 seconds left, 604830, the remainder is 30, so 604770 is formatted: 6
        // days 23:59:30. Exactly one day is not above DateUtils.Day and stays as it is.
        var isLastMinute = seconds > DateUtils.Day && seconds % DateUtils.Day <= Minute;
        return "剩余时间: " + App.DateUtils.GetFormatBySecond(isLastMinute ? seconds - Minute : seconds, DateStyle.DaysOrClock);
    }

    public void SetData(UserClothItemData? item)
    {
        Object.SetActive(true);
        curData = item;
        isInSuitTab = attachment.curTab == NewSkinWindow.NewSkinTab.套装;
        suitData =
            item?.type == ClothType.Suit ? item
            : item?.masterSuit > 0 ? UserClothMgr.Instance.GetItemById(ClothType.Suit, item.masterSuit)
            : null;
        // On the suit tab the link to the suit is left out, as the player is already there.
        var suit = isInSuitTab ? null : suitData;
        title.Value = item?.fullName ?? "";
        desc.Value = suit != null ? "属于" + suit.name : item?.appDes ?? "";
        linkTxt.SetActive(suit != null);
        ShowItem(item);
        SetBtn();
        OnSecond();
        if (item != null)
            NewSkinMgr.Instance.Report(Statistic.SkinAction.Previewed, item);
    }

    public void OnSecond() => leftTime.Value = LeftTimeText(curData?.SecondsLeft ?? 0);

    public void OnUse()
    {
        if (Target is { } item)
            NewSkinMgr.Instance.Use(item, attachment.RefreshView);
    }

    public void OnRenew()
    {
        if (Target is { } item)
            NewSkinMgr.Instance.PayRenew(item);
    }

    public void OnClickPreview()
    {
        if (curData?.type != ClothType.Desk)
            return;
        NewSkinMgr.Instance.Report(Statistic.SkinAction.PreviewedInFull, curData);
        // The id makes PreviewWindow show the 3D desk in its room instead of the picture.
        App.WindowManager.Open(WindowConst.PreviewWindow, curData.preUrl, curData.id);
    }

    public void OnLookSuit()
    {
        if (curData?.masterSuit > 0)
            attachment.GotoPage(ClothType.Suit);
    }

    protected override void OnCreate() => touchArea.Add(PointerKind.Drag, OnDrag);

    void OnDrag(PointerEvent drag) => root3D.Turn(drag.Delta.X);

    void ShowItem(UserClothItemData? item)
    {
        var skins = NewSkinMgr.Instance;
        // A suit itself is shown by its first member.
        var shown = item?.type == ClothType.Suit ? UserClothMgr.Instance.GetItemsInSuit(item).FirstOrDefault() : item;
        // An empty suit gives null here, which leaves the sample, the touch area and the stage
        // switched off.
        sample.Show(shown);
        touchArea.Object.SetActive(shown?.type == ClothType.CardBack);
        // Asks about the item, not its first member, to match OnClickPreview: a suit that starts
        // with a desk shows it on the stage but gets no full preview.
        btnPreview.SetActive(item?.type == ClothType.Desk);
        // Clears before the switch, so that kinds without a scene, such as a frame, do not keep
        // the last one.
        root3D.Clear();
        root3D.Object.SetActive(shown?.type is ClothType.Desk or ClothType.CardBack or ClothType.CardEffect or ClothType.CardHuEffect);
        switch (shown?.type)
        {
            case ClothType.Desk:
                root3D.ShowDesk(shown.id, inRoom: false);
                break;
            case ClothType.CardBack:
                root3D.ShowCardBack(shown.id);
                break;
            case ClothType.CardEffect:
                root3D.ShowEffect(skins.GetCardOutEffectAbName(shown.id), skins.GetCardOutEffectPath(shown.id), distance: 0.75f);
                break;
            case ClothType.CardHuEffect:
                root3D.ShowEffect(skins.GetCardHuEffectAbName(shown.id), skins.GetCardHuEffectPath(shown.id), distance: 1.2f);
                break;
        }
    }

    void SetBtn()
    {
        var skins = NewSkinMgr.Instance;
        // The first matching arm wins: a worn item gets no text although it is also canUse, and an
        // unowned OnlyVip item never reaches CheckCanBuy. An empty text hides the button below.
        btnText.Value = Target switch
        {
            null or { isUse: true } => "",
            { canUse: true } => isInSuitTab ? "使用套装" : "使 用",
            { sellType: GetClothType.OnlyVip } => "开通会员",
            { } item when skins.CheckCanBuy(item) => isInSuitTab ? "购买套装" : "购 买",
            _ => "",
        };
        btnUse.SetActive(btnText.Value != "");
        renewText.Value = isInSuitTab ? "续费套装" : "续 费";
        // Does not look at isUse, so a worn item with a limited time can still be renewed while
        // the use button is hidden.
        btnRenew.SetActive(Target is { canUse: true, time: > 0 } owned && skins.CheckCanBuy(owned));
    }
}
