namespace Lumora.Client.Economy;

/// <summary>All dress-up items, and which of them the player owns and wears. Lists and items are shared with the callers, not copied.</summary>
public sealed partial class UserClothMgr : Singleton<UserClothMgr>
{
    /// <summary>The record whose "useNow" puts the player into a test group for the new-skin hints.</summary>
    const int TestGroupRecord = 601001;

    /// <summary>The usual colour of the words on the cloth.</summary>
    const string UsualWords = "#015d65";

    /// <summary>The tablecloths by item id: the material, and the colour of the words on it.</summary>
    static readonly Dictionary<int, (string Material, string Words)> cloths = new()
    {
        [ClothDefaultId.Desk] = ("desk_01", UsualWords),
        [300002] = ("desk_000", "#576566"),
        [300003] = ("desk_001", "#992437"),
        [310001] = ("desk_002", "#4c4f96"),
    };

    readonly Dictionary<ClothType, List<UserClothItemData>> items = [];
    bool hasInit;

    /// <summary>The last answer's ownership times, by item id, and the choices.</summary>
    JsonNode? dress;

    /// <summary>The server's clock in Unix seconds.</summary>
    internal static long Now => PlayerInfoMgr.ServerSeconds;

    static UserInfo User => PlayerInfoMgr.Instance.loginData.userInfo;

    IEnumerable<UserClothItemData> AllItems => items.Values.SelectMany(list => list);

    /// <summary>Builds the lists, once per run.</summary>
    public void InitWithConfig(JsonNode? config)
    {
        if (hasInit)
            return;
        hasInit = true;
        var now = Now;
        var member = VipMgr.Instance.GetIsVip();
        foreach (var row in config.Items("data"))
        {
            var item = new UserClothItemData(row);
            if (item.id == TestGroupRecord && row.Has("useNow"))
                User.skinAbGroup = row.Int("useNow");
            if (!IsForThisClient(item.appVersion))
                continue;
            UpdateItemCanUse(item, now, member);
            if (!items.TryGetValue(item.type, out var list))
                items[item.type] = list = [];
            item.choose = list.Count == 0;
            list.Add(item);
        }
        App.MessageCenter.AddListener(EventConst.LOOP, TakeOffExpired);
        // Portraits that were there before the catalogue have no frames yet.
        App.MessageCenter.Dispatch(EventConst.CLOTH_FRAME_CHANGE);
    }

    /// <summary>Forgets the player's state and everything pending; the catalogue stays.</summary>
    public void ClearData()
    {
        foreach (var item in AllItems)
            item.Reset();
        refreshAction = null;
        useAction = null;
        buyAction = null;
        setDefaultAction = null;
        buyData = null;
        clothInfo = null;
        dress = null;
        useClothType = ClothType.Frame;
    }

    /// <summary>The items of a type, with what the player may wear brought up to date.</summary>
    public List<UserClothItemData>? GetItemsByType(ClothType type)
    {
        if (!items.TryGetValue(type, out var list))
            return null;
        var now = Now;
        var member = VipMgr.Instance.GetIsVip();
        foreach (var item in list)
            Refresh(item, now, member);
        return list;
    }

    public UserClothItemData? GetItem(int id)
    {
        var item = GetItemById(ClothType.None, id);
        if (item != null)
            Refresh(item, Now, VipMgr.Instance.GetIsVip());
        return item;
    }

    /// <summary>An unknown id gives the type's default item. <see cref="ClothType.None"/> searches all types and has no default.</summary>
    public UserClothItemData? GetItemById(ClothType type, int id)
    {
        if (type == ClothType.None)
            return FindInAllTypes(id);
        if (!items.TryGetValue(type, out var list))
            return null;
        // Avoids a capturing lambda: this runs for every portrait in a scrolling list.
        foreach (var item in list)
            if (item.id == id)
                return item;
        return list.Find(static item => item.IsDefault());
    }

    UserClothItemData? FindInAllTypes(int id) => AllItems.FirstOrDefault(item => item.id == id);

    public List<UserClothItemData> GetItemsInSuit(ClothData suit) =>
        suit.suitId.Length < 2
            ? []
            :
            [
                .. suit.suitId[1..^1]
                    .Split(',')
                    .Select(piece => int.TryParse(piece, out var id) ? GetItem(id) : null)
                    .OfType<UserClothItemData>(),
            ];

    public bool CheckUseSuit(ClothData suit) => GetItemsInSuit(suit) is { Count: > 0 } members && members.All(item => item.isUse);

    public UserClothItemData? GetCurDeskClothData() => GetItemById(ClothType.Desk, User.tc);

    public string GetFrameUrl(int id) => GetItemById(ClothType.Frame, id)?.icon ?? "";

    public static string GetDeskMatName(int id) => cloths.GetValueOrDefault(id).Material ?? "";

    public static Colour GetDeskTxtColor(ClothData? data) =>
        App.DisplayUtils.GetColor(cloths.TryGetValue(data?.id ?? ClothDefaultId.Desk, out var cloth) ? cloth.Words : UsualWords);

    static bool IsForThisClient(string version) =>
        version.Split('.').All(part => int.TryParse(part, out _)) && GameUtils.CompareVersion(GlobalConst.VerClient, version) >= 0;

    void Refresh(UserClothItemData item, long now, bool member)
    {
        item.unLockTime = dress.Long(item.id.ToString(), item.unLockTime);
        UpdateItemCanUse(item, now, member);
    }

    static void UpdateItemCanUse(UserClothItemData item, long now, bool member)
    {
        var owned = item.unLockTime < 0 || item.unLockTime > now;
        item.canUse = item.sellType switch
        {
            GetClothType.Free => true,
            GetClothType.OnlyVip => member,
            GetClothType.TicketOrVip => owned || member,
            GetClothType.Recharge => item.canUse,
            _ => Enum.IsDefined(item.sellType) ? owned : item.canUse,
        };
        if (item.canUse)
            ClearPopState(item); // when it expires, the player is asked about it again
    }
}
