namespace Lumora.Client.Economy;

/// <summary>Blocks balance changes while a match that the player left is still running.</summary>
public static class MatchGuard
{
    public static bool IsMatchRunning => PayUtils.Table is { isExitStatus: true };

    /// <summary>True, after notifying the player, while such a match is running.</summary>
    public static bool RefusesNow()
    {
        if (!IsMatchRunning)
            return false;
        GameUtils.ToastTips("您正在对局中，请对局结束后再操作");
        return true;
    }
}
