namespace Lumora.Client.Platform;

/// <summary>Turns a share into a link for the messaging platform, and reads the links that bring a player back.</summary>
public static partial class ShareUtils
{
    const string Scheme = "lumora://";

    /// <summary>Scheme and host of the share pages: the setting, until the server has named one.</summary>
    public static string Domain => State.Domain ?? Settings.ShareDomain;

    public static string Path => Settings.SharePath;

    /// <summary>Empty until the server has answered once.</summary>
    public static string BaseShareUrl => State.BaseShareUrl;

    /// <summary>Invites somebody to the game.</summary>
    public static void ShareGame() => share(ShareKind.Lobby, new() { ["avatar"] = PlayerInfoMgr.Instance.loginData.userInfo.avatarUrl }, 0);

    /// <summary>Asks the server where the share pages are and shares when it answers. Of several waiting shares the last one is sent.</summary>
    public static void share(string type, Dictionary<string, object?> data, int scene)
    {
        (State.Type, State.Data, State.Scene) = (type, data, scene);
        App.MessageCenter.AddOnce(HttpMsg.GetShareBaseUrl, OnGetShareBaseUrl);
        MahjongHttpCmd.GetShareBaseUrl();
    }

    public static void OnGetShareBaseUrl(object? answer)
    {
        var json = Json.Parse(answer);
        if (json.Int("code", -1) == 0 && json.Get("data").Has("domain"))
            State.Domain = json.Get("data").Text("domain");
        State.BaseShareUrl = Domain + Path;
        shareWx(State.Type, State.Data, State.Scene);
    }

    /// <summary>Sends a share as a room text, as a room card or as a link to its page.</summary>
    public static void shareWx(string type, Dictionary<string, object?> data, int scene)
    {
        if (ShareForm.Of(type, data, scene) is not { } form)
            return;
        var url = BaseShareUrl + form.Page + SerializeSimpleForm(form);
        form["scene"] = scene;
        form["url"] = url;
        var isRoom = type is ShareKind.Room or ShareKind.ClubRoom;
        if (isRoom && form.GetValueOrDefault("IsCopy") is true)
            CopyRoom(form, type);
        else if (isRoom && !form.ContainsKey("IsCopy"))
            ShareCard(form);
        else
            WeChatController.Instance.ShareWebpageToWX(scene, url, form.Text("title"), form.Text("des"));
    }

    /// <summary>The query of a share page. The pages read it unescaped.</summary>
    public static string SerializeSimpleForm(IEnumerable<KeyValuePair<string, object?>> form) =>
        string.Join('&', form.Select(field => $"{field.Key}={field.Value}"));

    public static bool HasMiniProgram => Stage.Current.Single<ClientSettings>().MiniGamePage.Length > 0;

    public static void LaunchMiniGame(string query)
    {
        var (id, version) = MiniProgram;
        Log.Debug($"LaunchMiniGame {query}");
        WeChatController.Instance.LaunchMiniGame(id, query, version);
    }

    /// <summary>The values of a launch link. A piece without "=" is skipped; of a repeated key the last value holds.</summary>
    public static Dictionary<string, object> GetShareQuery(string? urlQuery)
    {
        var values = new Dictionary<string, object>();
        foreach (var piece in (urlQuery ?? "").Replace(Scheme, "", StringComparison.Ordinal).Split('&'))
            if (piece.Split('=') is [{ Length: > 0 } key, var value, ..])
                values[key] = value;
        return values;
    }

    /// <summary>Percent-encodes a text of any length.</summary>
    [CalledByPatches]
    public static string EscapeLongDataString(string text) => Uri.EscapeDataString(text);

    /// <summary>The mini program, and which version of it opens: 0 the released one, 2 the one on trial.</summary>
    static (string Id, int Version) MiniProgram =>
        GlobalConst.Env switch
        {
            EnvName.Prod => (Settings.MiniProgramId, 0),
            EnvName.GameOuter => (Settings.TestMiniProgramId, 2),
            _ => ("", 0),
        };

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
    static Pending State => Stage.Current.Single<Pending>();

    sealed class Pending
    {
        public string? Domain;
        public string BaseShareUrl = "";
        public string Type = "";
        public Dictionary<string, object?> Data = [];
        public int Scene;

        /// <summary>The room text that waits for its key from the server.</summary>
        public ShareForm? ShareCopyParam;
    }
}
