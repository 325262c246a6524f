using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>The parts of the login answer that the game keeps.</summary>
public sealed class LoginData
{
    public string session = "",
        socketSecret = "";
    public readonly Wallet wallet = new();
    public readonly UserInfo userInfo;
    public VoucherData voucherInfo = new();
    public HyInfo hyInfo = new();
    public Sw sw = new();

    /// <summary>The switches as raw JSON; the lobby reads further keys from it.</summary>
    public JsonNode? swJson;
    public Fc fc = new();
    public JsonNode? fcJson;

    /// <summary>Player ids that pass every roll-out check.</summary>
    public JsonArray? WhiteList;
    public ProfileInfo profileInfo = new();
    public readonly ChargeInfo chargeInfo;
    public int lastGameData,
        lastSubGameData;
    public bool isNew;

    /// <summary>The player's former account was deleted, as he had asked.</summary>
    public bool followsDeletion;

    /// <summary>The name of the player whose game this is; empty in the player's own.</summary>
    public string host = "";
    public long createTime;
    public BeanSortConfig[]? sortConfig;

    /// <summary>When each coin game was played last.</summary>
    public Dictionary<int, long> goldSort = [];
    public bool UseNewHall = true;

    /// <summary>Set while the account's deletion is pending.</summary>
    public string ds = "";

    /// <summary>The total that the player has paid.</summary>
    public long tr;
    public readonly UserBag userBag;
    public string IPAddress = "";
    public string gameSession = "";
    public CardInfo cardInfo = new();
    public int activeDayCount,
        regDays;

    public LoginData()
    {
        userInfo = new(wallet);
        chargeInfo = new(wallet);
        userBag = new(wallet);
        wallet.Changed += GameUtils.UpdateCoin;
    }

    public long bean => wallet.Beans;

    /// <summary>The coin game that the player played last, with its variant.</summary>
    public int lastGame => lastSubGameData != 0 ? lastSubGameData : lastGameData;

    public void SetLastGame(int type, int subType) => (lastGameData, lastSubGameData) = (type, subType);

    /// <param name="data">The answer's record.</param>
    /// <param name="json">The whole answer as a tree.</param>
    public void setData(BeanResHttpLogin data, JsonNode json)
    {
        var tree = json.Get("data");
        isNew = data.isNew;
        followsDeletion = data.followsDeletion;
        session = data.session ?? "";
        socketSecret = data.socketSecret ?? "";
        userInfo.SetUserInfoFromServerData(tree.Get("userInfo"));
        gameSession = data.gameSession ?? "";
        tr = data.tr;
        ds = data.ds ?? "";
        host = data.host ?? "";
        Fields.Copy(data.userBag ?? new(), userBag);
        wallet.Set(RewardType.Ticket, data.userBag?.ticket ?? 0);
        wallet.Set(RewardType.Bean, data.bean);
        activeDayCount = data.activeDayCount;
        regDays = data.regDays;
        createTime = data.createTime;
        if (data.voucherInfo != null)
            voucherInfo.balance = data.voucherInfo.balance;
        if (data.sw is { } switches)
        {
            sw.Take(switches);
            UseNewHall = (data.userInfo?.uid ?? 0) % 10 < sw.newLobby;
        }
        swJson = tree.Get("sw");
        TakeFunctions(data.fc);
        fcJson = tree.Get("fc");
        // The list counts only when it is sent as a string that holds a JSON array.
        if (fcJson.Get("whiteList") is { } listed)
            WhiteList = listed.Is(JsonValueKind.String) ? Json.Parse(listed.ToString()) as JsonArray : null;
        TakeGames(data);
        if (data.hyInfo != null)
            Fields.Copy(data.hyInfo, hyInfo);
        if (data.chargeInfo != null)
        {
            Fields.Copy(data.chargeInfo, chargeInfo);
            wallet.SetCredits(data.chargeInfo.creditsBalance);
        }
        profileInfo.SetUserInfoFromServerData(tree.Get("profileInfo"));
    }

    void TakeFunctions(BeanFc? answer)
    {
        if (answer == null)
            return;
        fc.Take(answer);
        SetFcGameTypes(answer.newGameTypes ?? "");
        SetFcHallCards(answer.newHallCards2 ?? "");
        HallModel.Current?.UpdateHallLeftBtnIDDict(answer.hallLeftBtnSort);
    }

    void TakeGames(BeanResHttpLogin data)
    {
        SetLastGame(0, 0);
        var coinGames = GameUtils.GetAvailableGoldGameType();
        if (Plays(data.lastGame))
            lastGameData = data.lastGame;
        if (Plays(data.lastSubGame))
            lastSubGameData = data.lastSubGame;
        sortConfig = data.sortConfig;
        goldSort = [];
        foreach (var score in data.scoreInfo ?? [])
            if (
                coinGames.Contains(score.category)
                && long.TryParse(score.updateTime, NumberStyles.Integer, CultureInfo.InvariantCulture, out var time)
            )
                goldSort.TryAdd(score.category, time);

        bool Plays(int type) => coinGames.Contains(type) && GameUtils.IsAvailableGameType((GameType)type);
    }

    /// <summary>"[[35,3]]" opens type 35 to ids that end in 0, 1 or 2. An invalid list disables nothing.</summary>
    public void SetFcGameTypes(string text)
    {
        if (text.Length == 0)
            return;
        fc.gameTypes = ReadGameTypes(text);
        if (fc.gameTypes == null)
            Log.Warn("Exception caught: newGameTypes is no list of [game type, share] with each type once");
    }

    /// <summary>
    /// Sets the lobby's cards from the preferred list, or from the fallback list if one of its games is disabled for the player.
    /// </summary>
    public void SetFcHallCards(string text)
    {
        if (text.Length == 0)
            return;
        var choices = Json.Parse(text) as JsonArray;
        if (choices is [])
            return;
        fc.hallCards = choices is [JsonArray preferred, JsonArray fallback, ..]
            ? ReadTypes(CheckHasUnavailaleType(preferred) ? fallback : preferred)
            : null;
        if (fc.hallCards == null)
            Log.Warn("Exception caught: newHallCards2 is no pair of lists of game types");
    }

    /// <summary>Whether one of the games is disabled for the player. 过胡100张 has a card in the first place only.</summary>
    public bool CheckHasUnavailaleType(JsonArray types)
    {
        for (var place = 0; place < types.Count; place++)
        {
            var type = (GameType)types[place].AsInt();
            if (!GameUtils.IsAvailableGameType(type) || type == GameType.TYPE_GUOHU100 && place > 0)
                return true;
        }
        return false;
    }

    [CalledByPatches]
    public long GetLoginDataSessionExpireTimeFromGameSession() =>
        gameSession.Split('|') is { Length: >= 4 } parts && long.TryParse(parts[2], out var time) ? time : 0;

    Dictionary<GameType, bool>? ReadGameTypes(string text)
    {
        if (Json.Parse(text) is not JsonArray entries)
            return null;
        var open = new Dictionary<GameType, bool>();
        foreach (var entry in entries)
            if (entry is JsonArray and [var type, var share, ..])
                if (!IsNumber(type) || !IsNumber(share) || !open.TryAdd((GameType)type.AsInt(), userInfo.uid % 10 < share.AsInt()))
                    return null;
        return open;
    }

    /// <summary>Null when the list holds anything but numbers.</summary>
    static List<int>? ReadTypes(JsonArray types) => types.All(IsNumber) ? [.. types.Select(type => type.AsInt())] : null;

    static bool IsNumber(JsonNode? node) => node.Is(JsonValueKind.Number);
}
