/*
 * Fills the wardrobe in two stages: Open hooks up both lists at once, but the tabs are built only
 * in the callback of UserClothMgr.OnRefresh. A left tab leads to RealSelectTab, which either takes
 * the tab's own caption as the kind or hands over to the top tabs. Both ways end in ShowCurList,
 * which works from curTabName and curShowName alone. RefreshView therefore redraws the same
 * selection after an item is used or CLOTH_UPDATE arrives.
 */
namespace Lumora.Client.Economy;

/// <summary>The small wardrobe that opens at the table: switch to an owned item, reach the purchase of another, or reset all.</summary>
public sealed class NewSkinInfoWindow : BaseWindow
{
    const string Suits = "套装";
    const float TopTabHeight = 62;

    /// <summary>The left tabs with further ones at the top. A tab is known by its caption, which is also its item type's name.</summary>
    static readonly Dictionary<string, List<string>> topTabs = new() { ["特效"] = ["出牌特效", "胡牌特效"], ["其他"] = ["头像框", "气泡"] };

    public TabComponent leftTab = null!,
        topTab = null!;
    public LoopScrollComponent suitList = null!,
        itemList = null!;

    string curTabName = Suits,
        curShowName = "";

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        suitList.SetSelectListener((item, _) => HandleItem((UserClothItemData)item!));
        itemList.SetSelectListener(
            (data, _) =>
            {
                var item = (UserClothItemData)data!;
                // An Activity item is neither used nor bought from this list; the click only leads
                // to the suits tab.
                if (item.sellType == GetClothType.Activity)
                    leftTab.SelectTab(Suits);
                else
                    HandleItem(item);
            }
        );
        UserClothMgr.Instance.OnRefresh(
            () =>
            {
                if (!this.IsAlive() || IsClosing)
                    return;
                // Tabs and listeners must be in place before SelectTab, since the first list is
                // filled through the listener.
                GenerateTabs();
                leftTab.SelectTab(Suits);
                Listen(EventConst.CLOTH_UPDATE, _ => RefreshView());
            },
            false
        );
    }

    public void RefreshView()
    {
        if (this.IsAlive() && !IsClosing)
            ShowCurList();
    }

    public void HandleItem(UserClothItemData item)
    {
        // Only an item that is owned but not worn asks first; any other goes straight to Use.
        if (item is { canUse: true, isUse: false })
            Ask($"是否要使用{Highlighted(item.fullName)}？", "是", "否", () => NewSkinMgr.Instance.Use(item, RefreshView));
        else
            NewSkinMgr.Instance.Use(item, RefreshView);
    }

    public void OnClickDefault() =>
        Ask(
            $"是否将{Highlighted("牌桌、牌背、出牌特效、胡牌特效、头像框、气泡")}恢复至默认效果？",
            "确认",
            "取消",
            () => UserClothMgr.Instance.SetDefaultSkin(RefreshView)
        );

    static void Ask(string question, string yes, string no, TipsFunc then) =>
        GameUtils.ShowSysTipsNew(
            PopUpType.NORMAL,
            question,
            sureCallBack: then,
            cancelCallBack: () => { },
            sureLabel: yes,
            cancelLabel: no
        );

    void GenerateTabs()
    {
        leftTab.SetData([Suits, "牌桌", "牌背", .. topTabs.Keys]);
        leftTab.SetSelectListener(RealSelectTab);
        topTab.SetSelectListener(RealSelectTop);
    }

    void RealSelectTab(string name)
    {
        curTabName = name;
        // "特效" finds two captions and starts with "出牌特效"; "牌桌" finds null, so its own caption
        // becomes curShowName.
        var kinds = topTabs.GetValueOrDefault(name);
        topTab.Object.SetActive(kinds != null);
        if (kinds == null)
        {
            RealSelectTop(name);
            return;
        }
        topTab.SetData(kinds);
        topTab.SelectTab(kinds[0]);
    }

    void RealSelectTop(string name)
    {
        curShowName = name;
        ShowCurList();
    }

    void ShowCurList()
    {
        var suits = curTabName == Suits;
        suitList.Object.SetActive(suits);
        itemList.Object.SetActive(!suits);
        // Reads whether the top tabs are showing, so RealSelectTab must switch them before the
        // list is drawn: 62 units are left free with them, 0 without.
        itemList.Transform.Fill(top: topTab.Object.ActiveSelf ? TopTabHeight : 0);
        // The suits tab ignores curShowName. A null result becomes an empty list, which clears the
        // earlier items.
        var items =
            UserClothMgr.Instance.GetItemsByType(suits ? ClothType.Suit : NewSkinMgr.Instance.GetTypeByClothName(curShowName)) ?? [];
        items.Sort();
        (suits ? suitList : itemList).SetData(items);
    }
}
