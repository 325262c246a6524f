/*
 * Runs the skin shop from one refresh of the player's items. Open shows a loading tip and requests
 * the items; the callback builds the tabs and selects one. SelectTab fills the matching list and
 * then picks an item, and SelectItem marks its cell and updates the preview. curTab and curItem
 * are the shared state: cells read curItem while they are filled. Later changes to the items
 * arrive as CLOTH_UPDATE and redraw list and preview without changing the choice.
 */
using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>The skin shop: tabs by kind, the items of the chosen kind, and a live preview of the chosen item.</summary>
public sealed class NewSkinWindow : BaseWindow
{
    /// <summary>The names are the tabs' labels.</summary>
    public enum NewSkinTab
    {
        /// <summary>
        /// Being first, with the value 0, this is also what GetTabByClothType returns when no tab
        /// matches the type.
        /// </summary>
        套装,
        牌桌,
        牌背,
        出牌特效,
        胡牌特效,
        头像框,
        气泡,
    }

    public Template tabTemplate = null!;
    public Transform tabRoot = null!;
    public NewSkinList skinList = null!;
    public NewSkinSuitList suitList = null!;
    public NewSkinPreview preview = null!;
    public SkinStage suitBg = null!;
    public SceneObject loadingTip = null!;

    List<UserClothItemData> items = [];
    Routine? ticking;
    Sequence? appearing;

    public NewSkinTab curTab { get; private set; }
    public UserClothItemData? curItem { get; private set; }

    static bool InHall => App.SceneController.GetCurSceneKey() == SceneConst.Hall;

    /// <summary>
    /// The other tabs find their type by their own name, so renaming an enum member changes the
    /// lookup as well as the label.
    /// </summary>
    public static ClothType GetClothTypeByTab(NewSkinTab tab) =>
        tab == NewSkinTab.套装 ? ClothType.Suit : NewSkinMgr.Instance.GetTypeByClothName(tab.ToString());

    public static NewSkinTab GetTabByClothType(ClothType type) =>
        Enum.GetValues<NewSkinTab>().FirstOrDefault(tab => GetClothTypeByTab(tab) == type);

    /// <summary>The fade waits until the window can be shown.</summary>
    public override void AppearAction() => appearing = FadeIn(Sheet).Set(OnCovering).Pause();

    public override void CloseAction(Action done) => FadeAway(done);

    protected override void OnFrame()
    {
        if (Stage.Scenes.IsComplete)
            appearing?.Play();
    }

    protected override void OnCovering()
    {
        // Only a shop opened over the hall closes the hall view and covers its background; Close
        // undoes both.
        if (!InHall)
            return;
        App.ViewManager.Close(ViewConst.Hall);
        NewHallBg.SetCovered(true);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        var initData = datas.FirstOrDefault() as UserClothItemData;
        LoadSuitBg();
        preview.Object.SetActive(false);
        loadingTip.SetActive(true);
        // The preview was hidden just above, so the scene counts as complete only once it is shown
        // again. OnFrame holds the paused fade until then.
        if (InHall)
            Stage.Scenes.CompleteWhen(() => preview.Object.ActiveSelf);
        UserClothMgr.Instance.OnRefresh(
            () =>
            {
                // The answer may arrive after the window was closed or destroyed.
                if (!this.IsAlive() || IsClosing)
                    return;
                loadingTip.SetActive(false);
                GenerateTabs();
                SelectTab(GetTabByClothType(initData?.type ?? ClothType.Suit), initData);
                // The refresh raises CLOTH_UPDATE before it calls back, so listening only now
                // avoids a redraw before the tabs and the first choice exist.
                Listen(EventConst.CLOTH_UPDATE, OnClothUpdate);
            },
            true
        );
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        AsyncImageManager.Instance.UnloadPixels();
        // During a scene change the hall must not be opened again, as it is about to be left.
        if (InHall && !App.SceneController.IsChanging)
        {
            App.ViewManager.Open(ViewConst.Hall);
            NewHallBg.SetCovered(false);
        }
    }

