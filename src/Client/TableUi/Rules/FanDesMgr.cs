namespace Lumora.Client.TableUi;

/// <summary>The patterns of the unlimited games, as the server's configuration describes them. Not built yet.</summary>
public sealed class FanDesMgr : Singleton<FanDesMgr>
{
    const int Last = 9999;

    public void InitFanDes() => NotThereYet.Tell("FanDesMgr.InitFanDes");

    public string GetFanDesById(int fanId) => "";

    /// <summary>What it is worth in the room's game; 0 for none.</summary>
    public int GetFanMultiById(int fanId) => 0;

    /// <summary>The lowest plays first.</summary>
    public int GetFanPlayPriorityById(int fanId) => Last;

    public int GetFengdingPriority() => Last;
}
