/*
 * Shows one kind of item at a time, with curType choosing the kind and the item's choose flag
 * marking the selection. Tabs call UpdateType, list cells send SelectClothItem, and both arrive at
 * OnChange, which redraws the list and the detail and restarts the countdown. OnStart fills the
 * panel once UserClothMgr.OnRefresh calls back. Using an item redraws only the list, while a
 * purchase goes through OnChange again.
 */
using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>A dress-up panel for the player's profile: tabs by kind, that kind's items, and the chosen one in detail.</summary>
[CalledByPatches]
public sealed class UserClothContent : ClothDetail
{
    public SceneObject clothTab = null!,
        showTip = null!;
    public List<UserClothSelectTab> tabs = [];
    public ScrollerList clothScroller = null!;

    List<UserClothItemData> curItems = [];
    Routine? updateLeftTimeCor;

    /// <summary>The kind shown, kept between openings.</summary>
    ClothType curType
    {
        get => Stage.Single<Memory>().Type;
        set => Stage.Single<Memory>().Type = value;
    }

    public void UpdateType(ClothType type, bool force)
    {
        // A click on the current tab changes nothing; force is for the first fill, where the type
        // equals curType already.
        if (type == curType && !force)
            return;
        foreach (var tab in tabs)
            tab.CheckSelect(type);
        // Must be set before OnChange, because UpdateScroller fetches the items by curType.
        curType = type;
        curItems = UserClothMgr.Instance.GetItemsByType(type) ?? [];
        OnChange(curItems.FindLast(item => item.choose));
    }

    public void OnChange(object? selected)
    {
        if (curItems.Count == 0)
            return;
        // A null selection, as when no item of the kind was chosen before, falls back to the first
        // item; the count check above makes that index valid.
        var chooseItem = selected as UserClothItemData ?? curItems[0];
        foreach (var item in curItems)
            item.choose = item == chooseItem;
        // Comes after the choose flags are set, since the cells read them when drawn.
        UpdateScroller();
        Show(chooseItem);
        showTip.SetActive(chooseItem.type == ClothType.Desk);
        // The old countdown has to stop first, because CountDown never ends by itself and a second
        // one would run beside it.
        StopRoutine(updateLeftTimeCor);
        updateLeftTimeCor = chooseItem.SecondsLeft > 0 ? StartRoutine(CountDown()) : null;
    }

    public void UpdateScroller()
    {
        curItems = UserClothMgr.Instance.GetItemsByType(curType) ?? [];
        curItems.Sort();
        clothScroller.SetData(curItems);
    }

    /// <summary>Redraws the item and, with it, the list.</summary>
    public void Refresh(UserClothItemData? item) => OnChange(item);

    public void OnUse()
    {
        if (Shown is not { } item)
            return;
        if (item.isUse)
            GameUtils.ToastTips("装扮正在使用中", 1.5f);
        else if (item.canUse)
            UserClothMgr.Instance.UseId(item.id, item.type, () => OnWorn(item));
        else if (CheckCurrencyEnough())
            UserClothMgr.Instance.BuyId(item, OnBought, 0, null);
    }

    /// <summary>The panel sells only what has a plain price in tickets, diamonds or coins.</summary>
    public bool CheckCurrencyEnough() =>
        Shown is { sellType: GetClothType.TicketOrVip or GetClothType.OnlyTicket or GetClothType.Diamonds or GetClothType.Gold } item
        && NewSkinMgr.Instance.CheckCurrencyEnough(item.sellType, item.price);

    protected override void OnStart()
    {
        Listen(EventConst.SelectClothItem, OnChange);
        UserClothMgr.Instance.OnRefresh(
            () =>
            {
                // The panel may have been destroyed before the callback runs.
                if (!this.IsAlive())
                    return;
                clothTab.SetActive(true);
                UpdateType(curType, true);
            },
            false
        );
    }

    protected override void UpdateLeftTime()
    {
        base.UpdateLeftTime();
        // For a locked item with no time running, this shows how long it would last. The item's
        // time counts days, so 7 becomes 7 * DateUtils.Day seconds.
        if (Shown is { SecondsLeft: 0, canUse: false, time: >= 1 })
            time.Value = "有效期：" + App.DateUtils.GetFormatBySecond(Shown.time * DateUtils.Day, DateStyle.DaysOrClock);
    }

    void OnWorn(ClothData item)
    {
        if (!this.IsAlive())
            return;
        // Wearing changes only the list's flag; the detail's button depends on canUse, which was
        // already true.
        UpdateScroller();
        Statistic.SkinWorn(item.type, item.id);
    }

    void OnBought(bool bought)
    {
        // Runs whatever the result, so the list and the detail are read anew even if nothing was
        // bought.
        if (this.IsAlive())
            Refresh(Shown);
    }

    IEnumerator CountDown()
    {
        while (true)
        {
            yield return Wait.Seconds(0.2f);
            UpdateLeftTime();
        }
    }

    sealed class Memory
    {
        /// <summary>
        /// Kept by the Stage rather than the panel; the first opening starts with Frame.
        /// </summary>
        public ClothType Type = ClothType.Frame;
    }
}
