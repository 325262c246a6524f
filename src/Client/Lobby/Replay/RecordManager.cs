namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class RecordManager : Singleton<RecordManager>
{
    public long recordTime;
}
