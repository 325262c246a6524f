namespace Lumora.Client.Login;

/// <summary>A user record: the local player's from the login data, or another player's from a server answer.</summary>
public sealed partial class UserInfo(Wallet wallet)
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
    public string nickname = "";

    /// <summary>The portrait's address: the local player's, and anybody else's.</summary>
    public string avatarUrl = "",
        avtarUrl = "";

    /// <summary>The <see cref="gender"/> of a man, here and in the records of other players; any other is a woman's.</summary>
    public const int Male = 1;

    public int gender;

    public int areaId,
        avatarBoder;

    /// <summary>Diamonds.</summary>
    public long Zuanshis
    {
        get => wallet.Diamonds;
        init => wallet.Set(RewardType.Diamond, value);
    }

    /// <summary>What the player wears: frame, cloth, bubble, tile back, effects of a discard and of a win.</summary>
    public int av = ClothDefaultId.Frame,
        tc = ClothDefaultId.Desk,
        bu = ClothDefaultId.Bubble,
        cd = ClothDefaultId.CardBack,
        eo = ClothDefaultId.OutEffect,
        eh = ClothDefaultId.HuEffect;

    /// <summary>The suit whose every part is worn; 0 for none.</summary>
    public int su;

    /// <summary>The test group for the hints to new skins; -1 for a player who gets none.</summary>
    public int skinAbGroup;

    /// <summary>The server wants these back with a changed profile. Nothing else here uses them.</summary>
    public string openId = "",
        channel = "",
        lastLong = "";
    public int sex,
        userType;
    public long lastAddMiniTime,
        invitedBy;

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
        av = dress.Int("av", av);
        tc = dress.Int("tc", tc);
        bu = dress.Int("bu", bu);
        cd = dress.Int("cd", cd);
        eo = dress.Int("eo", eo);
        eh = dress.Int("eh", eh);
        NewSkinMgr.Instance.SetRoomSkin();
    }

    /// <summary>The diamonds that the player can spend, with the balance of his charge account.</summary>
    public long GetTotalDiamonds() => wallet.Diamonds + wallet.Credits;

    [CalledByPatches]
    public bool IsGameType(PlayType area) => areaId is not (0 or NoArea) ? (int)area == areaId : area == PlayType.AreaGd;
}
