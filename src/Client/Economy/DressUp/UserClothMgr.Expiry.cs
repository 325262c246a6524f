namespace Lumora.Client.Economy;

/// <summary>Finds expired items and asks, once per expiry, whether to renew them.</summary>
public sealed partial class UserClothMgr
{
    const int NamesInQuestion = 3;

    static readonly ClothType[] expiring =
    [
        ClothType.Desk,
        ClothType.CardBack,
        ClothType.Frame,
        ClothType.Bubble,
        ClothType.CardEffect,
        ClothType.CardHuEffect,
    ];

    /// <summary>Whether the time for which it was bought is over. Free items and those for members alone are not bought.</summary>
    public bool CheckItemExpired(UserClothItemData item, long now) =>
        item.unLockTime > 0
        && item.unLockTime < now
        && item.sellType > GetClothType.OnlyVip
        && !(item.sellType == GetClothType.TicketOrVip && VipMgr.Instance.GetIsVip());

    public bool CheckSuitExpired(UserClothItemData suit, long now) =>
        GetItemsInSuit(suit) is { Count: > 0 } members && members.All(item => CheckItemExpired(item, now));

    /// <summary>
    /// Takes off what has expired and asks the server what is worn now. At a table this waits for the lobby, which asks by itself.
    /// </summary>
    void TakeOffExpired(object? body)
    {
        if (App.SceneController.GetCurSceneKey() != SceneConst.Hall)
            return;
        // No LINQ: this runs every second and must not allocate.
        var now = Now;
        var found = false;
        foreach (var list in items.Values)
        foreach (var item in list)
            if (item.isUse && (CheckItemExpired(item, now) || WasLent(item) && !App.HyManager.GetIsHy()))
            {
                item.isUse = false;
                found = true;
            }
        if (!found)
            return;
        App.MessageCenter.Dispatch(EventConst.CLOTH_UPDATE);
        clothInfo = null;
        OnRefresh(refreshAction, false);
    }

    /// <summary>Members may wear it without owning it.</summary>
    static bool WasLent(UserClothItemData item) => item is { unLockTime: 0, sellType: GetClothType.OnlyVip or GetClothType.TicketOrVip };

    /// <summary>An expired suit is listed instead of its members.</summary>
    public List<UserClothItemData> GetExpiredSkin()
    {
        var now = Now;
        var suits = GetItemsByType(ClothType.Suit)?.FindAll(suit => CheckSuitExpired(suit, now)) ?? [];
        return
        [
            .. suits,
            .. expiring
                .SelectMany(type => GetItemsByType(type) ?? [])
                .Where(item => CheckItemExpired(item, now) && !suits.Exists(suit => suit.id == item.masterSuit)),
        ];
    }

    /// <summary>Continues unless the player chooses to renew the expired items.</summary>
    public void TryPopExpiredTips(Action goOn)
    {
        var inHall = App.SceneController.GetCurSceneName() == SceneName.NewHallScene;
        var unasked = inHall ? GetExpiredSkin().FindAll(item => !WasAsked(item)) : [];
        if (unasked.Count == 0)
        {
            goOn();
            return;
        }
        foreach (var item in unasked)
            GameUtils.SetLocalStorage(AskedKey(item), "true");
        var names = string.Join("、", unasked.Take(NamesInQuestion).Select(item => item.fullName));
        App.WindowManager.Open(
            WindowConst.TipsWindow,
            new TipsData
            {
                tipsLabel = $"您的{Highlighted($" {names} ")}{(unasked.Count > NamesInQuestion ? "等装扮" : "")}已经过期，是否前往续费？",
                sureLabel = "是",
                cancelLabel = "否",
                showSure = true,
                showCancel = true,
                sureFunc = () =>
                {
                    Statistic.SkinExpiryAnswered(renews: true);
                    NewSkinMgr.Instance.OpenWindow();
                },
                cancelFunc = () =>
                {
                    Statistic.SkinExpiryAnswered(renews: false);
                    goOn();
                },
            }
        );
        Statistic.SkinExpiryShown();
    }

    static string AskedKey(ClothData item) => $"skin_{item.id}";

    static bool WasAsked(ClothData item) => GameUtils.GetLocalStorage(AskedKey(item)) == "true";

    // Called for every usable item of every list, so the store is written only when something changes.
    static void ClearPopState(ClothData item)
    {
        if (GameUtils.GetLocalStorage(AskedKey(item)) != "false")
            GameUtils.SetLocalStorage(AskedKey(item), "false");
    }
}
