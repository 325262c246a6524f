using System.Globalization;

namespace Lumora.Client.TableUi;

/// <summary>The players at the four seats and their geographic positions. Seat 0 is the local player, then right, top and left.</summary>
public sealed class TablePlaces
{
    public const int TotalNum = 4;
    public const double Unknown = -1;

    /// <summary>The address of a position for which the lookup found no name.</summary>
    public const string UnknownAddress = "未知";

    /// <summary>Every pair of seats, the lower one first.</summary>
    public static readonly IReadOnlyList<(int A, int B)> Pairs = [(0, 1), (0, 2), (0, 3), (1, 2), (1, 3), (2, 3)];

    readonly Point?[] points = new Point?[TotalNum];
    readonly string[] addresses = ["", "", "", ""];

    public TablePlaces(IReadOnlyList<Bean_Stage_PlayerInfo?> players)
    {
        Players = players;
        for (var seat = 0; seat < TotalNum; seat++)
        {
            var report = Json.Parse(players[seat]?.Position);
            points[seat] = LocationPoint.From(report)?.ToPoint();
            if (points[seat] != null)
                addresses[seat] = report.Text("add");
        }
    }

    public IReadOnlyList<Bean_Stage_PlayerInfo?> Players { get; }

    /// <summary>Seats the room's players: by their winds, or by their chairs before the first round.</summary>
    public static Bean_Stage_PlayerInfo?[] SetPlayers(GameModel? table)
    {
        var seats = new Bean_Stage_PlayerInfo?[TotalNum];
        foreach (var (uid, player) in table?.homeInfo?.JoinPlayerMap ?? [])
        {
            var direction = (int)table!.GetPlayerRelativeDirection(uid);
            if (direction == 0)
                direction = Enumerable.Range(1, TotalNum).FirstOrDefault(d => table.GetPlayerInfoByDirection((Direction)d)?.Uid == uid);
            if (direction > 0)
                seats[direction - 1] = player;
        }
        return seats;
    }

    public string Address(int seat) => addresses[seat];

    /// <summary>In metres, or <see cref="Unknown"/>.</summary>
    public double Distance(int a, int b) => points[a] is { } from && points[b] is { } to ? GameUtils.GetDistance(from, to) : Unknown;

    public bool AreWithin(int a, int b, double metres) => Distance(a, b) is not Unknown and var distance && distance <= metres;

    public bool SameIp(int a, int b) => Players[a]?.Ip is { Length: > 0 } ip && ip == Players[b]?.Ip;

    public bool SameAddress(int a, int b) => addresses[a] is not ("" or UnknownAddress) && addresses[a] == addresses[b];

    /// <summary>A distance as text: "35m", "1.00km", "150.0km", "1234km".</summary>
    public static string ConvS(double metres) =>
        (metres / 1000) switch
        {
            < 1 => $"{(int)metres}m",
            > 1000 and var km => $"{(int)km}km",
            var km => km.ToString(km <= 100 ? "0.00" : "0.0", CultureInfo.InvariantCulture) + "km",
        };

    /// <summary>Masks the second half of an IPv4 address; anything else is not shown at all.</summary>
    public static string HideIP(string ip) => ip.Split('.') is [var first, var second, _, ..] ? $"{first}.{second}.*.*" : "未知";
}
