using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;

namespace Lumora.Client.Login;

/// <summary>An invitation to a friend room, as friends send it to each other. Anybody can write one, so its texts are only shown.</summary>
/// <param name="Room">The room's number.</param>
/// <param name="Host">Who invites; empty when the message does not say.</param>
/// <param name="Match">The game.</param>
/// <param name="Servers">Where the game with the room may answer, the likeliest first; empty when the message names no server.</param>
public sealed partial record Invitation(int Room, string Host, string Match, IReadOnlyList<Uri> Servers)
{
    public const string RoomMark = "房号：";

    /// <summary>Stands between the name of who invites and the game.</summary>
    public const string Invites = "邀请你打";

    const string Mark = "复制整条消息，再打开游戏，就能加入房间";

    /// <summary>What older games write in its place.</summary>
    const string OlderMark = "长按复制此消息，加入房间自动识别房间号；";

    const int Digits = 6,
        LongestPart = 24,
        MostServers = 8;

    /// <summary>A link names the game and its further addresses before all else, so that nobody's text can stand in their place.</summary>
    const string GameKey = "game=",
        MoreKey = "also=";

    // Cut, or they could cover the address to which the player agrees.
    public string Host
    {
        get;
        init => field = Short(value);
    } = Short(Host);
    public string Match
    {
        get;
        init => field = Short(value);
    } = Short(Match);

    /// <summary>What knows the game with the room from all others, wherever it answers; empty when the message does not say.</summary>
    public string Game { get; init; } = "";

    public Uri? Server => Servers.Count > 0 ? Servers[0] : null;

    /// <summary>The message to send, which <see cref="Read"/> understands.</summary>
    /// <param name="title">Names the room after <see cref="RoomMark"/>.</param>
    /// <param name="rules">The room's rules in a few words.</param>
    /// <param name="page">The address of a page that explains how to join.</param>
    public static string Write(string title, string rules, string page) => $"{title}，规则：{rules}。{Mark}。加入方法也可以看这里：{page}";

    /// <summary>Null for any other text.</summary>
    public static Invitation? Read(string text)
    {
        int number = text.IndexOf(RoomMark, StringComparison.Ordinal) + RoomMark.Length,
            mark = Math.Max(text.IndexOf(Mark, StringComparison.Ordinal), text.IndexOf(OlderMark, StringComparison.Ordinal));
        if (
            number < RoomMark.Length
            || mark < 0
            || text.Length < number + Digits
            || !int.TryParse(text.AsSpan(number, Digits), NumberStyles.None, CultureInfo.InvariantCulture, out var room)
        )
            return null;
        var title = text[..(number - RoomMark.Length)].Split('\n')[^1].Split(Invites);
        var link = Link().Match(text, mark);
        return new(room, title.Length > 1 ? title[0] : "", title[^1], ServersOf(link)) { Game = link.Groups["game"].Value };
    }

    /// <summary>The same text, in which the links to the game's pages lead to these servers.</summary>
    /// <param name="text">It holds links as the game writes them for one server.</param>
    /// <param name="servers">The likeliest first; they differ in their hosts only.</param>
    /// <param name="game">See <see cref="Game"/>.</param>
    public static string Readdress(string text, IReadOnlyList<Uri> servers, string game)
    {
        var more = string.Join(',', servers.Skip(1).Take(MostServers - 1).Select(server => server.Host));
        return Link()
            .Replace(
                text,
                link =>
                    $"{servers[0].GetLeftPart(UriPartial.Authority)}{link.Groups["page"]}"
                    + (game.Length > 0 ? $"{GameKey}{game}&" : "")
                    + (more.Length > 0 ? $"{MoreKey}{more}&" : "")
            );
    }

    static string Short(string part) => part.Trim() is { Length: > LongestPart } whole ? whole[..LongestPart] + "…" : part.Trim();

    static Uri[] ServersOf(Match link)
    {
        if (!Uri.TryCreate(link.Groups["server"].Value, UriKind.Absolute, out var server))
            return [];
        var more = link.Groups["more"].Value.Split(',').Where(IsAddress).Select(host => new UriBuilder(server) { Host = host }.Uri);
        return [.. more.Prepend(server).Select(place => new Uri(place, "/server1/")).Distinct().Take(MostServers)];
    }

    static bool IsAddress(string host) => IPAddress.TryParse(host, out var address) && $"{address}" == host;

    /// <summary>A page of a game's own server; its port is always named. Older games read the first address alone.</summary>
    [GeneratedRegex(
        @"(?<server>http://[A-Za-z0-9.-]{1,253}:[0-9]{1,5})(?<page>/share/share_[0-9]\.html\?)"
            + $"(?:{GameKey}(?<game>[A-Za-z0-9_-]{{1,64}})&)?(?:{MoreKey}(?<more>[0-9.,]{{1,200}})&)?"
    )]
    private static partial Regex Link();
}
