namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class BlessMgr : Singleton<BlessMgr>
{
    public void Init() => NotThereYet.Tell("BlessMgr.Init");

    public void Clear() { }

    public object? GetBlessData(int id) => null;

    public void PlayBless(object? data, int num, Action? complete = null) => NotThereYet.Tell("BlessMgr.PlayBless");
}
