namespace Lumora.Client.Economy;

/// <summary>When to ask for a rating of the game. Not built yet.</summary>
public sealed class RateManager : Singleton<RateManager>
{
    public void CheckShowRate() { }

    public void CheckResult(PbMessage message) => NotThereYet.Tell("RateManager.CheckResult");
}
