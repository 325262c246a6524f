namespace Lumora.Client.Economy;

/// <summary>Where a broadcast may play.</summary>
public static class BroadVOSceneName
{
    public const string Hall = "hall",
        Game = "game",
        Unlimited = "unlimited";
}
