namespace Lumora.Client.Login;

public enum UserInfoType
{
    UserInfo,
    ChargeInfo,
    UserBag,
}

/// <summary>
/// The player's session: what the login answered, the server's clock, and the room being played. It begins empty, and again at each
/// logout. This file: records, clock and the stored game session.
/// </summary>
public sealed partial class PlayerInfoMgr : Singleton<PlayerInfoMgr>
{
    public JsonNode? shopCfg,
        appShopCfg,
        ruleConfig,
        gameRuleConfig;

    /// <summary>What <see cref="ruleConfig"/> was read from.</summary>
    internal (string Rules, string Fans) ruleConfigTexts;
    public LoginData loginData = new();
    public ServerBoardInfo? serverBoard;
    public ScoreInfoResultData? ScoreData,
        FriendScoreData;

    /// <summary>Why the server refused the last request; the hall acts on some when it opens.</summary>
    public int errorCode = -1;

    /// <summary>Rounds of the Chaoshan type played so far.</summary>
    public long hasPlayChaoShanNum;
    public bool isReloadStatus,
        isInResult,
        isSharing,
        hasEmitReadyGo;
    bool isFromDebugLogin,
        isSameDebugLoginID;
    string? lastExchange;
    bool lastExchangeEnd;
    long curTime,
        localTime;

    /// <summary>The player has asked for the next round, which has not begun yet.</summary>
    public bool IsChangeDeskClickAndNoMatchStartYet { get; set; }

    // ---- data from server answers ----

    public void UpdateAllData(JsonNode? node)
    {
        UpdateData(node, UserInfoType.UserBag, "");
        UpdateData(node, UserInfoType.UserInfo, "");
        UpdateData(node, UserInfoType.ChargeInfo, "");
    }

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

    // ---- the server's clock ----

    /// <summary>No message comes later than so many milliseconds; by then the connection is given up.</summary>
    const long LatestMessage = 60_000;

    /// <summary>
    /// Takes the time at which the server has sent a message. Of two messages the one that was faster tells the time better, so a late one
    /// does not set the clock back.
    /// </summary>
    /// <param name="isExact">The message has taken next to no time. This corrects a clock that runs too fast.</param>
    public void SetCurTime(long time, bool isExact = false)
    {
        if (isExact || curTime == 0 || GetServerTime() - time is <= 0 or > LatestMessage)
            (curTime, localTime) = (time, GameUtils.GetTimestamp());
    }

    /// <summary>The server's present time in Unix seconds.</summary>
    public static long ServerSeconds => Instance.GetServerTime() / 1000;

    /// <summary>In Unix milliseconds.</summary>
    /// <param name="addPastTime">False for the time that the server last named.</param>
    public long GetServerTime(bool addPastTime = true) =>
        curTime == 0 ? GameUtils.GetTimestamp()
        : addPastTime ? curTime + Math.Max(0, GameUtils.GetTimestamp() - localTime)
        : curTime;

    // ---- the stored game session: fields separated by "|", the id first and the expiry in seconds third ----

    public string GetLoginDataGameSessionFromLocalStorage() => App.LocalStorage.GetString(LocalStorageKey.SessionKey);

    public int GetLoginDataUserIdFromLocalStorage() => int.TryParse(SessionPart(0), out var uid) ? uid : 0;

    public long GetLoginDataSessionExpireTimeStampFromLocalStorage() => long.TryParse(SessionPart(2), out var time) ? time : 0;

    public List<int> GetLoginDataSessionGrayScaleFromLocalStorage() =>
        App.LocalStorage.HasKey(LocalStorageKey.SessionGrayScaleKey) ? [App.LocalStorage.GetInt(LocalStorageKey.SessionGrayScaleKey)] : [];

    string SessionPart(int index) => GetLoginDataGameSessionFromLocalStorage().Split('|') is { Length: >= 3 } parts ? parts[index] : "";

    // ---- logins from the developer's panel ----

    public void SetIsFromDebugLoginValue(bool value) => isFromDebugLogin = value;

    public void SetIsFromSameDebugLoginID(bool value) => isSameDebugLoginID = value;

    public bool IsFromDebugLogin() => isFromDebugLogin;

    public bool IsSameDebugID() => isSameDebugLoginID;

    // ---- player permissions and history ----

    /// <summary>Whether the player has played this type before; 1 checks coin matches, 2 friend rooms.</summary>
    public bool IsPlayHasPlayedCertainTypeBefore(GameType type, int deskType) =>
        (
            deskType switch
            {
                1 => ScoreData,
                2 => FriendScoreData,
                _ => null,
            }
        )?.scoreInfo?.Any(score => score.category == (int)type) == true;

    /// <summary>Gift cards and phone credit are on offer.</summary>
    public bool GetCanExchange()
    {
        var exchange = loginData.sw.exchange ?? "";
        if (exchange != lastExchange)
            (lastExchange, lastExchangeEnd) = (exchange, exchange.Split(',').Length > 2);
        return lastExchangeEnd;
    }
}
