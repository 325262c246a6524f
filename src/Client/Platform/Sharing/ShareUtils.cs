namespace Lumora.Client.Platform;

/// <summary>Not built yet.</summary>
public static class ShareUtils
{
    const string Scheme = "lumora://";

    public static void share(string type, Dictionary<string, object?> data, int scene) => NotThereYet.Tell("ShareUtils.share");

    public static void LaunchMiniGame(string query) => NotThereYet.Tell("ShareUtils.LaunchMiniGame");

    /// <summary>The values of a launch link; of a repeated one the last holds.</summary>
    public static Dictionary<string, object> GetShareQuery(string urlQuery)
    {
        var values = new Dictionary<string, object>();
        var query = urlQuery.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase) ? urlQuery[Scheme.Length..] : urlQuery;
        foreach (var piece in query.Split('&'))
            if (piece.IndexOf('=') is > 0 and var cut)
                values[piece[..cut]] = piece[(cut + 1)..];
        return values;
    }
}
