using System.Globalization;
using System.Text.RegularExpressions;

namespace Lumora.Client.Login;

/// <summary>An invitation to a friend room, as friends send it to each other. Anybody can write one, so its texts are only shown.</summary>
/// <param name="Room">The room's number.</param>
/// <param name="Host">Who invites; empty when the message does not say.</param>
/// <param name="Match">The game.</param>
/// <param name="Server">The server of the room; null when the message names none.</param>
public sealed partial record Invitation(int Room, string Host, string Match, Uri? Server)
{
    public const string RoomMark = "房号：";

    /// <summary>Stands between the name of who invites and the game.</summary>
    public const string Invites = "邀请你打";

    const string Mark = "复制整条消息，再打开游戏，就能加入房间";

    /// <summary>What older games write in its place.</summary>
    const string OlderMark = "长按复制此消息，加入房间自动识别房间号；";

    const int Digits = 6,
        LongestPart = 24;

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
        return new(room, title.Length > 1 ? Short(title[0]) : "", Short(title[^1]), ServerOf(Link().Match(text, mark)));
    }

    static string Short(string part) => part.Trim() is { Length: > LongestPart } whole ? whole[..LongestPart] + "…" : part.Trim();

    static Uri? ServerOf(Match link) =>
        link.Success && Uri.TryCreate(link.Groups[1].Value, UriKind.Absolute, out var server) ? new(server, "/server1/") : null;

    /// <summary>The page of a game's own server; its port is always named.</summary>
    [GeneratedRegex("(http://[A-Za-z0-9.-]{1,253}:[0-9]{1,5})/share/share_")]
    private static partial Regex Link();
}
