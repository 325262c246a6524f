/*
 * Turns a friend match into finished display texts, all computed in the constructor.
 * MyFriendRoomRecord.Caption keeps the result, so names or points changed after its first use no
 * longer reach the row.
 */
namespace Lumora.Client.Lobby;

/// <summary>The texts that a friend match's row shows.</summary>
public sealed class MatchCaption
{
    public MatchCaption(MyFriendRoomRecord match)
    {
        var record = match.record;
        Game = GameUtils.GetCategroyDes((GameType)record.GameType);
        Room = $"房号:{record.HomeId}";
        Rounds = RoundsOf(record, match.roundNum);
        Started = "开始:" + App.DateUtils.GetFormatBySecond(match.Began, DateStyle.MonthDayAndMinute);
        Ended = "结束:" + App.DateUtils.GetFormatBySecond(match.Totals.Time, DateStyle.MonthDayAndMinute);
        Players =
        [
            .. match
                .Totals.UserPoints.OrderByDescending(player => player.Point)
                .Take(4)
                .Select(player => new Player(
                    new(player.AvatarUrl, player.Uid),
                    player.Nickname,
                    player.Point,
                    Signed(player.Point),
                    player.Uid == record.OwnerUid
                )),
        ];
        // Searches the four players kept above, so Players must be filled first. An owner who is
        // not among them leaves the text empty.
        Owner = Array.Find(Players, player => player.IsOwner) is { } owner ? "房主:" + owner.Name : "";
    }

    public string Game { get; }
    public string Room { get; }
    public string Rounds { get; }
    public string Started { get; }
    public string Ended { get; }
    public string Owner { get; }

    /// <summary>Highest score first.</summary>
    public Player[] Players { get; }

    /// <summary>
    /// Uids and Names both follow the order of Players, so equal positions mean the same player.
    /// </summary>
    public List<long> Uids() => [.. Players.Select(player => player.Icon.uid)];

    public List<string> Names() => [.. Players.Select(player => player.Name)];

    /// <summary>Points with "+" before a gain.</summary>
    public static string Signed(long points) => points >= 1 ? $"+{points}" : points.ToString();

    /// <summary>Rounds played and rounds agreed; an extended match has played more than its rules say.</summary>
    public static string RoundsOf(Bean_Stage_FriendRoomRecord record, int otherwise)
    {
        // The record's own total comes first, then the rules, then the caller's value. With 8
        // agreed, 3 rounds played give 3/8 and 10 played give 10/10.
        var agreed = record.TotalRound > 0 ? record.TotalRound : Json.Parse(record.DataHomeConfig).Int("roundNum", otherwise);
        return $"局数:{record.Round}/{Math.Max(agreed, record.Round)}";
    }

    public sealed record Player(IconData Icon, string Name, int Points, string PointsText, bool IsOwner);
}
