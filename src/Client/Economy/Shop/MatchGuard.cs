namespace Lumora.Client.Economy;

/// <summary>Blocks balance changes while a match that the player left is still running.</summary>
public static class MatchGuard
{
    /// <summary>True, after notifying the player, while such a match is running.</summary>
    public static bool RefusesNow()
    {
        if (PayUtils.Table is not { isExitStatus: true })
            return false;
        GameUtils.ToastTips("您正在对局中，请对局结束后再操作");
        return true;
    }
}
