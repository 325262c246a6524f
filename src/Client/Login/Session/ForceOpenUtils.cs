namespace Lumora.Client.Login;

/// <summary>A window to open on entry, and how many times.</summary>
public sealed record ForceOpenData(string window, int num);

/// <summary>Lists the windows that a player must see on entry.</summary>
[CalledByPatches]
public static class ForceOpenUtils
{
    public static List<ForceOpenData> GetForceOpenQueue() => [new(WindowConst.RealNameWindow, 1)];
}
