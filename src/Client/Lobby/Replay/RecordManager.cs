namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class RecordManager : Singleton<RecordManager>
{
    public long recordTime;
    public int totalNum = 1;

    public SRI? Getmsg()
    {
        NotThereYet.Tell("RecordManager.Getmsg");
        return null;
    }
}
