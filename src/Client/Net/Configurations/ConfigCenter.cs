using System.Diagnostics;

namespace Lumora.Client.Net;

/// <summary>
/// The named configurations of the game: fetched on first use, cached, and passed to the waiting callbacks.
/// The server may replace one at any time. Some have a built-in file too.
/// </summary>
public sealed partial class ConfigCenter : Singleton<ConfigCenter>
{
    /// <summary>Handling an answer for longer than this many milliseconds is reported.</summary>
    const int SlowHandling = 100;

    /// <summary>Delay in milliseconds before all that failed meanwhile is requested again, and the limit of retries in a row.</summary>
    const int RetryDelay = 3000,
        MaxRetries = 5;

    /// <summary>The built-in file of each configuration that has one.</summary>
    static readonly Dictionary<string, string> files = new()
    {
        [ConfigConst.HomeConfig] = "homeConfig",
        [ConfigConst.FriendRoomConfig] = "friendRoomConfig",
        [ConfigConst.ChatEmotionConfig] = "chatEmotionConfig",
        [ConfigConst.ChatTextConfig] = "chatTextConfig",
        [ConfigConst.InteractEmotionNewConfig] = "interactEmotionNewConfig",
        [ConfigConst.FriendClubConfig] = "FriendClub",
        [ConfigConst.ShopConfig] = "shopConfig",
        [ConfigConst.AppShopConfig] = "appShopConfig",
        [ConfigConst.FreeGoldConfig] = "freeGoldConfig",
    };

    readonly Dictionary<string, JsonNode> ConfigNode = [];
    readonly Dictionary<string, string> ConfigStr = [];
    readonly Dictionary<string, Dictionary<int, JsonNode>> ConfigTreeNode = [];
    readonly List<Waiting> CallQuene = [];
    int retries;

    /// <summary>The configurations that are fetched after every gate login.</summary>
    public readonly IReadOnlyList<string> serverConfig =
    [
        ConfigConst.HomeConfig,
        ConfigConst.ShopConfig,
        ConfigConst.AppShopConfig,
        ConfigConst.AppFunction,
        ConfigConst.AppActivity,
        ConfigConst.ActivityCenter,
        ConfigConst.FriendRoomConfig,
        ConfigConst.FanConfig,
        ConfigConst.TipsConfig,
        ConfigConst.gold_rule_config,
        ConfigConst.CrazyFanConfig,
        ConfigConst.FreeGoldConfig,
        ConfigConst.ItemConfig,
        ConfigConst.ClothConfig,
        ConfigConst.GameString,
        ConfigConst.CarnivalAwardConfig,
        ConfigConst.GameRuleConfig,
        ConfigConst.CardHelper,
        ConfigConst.NobleLevelConfig,
        ConfigConst.NoblePrivilegeConfig,
        ConfigConst.AppRechargeItems,
        ConfigConst.PrayEmotionConfig,
        ConfigConst.CommonActivityConfig,
        ConfigConst.ShopAntiCheatConfig,
    ];

    public void Init()
    {
        App.MessageCenter.AddListener(HttpMsg.HTTP_CONFIG, OnConfig);
        App.MessageCenter.AddListener(SocketMsg.SocketConfigChange, OnSocketConfig);
        App.MessageCenter.AddListener(HttpMsg.HttpError, OnHttpError);
    }

    // ---- cache ----

    public bool HasConfig(string name) => ConfigNode.ContainsKey(name);

    [CalledByPatches]
    public bool HasConfigStr(string name) => ConfigStr.ContainsKey(name);

    public bool IsServerConfig(string name) => serverConfig.Contains(name);

    /// <summary>The configuration as a tree; its rows lie under "data".</summary>
    public JsonNode? GetConfig(string name) => ConfigNode.GetValueOrDefault(name);