    public void RefreshView()
    {
        if (!this.IsAlive())
            return;
        // The rebuilt cells compare themselves with curItem as they are filled, so the selection
        // survives without another SelectItem.
        ShowItems();
        preview.SetData(curItem);
    }

    public void OnClickTab(NewSkinTab tab) => SelectTab(tab, null);

    public void SelectTab(NewSkinTab tab, UserClothItemData? selectData)
    {
        curTab = tab;
        foreach (var row in tabRoot.Object.GetComponentsInChildren<NewSkinTabRender>())
            row.Select(tab);
        // ShowItems reads curTab and creates the cells that SelectItem then marks, so the order
        // matters. Without a given item FirstChoice decides; on the suit tab it falls back to
        // index 1, as index 0 is a suit's header.
        ShowItems();
        SelectItem(selectData ?? FirstChoice());
    }

    public void GotoPage(ClothType type)
    {
        if (type == ClothType.Suit)
            SelectTab(NewSkinTab.套装, null);
    }

    public ClothType GetClothType() => GetClothTypeByTab(curTab);

    public void OnSelectItem(UserClothItemData? item) => SelectItem(item);

    public void SelectItem(UserClothItemData? item)
    {
        if (item == null)
            return;
        curItem = item;
        if (curTab == NewSkinTab.套装)
            suitList.SelectItem(item);
        else
            skinList.SelectItem(item);
        preview.SetData(item);
    }

    public void OnClickCurrency(int type) => GameUtils.OpenShop(type);

    protected override void OnEnable()
    {
        base.OnEnable();
        // Each enabling starts a routine; without stopping the previous one the preview could tick
        // twice a second.
        StopRoutine(ticking);
        ticking = StartRoutine(HandleSecond());
    }

    IEnumerator HandleSecond()
    {
        var second = Wait.Seconds(1);
        while (true)
        {
            yield return second;
            preview.OnSecond();
        }
    }

    void LoadSuitBg() => suitBg.ShowRoom(NewSkinMgr.HehuaDeskId);

    void OnClothUpdate(object? payload) => RefreshView();

    /// <summary>Kinds without items get no tab.</summary>
    void GenerateTabs()
    {
        App.DisplayUtils.RemoveAllChild(tabRoot);
        foreach (var tab in Enum.GetValues<NewSkinTab>())
            if (UserClothMgr.Instance.GetItemsByType(GetClothTypeByTab(tab)) is { Count: > 0 })
                tabTemplate.Instantiate<NewSkinTabRender>(tabRoot).SetInfo(this, tab);
    }

    /// <summary>Fills the list with the items of the chosen tab. A suit is followed by its parts.</summary>
    void ShowItems()
    {
        var type = GetClothType();
        var suits = type == ClothType.Suit;
        items = UserClothMgr.Instance.GetItemsByType(type) ?? [];
        suitBg.Object.SetActive(suits);
        suitList.Object.SetActive(suits);
        skinList.Object.SetActive(!suits);
        if (suits)
        {
            // Suits A with parts a1 and a2, and B with b1, become A, a1, a2, B, b1; the suit list
            // derives its layout from this order.
            items = [.. items.SelectMany(suit => UserClothMgr.Instance.GetItemsInSuit(suit).Prepend(suit))];
            suitList.SetData(items, this);
        }
        else
        {
            // CompareTo settles ties in the base order by id, the higher one first.
            items.Sort();
            skinList.SetData(items, type, this);
        }
    }

    /// <summary>The item that is worn, or else the first one that is not a whole suit.</summary>
    UserClothItemData? FirstChoice() =>
        items.Find(item => item.isUse && item.type != ClothType.Suit) ?? items.ElementAtOrDefault(curTab == NewSkinTab.套装 ? 1 : 0);
}
