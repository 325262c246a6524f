using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The data of a finished friend match that a rematch needs.</summary>
sealed class PastMatch(int homeId, Req_Stage_HomeCreate request, IReadOnlyList<long> members)
{
    public int HomeId { get; } = homeId;
    public Req_Stage_HomeCreate Request { get; } = request;
    public IReadOnlyList<long> Members { get; } = members;
    public FriendRoom? Successor { get; set; }

    /// <summary>The members who have been asked to play again; nobody is asked twice.</summary>
    public HashSet<long> Invited { get; } = [];
}
