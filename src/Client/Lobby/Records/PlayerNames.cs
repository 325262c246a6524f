namespace Lumora.Client.Lobby;

/// <summary>Fetches the names and pictures of players of whom only the ids are known, in portions that a server answers whole.</summary>
sealed class PlayerNames
{
    const int Portion = 100;

    /// <summary>Seconds until a request counts as failed.</summary>
    const float TimeOut = 10;

    readonly Dictionary<long, (string Nickname, string AvatarUrl)> players = [];
    readonly Queue<long[]> open;
    readonly Action<PlayerNames> onEnd;
    WebRequest? running;

    /// <param name="onEnd">Called when all have come, or when a request has failed; not after <see cref="Stop"/>.</param>
    public PlayerNames(IEnumerable<long> uids, Action<PlayerNames> onEnd)
    {
        (open, this.onEnd) = (new(uids.Distinct().Chunk(Portion)), onEnd);
        AskNext();
    }

    /// <summary>True when every request was answered.</summary>
    public bool AreComplete => open.Count == 0;

    /// <summary>Empty texts for a player who is not known.</summary>
    public (string Nickname, string AvatarUrl) Of(long uid) => players.GetValueOrDefault(uid, ("", ""));

    public void Stop()
    {
        var request = running;
        running = null;
        request?.Abort();
    }

    void AskNext()
    {
        if (!open.TryPeek(out var uids))
        {
            onEnd(this);
            return;
        }
        // The address holds the session: never log it.
        var session = PlayerInfoMgr.Instance.loginData.session;
        var url = $"{App.Http.serverUrl}vmr/quick-users-info/get?uid={GameContext.Uid}&session={session}&uids=[{string.Join(',', uids)}]";
        running = WebRequest.Post(url, "", "application/x-www-form-urlencoded").WithTimeOut(TimeOut).Send();
        running.Then(OnAnswer);
    }

    void OnAnswer(WebRequest request)
    {
        if (request != running)
            return;
        var answer = request.Fault == WebFault.None ? Json.Parse(request.Text) : null;
        if (!GameUtils.CheckHttpResData(answer))
        {
            onEnd(this);
            return;
        }
        foreach (var uid in open.Dequeue())
            players[uid] = Read(answer.Get("data").Get("res").Text($"{uid}"));
        AskNext();
    }

    /// <summary>Each player comes as JSON text, which some servers escape a second time.</summary>
    static (string Nickname, string AvatarUrl) Read(string text)
    {
        if (text.Length == 0)
            return ("", "");
        var escaped = text.StartsWith("{\\\"", StringComparison.Ordinal);
        var player = Json.Parse(escaped ? App.StringUtils.ReplaceJsonStr(text) : text);
        var name = player.Text("nickname").Replace(@"\\", @"\");
        return (name.Contains(@"\u") ? App.StringUtils.UnescapeStr(name) : name, player.Text("avtarUrl").Replace(@"\", ""));
    }
}
