namespace Lumora.Client.Economy;

/// <summary>Balances must not change while a match that the player stepped out of still runs.</summary>
public static class MatchGuard
{
    /// <summary>True during such a match; the player has then been told.</summary>
    public static bool RefusesNow()
    {
        if (PayUtils.Table is not { isExitStatus: true })
            return false;
        GameUtils.ShowTipsTips("您正在对局中，请对局结束后再操作");
        return true;
    }
}
