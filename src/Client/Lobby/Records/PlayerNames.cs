namespace Lumora.Client.Lobby;

/// <summary>Fetches the names and pictures of players of whom only the ids are known.</summary>
static class PlayerNames
{
    /// <summary>The address holds the session: never log it.</summary>
    public static WebRequest Ask(IEnumerable<long> uids)
    {
        var session = PlayerInfoMgr.Instance.loginData.session;
        var url = $"{App.Http.serverUrl}vmr/quick-users-info/get?uid={GameContext.Uid}&session={session}&uids=[{string.Join(',', uids)}]";
        return WebRequest.Post(url, "", "application/x-www-form-urlencoded").WithTimeOut(10).Send();
    }

    /// <summary>The answer's players by id; none when it is a refusal.</summary>
    public static JsonNode? Read(string answer) =>
        Json.Parse(answer) is var node && GameUtils.CheckHttpResData(node) ? node.Get("data").Get("res") : null;

    /// <summary>Each player comes as JSON text, which some servers escape a second time.</summary>
    public static (string Nickname, string AvatarUrl) Of(JsonNode players, long uid)
    {
        var text = players.Text(uid.ToString());
        if (text.Length == 0)
            return ("", "");
        var escaped = text.StartsWith("{\\\"", StringComparison.Ordinal);
        var player = Json.Parse(escaped ? App.StringUtils.ReplaceJsonStr(text) : text);
        var name = player.Text("nickname").Replace(@"\\", @"\");
        return (name.Contains(@"\u") ? App.StringUtils.UnescapeStr(name) : name, player.Text("avtarUrl").Replace(@"\", ""));
    }
}
