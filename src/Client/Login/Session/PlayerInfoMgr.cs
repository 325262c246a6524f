namespace Lumora.Client.Login;

/// <summary>
/// The player's session: what the login answered, the server's clock, and the room being played. It begins empty, and again at each
/// logout. This file holds the records, and what they allow the player.
/// </summary>
public sealed partial class PlayerInfoMgr : Singleton<PlayerInfoMgr>
{
    /// <summary>Configurations as last fetched: the shop's products, those for real money, the forms of friend rooms, and the rule pages.</summary>
    public JsonNode? shopCfg,
        appShopCfg,
        ruleConfig,
        gameRuleConfig;

    /// <summary>What <see cref="ruleConfig"/> was read from.</summary>
    internal (string Rules, string Fans) ruleConfigTexts;
    public LoginData loginData = new();
    public ServerBoardInfo? serverBoard;

    /// <summary>The player's record in each game, in coin rooms and in friend rooms.</summary>
    public ScoreInfoResultData? ScoreData,
        FriendScoreData;

    /// <summary>Nothing was refused, or the player has read why.</summary>
    public const int NoRefusal = -1;

    /// <summary>Why the server refused the last request; the hall acts on some when it opens.</summary>
    public int errorCode = NoRefusal;

    /// <summary>Rounds of the Chaoshan type played so far.</summary>
    public long hasPlayChaoShanNum;

    /// <summary>The table is being built again after a reconnection.</summary>
    public bool isReloadStatus;

    /// <summary>The match is over, and the player still looks at its result.</summary>
    public bool isInResult;

    /// <summary>The player is sharing that result, so it stays open. Only downloaded code sets this.</summary>
    public bool isSharing;

    /// <summary>The ready button of a friend room was shown. Only downloaded code reads this.</summary>
    public bool hasEmitReadyGo;

    bool isFromDebugLogin,
        isSameDebugLoginID;

    /// <summary>The player has asked for the next round, which has not begun yet.</summary>
    public bool IsChangeDeskClickAndNoMatchStartYet { get; set; }

    // ---- data from server answers ----

    public void UpdateAllData(JsonNode? node)
    {
        UpdateData(node, UserInfoType.UserBag, "");
        UpdateData(node, UserInfoType.UserInfo, "");
        UpdateData(node, UserInfoType.ChargeInfo, "");
    }

    /// <summary>Takes over one record of an answer, if it has it.</summary>
    /// <param name="node">The answer.</param>
    /// <param name="type">The record.</param>
    /// <param name="key">Its name there; empty for the usual one.</param>
    public void UpdateData(JsonNode? node, UserInfoType type, string key)
    {
        if (key.Length == 0)
            key = type switch
            {
                UserInfoType.UserInfo => "userInfo",
                UserInfoType.ChargeInfo => "chargeInfo",
                _ => "userBag",
            };
        if (!node.Has(key))
            return;
        switch (type)
        {
            case UserInfoType.UserInfo:
                loginData.userInfo.SetUserInfoFromServerData(node.Get(key));
                break;
            case UserInfoType.ChargeInfo:
                loginData.chargeInfo.SetUserInfoFromServerData(node.Get(key));
                break;
            case UserInfoType.UserBag:
                loginData.userBag.SetUserInfoFromServerData(node.Get(key));
                break;
        }
    }

    // ---- logins from the developer's panel ----

    public void SetIsFromDebugLoginValue(bool value) => isFromDebugLogin = value;

    public void SetIsFromSameDebugLoginID(bool value) => isSameDebugLoginID = value;

    public bool IsFromDebugLogin() => isFromDebugLogin;

    public bool IsSameDebugID() => isSameDebugLoginID;

    // ---- player permissions and history ----

    /// <summary>Whether the player has played this type before.</summary>
    /// <param name="type">The game.</param>
    /// <param name="deskType">A <see cref="HomeType"/>: only coin matches and friend rooms are recorded.</param>
    public bool IsPlayHasPlayedCertainTypeBefore(GameType type, int deskType)
    {
        var played = (HomeType)deskType switch
        {
            HomeType.GoldGame => ScoreData,
            HomeType.FriendGame => FriendScoreData,
            _ => null,
        };
        return played?.scoreInfo?.Any(score => score.category == (int)type) == true;
    }

    /// <summary>Gift cards and phone credit are on offer. The server says so by naming more than two kinds of exchange.</summary>
    public bool GetCanExchange() => (loginData.sw.exchange ?? "").Split(',').Length > 2;
}
