namespace Lumora.Client.Login;

/// <summary>
/// The player's seat in a friend's game. It is stored, so that he finds back also after his program has ended. A running match keeps it
/// for him for a while.
/// </summary>
static class GuestSeat
{
    /// <summary>A match waits so many seconds for a player who is away.</summary>
    public const int LongestAbsence = 300;

    const string RoomKey = "visit.room",
        HostKey = "visit.host",
        GameKey = "visit.game",
        ServersKey = "visit.servers",
        KeptKey = "visit.kept-until";

    const char Space = ' ';

    static LocalStorages Store => App.LocalStorage;

    /// <summary>Null when he has none.</summary>
    public static Visit? Visit
    {
        get
        {
            var servers = Store
                .GetString(ServersKey)
                .Split(Space, StringSplitOptions.RemoveEmptyEntries)
                .Select(place => new Uri(place))
                .ToList();
            return servers.Count == 0
                ? null
                : new(servers[0], Store.GetInt(RoomKey), Store.GetString(HostKey)) { Servers = servers, Game = Store.GetString(GameKey) };
        }
    }

    /// <summary>For so many seconds the match still waits for him.</summary>
    public static double TimeLeft =>
        long.TryParse(Store.GetString(KeptKey), out var until)
            ? Math.Clamp((until - GameUtils.GetTimestamp()) / 1000.0, 0, LongestAbsence)
            : 0;

    /// <summary>The match has waited in vain, and is over.</summary>
    public static bool IsLost => Store.HasKey(KeptKey) && TimeLeft == 0;

    /// <param name="visit">It names the room where he sits.</param>
    /// <param name="time">For so many seconds his seat is kept when he is away from now on.</param>
    public static void Take(Visit visit, int time)
    {
        Store.SetInt(RoomKey, visit.Room);
        Store.SetString(HostKey, visit.Host);
        Store.SetString(GameKey, visit.Game);
        Store.SetString(ServersKey, string.Join(Space, visit.Servers));
        if (time > 0)
            Store.SetString(KeptKey, $"{GameUtils.GetTimestamp() + time * 1000}");
        else
            Store.DeleteKey(KeptKey);
    }

    public static void Leave()
    {
        foreach (var key in (string[])[RoomKey, HostKey, GameKey, ServersKey, KeptKey])
            Store.DeleteKey(key);
    }
}
