namespace Lumora.Client.Login;

/// <summary>
/// Finds a friend's game at one of the addresses at which it may stand. Its key tells it from any other that answers there.
/// </summary>
static class HostSearch
{
    /// <summary>Seconds in which a game has to answer, also on a busy computer.</summary>
    public const float AnswerTime = 8;

    /// <summary>Asks at all addresses that the visit names and, once the game is known, the neighbours for the room. The first answer counts.</summary>
    /// <returns>
    /// The visit with the address and the key of the game; the key is empty when only an older game has answered, which has none. Null when
    /// the game is out of reach.
    /// </returns>
    public static Task<Visit?> Find(Visit visit)
    {
        var asked = visit.Servers.Select(server => Ask(visit, server));
        return First(visit.Game.Length > 0 ? asked.Append(AskNeighbours(visit)) : asked);
    }

    static async Task<Visit?> AskNeighbours(Visit visit) =>
        await Visits.Current.FindRoom(visit.Room, visit.Game) is { } found
            ? await First(found.Servers.Select(server => Ask(visit, server)))
            : null;

    static async Task<Visit?> Ask(Visit visit, Uri server)
    {
        var game = await Stage.Current.Single<Web>().KeyOf(server, AnswerTime);
        return game != null && (visit.Game.Length == 0 || game == visit.Game) ? visit.At(server, game) : null;
    }

    static async Task<Visit?> First(IEnumerable<Task<Visit?>> searches)
    {
        Visit? older = null;
        for (var open = searches.ToList(); open.Count > 0; )
        {
            var ended = await Task.WhenAny(open);
            if (await ended is { Game.Length: > 0 } found)
                return found;
            older ??= await ended;
            open.Remove(ended);
        }
        return older;
    }
}