    /// <summary>The same as a text, or an empty one.</summary>
    public string GetConfigStr(string name)
    {
        if (ConfigStr.TryGetValue(name, out var text))
            return text;
        return ConfigNode.TryGetValue(name, out var node) ? ConfigStr[name] = node.ToPlainText() : "";
    }

    /// <summary>The row with that id.</summary>
    public JsonNode? GetConfigByNameId(string name, int id)
    {
        ParseConfigNode(name);
        return ConfigTreeNode.GetValueOrDefault(name)?.GetValueOrDefault(id);
    }

    void ParseConfigNode(string name)
    {
        if (ConfigTreeNode.ContainsKey(name) || GetConfig(name).Items("data") is not { Count: > 0 } rows)
            return;
        var byId = new Dictionary<int, JsonNode>();
        foreach (var row in rows)
            if (row.Get("id").Is(JsonValueKind.Number))
                byId[row.Int("id")] = row;
        ConfigTreeNode[name] = byId;
    }

    public static string GetFileName(string name) => files.GetValueOrDefault(name, "");

    // ---- requests ----

    /// <summary>Calls back with a configuration's text, at once if it is cached. The priority has no effect.</summary>
    public void GetConfigByName(string name, Action<string> resDelegate, HttpPriority priority = HttpPriority.Default)
    {
        if (HasConfig(name))
            resDelegate(GetConfigStr(name));
        else if (IsServerConfig(name))
        {
            Log.Debug($"获取配置 配置名：{name}");
            CallQuene.Add(new([name], texts => resDelegate(texts[name])));
            RequestConfig(name);
        }
        else if (ReadFile(name) is { } text && Json.Parse(text) is { } node)
        {
            ConfigNode[name] = node;
            resDelegate(text);
        }
    }

    /// <summary>
    /// Calls back with the texts by name once all have arrived; with <paramref name="isLocal"/>, at once from the built-in files. The
    /// priority has no effect.
    /// </summary>
    public void GetConfigByNameList(
        IReadOnlyList<string> nameList,
        Action<IReadOnlyDictionary<string, string>> resDelegate,
        bool isLocal,
        HttpPriority priority = HttpPriority.Default
    )
    {
        if (isLocal)
        {
            resDelegate(
                nameList
                    .Select(name => (name, text: ReadFile(name)))
                    .Where(file => file.text != null)
                    .ToDictionary(file => file.name, file => file.text!)
            );
            return;
        }
        var names = string.Join(',', nameList);
        Log.Debug($"获取配置 配置名：{names}");
        if (nameList.All(HasConfig))
        {
            resDelegate(TextsOf(nameList));
            Log.Debug($"返回配置 配置名：{names}");
            return;
        }
        CallQuene.Add(new([.. nameList], resDelegate));
        RequestConfig(nameList);
    }

    public static void RequestConfig(string name) => RequestConfig([name]);

    /// <summary>Asks the server, over the socket or over HTTP as the launch configuration says.</summary>
    public static void RequestConfig(IReadOnlyList<string> names)
    {
        if (GameUtils.useSocketConfig)
            MahjongSocketCmd.RequestConfigList(names);
        else
            MahjongHttpCmd.Config(string.Join(',', names), HttpPriority.Default);
    }

    /// <summary>The built-in text of a configuration, or null when it has none.</summary>
    static string? ReadFile(string name)
    {
        if (GetFileName(name) is not { Length: > 0 } file)
            return null;
        if (Resources.Load<string>("File/" + file) is { } text)
            return text;
        // The room and shop tables ship once, with the local server, so that no second copy can go stale.
        var table = Path.Combine(Stage.Current.Host.AssetsFolder, "server", name + ".json");
        return File.Exists(table) ? $$"""{"data":{{File.ReadAllText(table)}}}""" : null;
    }

    Dictionary<string, string> TextsOf(IEnumerable<string> names) =>
        names.Distinct().Where(HasConfig).ToDictionary(name => name, GetConfigStr);

    // ---- answers ----

