namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class BlessMgr : Singleton<BlessMgr>
{
    public object? buyBlessAction;
    public JsonNode? activityConfig;

    public bool CheckShowBless() => GameUtils.GetHomeType() == HomeType.FriendGame;

    public void RequestBlessInfo() => NotThereYet.Tell("BlessMgr.RequestBlessInfo");

    public void Init() => NotThereYet.Tell("BlessMgr.Init");

    public void Clear() { }

    public object? GetBlessData(int id) => null;

    public void PlayBless(object? data, int num, Action? complete = null) => NotThereYet.Tell("BlessMgr.PlayBless");
}
