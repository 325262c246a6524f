namespace Lumora.Client.Lobby;

/// <summary>The replay about to be watched. While one is set, the lobby knows that the player comes back from a replay.</summary>
public sealed class ReplayInfo
{
    public long playCode,
        endTime;
    public int battleId;

    public ReplayInfo SetData(long endTime, long playCode, int battleId)
    {
        (this.endTime, this.playCode, this.battleId) = (endTime, playCode, battleId);
        return this;
    }
}
