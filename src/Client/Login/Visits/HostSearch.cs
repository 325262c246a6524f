namespace Lumora.Client.Login;

/// <summary>
/// Finds a friend's game at one of the addresses at which it may stand. Its key tells it from any other that answers there.
/// </summary>
static class HostSearch
{
    /// <summary>Seconds in which a game has to answer.</summary>
    public const float AnswerTime = 4;

    /// <summary>Asks at all addresses that the visit names, and then the neighbours for the room.</summary>
    /// <returns>The visit with the address and the key of the game; null when it is out of reach.</returns>
    public static async Task<Visit?> Find(Visit visit) =>
        await Ask(visit, visit.Servers)
        ?? (visit.Game.Length > 0 && await Visits.Current.FindRoom(visit.Room) is { } moved ? await Ask(visit, moved.Servers) : null);

    /// <summary>The first to answer counts.</summary>
    static async Task<Visit?> Ask(Visit visit, IEnumerable<Uri> servers)
    {
        var web = Stage.Current.Single<Web>();
        var asked = servers.Select(async server => (Server: server, Game: await web.KeyOf(server, AnswerTime))).ToList();
        while (asked.Count > 0)
        {
            var answered = await Task.WhenAny(asked);
            asked.Remove(answered);
            var (server, game) = await answered;
            if (game != null && (visit.Game.Length == 0 || game == visit.Game))
                return visit with { Server = server, Game = game };
        }
        return null;
    }
}
