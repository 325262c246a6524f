namespace Lumora.Client.Login;

/// <summary>A user record: the local player's from the login data, or another player's from a server answer.</summary>
public sealed class UserInfo(Wallet wallet)
{
    /// <summary>Placeholder for an unknown area.</summary>
    const int NoArea = 999;

    public int uid;
    public long coin
    {
        get => wallet.Coins;
        init => wallet.Set(RewardType.Coin, value);
    }

    /// <summary>-2 until the server has said whether the player's name is verified.</summary>
    public int verifyState = -2;
    public string avatarUrl = "",
        nickname = "",
        openId = "",
        avtarUrl = "",
        channel = "",
        lastLong = "";
    public int sex,
        areaId,
        userType,
        avatarBoder,
        gender;

    /// <summary>Diamonds.</summary>
    public long Zuanshis
    {
        get => wallet.Diamonds;
        init => wallet.Set(RewardType.Diamond, value);
    }
    public long lastAddMiniTime,
        invitedBy;

    /// <summary>What the player wears: frame, cloth, bubble, tile back, effects of a discard and of a win.</summary>
    public int av = ClothDefaultId.Frame,
        tc = ClothDefaultId.Desk,
        bu = ClothDefaultId.Bubble,
        cd = ClothDefaultId.CardBack,
        eo = ClothDefaultId.OutEffect,
        eh = ClothDefaultId.HuEffect;
    public int su,
        skinAbGroup;

    /// <summary>A record read from a server answer; it does not touch the player's wallet.</summary>
    public UserInfo()
        : this(new Wallet()) { }

    public void SetUserInfoFromServerData(JsonNode? node)
    {
        if (node is not JsonObject)
            return;
        wallet.Set(RewardType.Diamond, node.Long(node.Has("diamonds") ? "diamonds" : "zshi", Zuanshis));
        wallet.Set(RewardType.Coin, node.Long("coin", coin));
        avatarUrl = node.Text("avtarUrl");
        nickname = node.Text("nickname", nickname);
        gender = node.Int("sex", gender);
        avatarBoder = node.Int("avatarBoder", avatarBoder);
        uid = node.Int("uid", uid);
        Dress(node.Get("dress"));
        App.LocalStorage.SetString("uid", uid.ToString());
    }

    void Dress(JsonNode? node)
    {
        if (node == null || Json.Parse(node.ToString().Replace("\\\"", "\"")) is not { } dress)
            return;
        (av, tc, bu) = (dress.Int("av", av), dress.Int("tc", tc), dress.Int("bu", bu));
        (cd, eo, eh) = (dress.Int("cd", cd), dress.Int("eo", eo), dress.Int("eh", eh));
        NewSkinMgr.Instance.SetRoomSkin();
    }

    /// <summary>The diamonds that the player can spend, with the balance of his charge account.</summary>
    public long GetTotalDiamonds() => wallet.Diamonds + wallet.Credits;

    [CalledByPatches]
    public bool IsGameType(PlayType area) => areaId is not (0 or NoArea) ? (int)area == areaId : area == PlayType.AreaGd;

    /// <summary>The coin games of the player panel, in the hall's order.</summary>
    public Dictionary<int, string> GetGoldTypes()
    {
        const int first = 4; // of the hall's order, only the Sichuan games follow after these
        var all = (PlayerInfoMgr.Instance.loginData.sortConfig?.FirstOrDefault()?.hall_position ?? "").Split(
            ',',
            StringSplitOptions.RemoveEmptyEntries
        );
        string[] sichuan = [Id(GameType.TypeXueLiuChengHe), Id(GameType.TypeXueZhanDaoDi)];
        List<string> kept = [.. all.Take(first), .. all.Skip(first).Where(sichuan.Contains)];
        Add(GameType.TypeZhuoPaiTuiDaoHu);
        Add(GameType.TypeXueZhanDaoDi);
        Add(GameType.TYPE_CRAZYMJ);
        Add(GameType.TYPE_CRAZYMJ_BUXIPAI);
        if (GameUtils.IsHongZhongXiuliuTest())
        {
            if (GameUtils.IsAvailableGameType(GameType.TYPE_HONGZHONGXUELIU))
                Add(GameType.TYPE_HONGZHONGXUELIU);
            // The rooms are known when the lobby has loaded them; they are not worth waiting for here.
            if (GameUtils.IsAvailableGameType(GameType.TYPE_HONGZHONGXUELIU_BXP))
                ConfigCenter.Instance.GetHomeConfigByMainCategory(
                    ConfigConst.HomeConfig,
                    (int)GameType.TYPE_HONGZHONGXUELIU_BXP,
                    rooms =>
                    {
                        if (rooms.homeList is { Count: > 0 })
                            Add(GameType.TYPE_HONGZHONGXUELIU_BXP);
                    }
                );
        }
        return kept.Select((type, index) => (type, index)).ToDictionary(pair => pair.index, pair => pair.type);

        void Add(GameType type)
        {
            if (!kept.Contains(Id(type)))
                kept.Add(Id(type));
        }

        static string Id(GameType type) => type.ToString("D");
    }
}