    void OnConfig(object? body) =>
        Timed(() =>
        {
            var answer = Json.Parse(body);
            if (!answer.Get("code").Is(JsonValueKind.Number) || answer.Int("code") != 0)
            {
                Log.Debug("获取配置失败");
                App.MessageCenter.Dispatch(HttpMsg.HttpError, HttpMsg.HTTP_CONFIG);
                return;
            }
            retries = 0;
            if (answer.Get("data") is JsonObject all)
                foreach (var (name, config) in all.ToArray())
                {
                    // What the server pushed since is newer than this answer.
                    if (config == null || HasConfig(name))
                        continue;
                    // Detached, or it would keep the whole answer in memory.
                    all.Remove(name);
                    ConfigNode[name] = config;
                }
            HandleCallQueue();
        });

    /// <summary>Retries failed requests: without its configurations half the lobby stays empty.</summary>
    void OnHttpError(object? body)
    {
        if (body is not HttpMsg.HTTP_CONFIG || CallQuene.Count == 0)
            return;
        GameUtils.ToastTips("当前网络不佳，请稍后再试");
        // Requests that fail together share one retry.
        TimerManager.Instance.clearTimer(AskAgain);
        if (retries < MaxRetries)
            TimerManager.Instance.doOnce(RetryDelay, AskAgain);
        else
            retries = 0; // the next click starts anew
    }

    void AskAgain()
    {
        retries++;
        string[] missing = [.. CallQuene.SelectMany(waiting => waiting.Names).Distinct().Where(name => !HasConfig(name))];
        if (missing.Length > 0)
            RequestConfig(missing);
    }

    void OnSocketConfig(object? body)
    {
        if (body is PbMessage { PushStageConfigChange: { } push })
            Timed(() =>
            {
                var any = false;
                foreach (var item in push.ConfigList)
                    any |= Replace(item);
                if (any)
                    HandleCallQueue();
            });
    }

    /// <summary>False for an empty or unreadable item; the other items are still applied.</summary>
    bool Replace(Bean_Stage_ConfigItem item)
    {
        if (item.Data.Length == 0)
            return false;
        if (!IsKnown(item.Name) || Json.Parse(item.Data) is not { } data || Json.Parse(MessageJson.Format(item)) is not JsonObject node)
        {
            Log.Warn($"A configuration of {item.Data.Length} letters came that the game cannot use.");
            return false;
        }
        node["data"] = data;
        ConfigNode[item.Name] = node;
        ConfigStr.Remove(item.Name);
        ConfigTreeNode.Remove(item.Name);
        return true;
    }

    bool IsKnown(string name) => IsServerConfig(name) || files.ContainsKey(name);

    /// <summary>Runs the callbacks whose configurations have arrived, including those queued during the walk.</summary>
    void HandleCallQueue()
    {
        for (var i = 0; i < CallQuene.Count; i++)
        {
            var (names, call) = CallQuene[i];
            if (call == null || !names.All(HasConfig))
                continue;
            Log.Debug(
                names is [var only] ? $"返回配置 配置名：{only} 数据：{GetConfigStr(only)}" : $"返回配置 配置名： {string.Join(' ', names)}"
            );
            CallQuene[i] = new(names, null);
            try
            {
                call(TextsOf(names));
            }
            catch (Exception e)
            {
                Log.Error($"What waited for {string.Join(',', names)} failed: {e}");
            }
        }
        CallQuene.RemoveAll(waiting => waiting.Call == null);
    }

    static void Timed(Action work)
    {
        var watch = Stopwatch.StartNew();
        work();
        if (watch.ElapsedMilliseconds > SlowHandling)
            Statistic.FuncRunTime("OnConfig", watch.ElapsedMilliseconds, "");
    }

    /// <summary>A queued callback; <c>Call</c> is null once it has run.</summary>
    sealed record Waiting(string[] Names, Action<IReadOnlyDictionary<string, string>>? Call);
}
