namespace Lumora.Client.Economy;

/// <summary>A player's public name and picture.</summary>
public sealed record CarnivalUserInfo(long uid, string nickname, string avtarUrl)
{
    /// <summary>The players in the answer to a look-up; none when it was refused.</summary>
    public static IEnumerable<CarnivalUserInfo> ReadAll(JsonNode? answer)
    {
        if (answer.Int("code", -1) != 0)
            yield break;
        // Each player is a text that holds JSON of its own.
        foreach (var (_, text) in answer.Get("data").Object("res") ?? [])
        {
            if (Json.ParseEscaped(text?.ToString() ?? "") is not JsonObject user)
                continue;
            var uid = user.Long("uid");
            var nickname = App.StringUtils.UnescapeStr(user.Text("nickname"));
            yield return new(uid, DisplayName(uid, nickname), App.StringUtils.UnescapeStr(user.Text("avtarUrl")));
        }
    }

    /// <summary>The cleaned nickname, or a guest name when nothing is left of it.</summary>
    public static string DisplayName(long uid, string nickname) =>
        CarnivalMgr.NameReplace(nickname) is { Length: > 0 } name ? name : CarnivalMgr.NameReplace($"游客{uid}");
}
