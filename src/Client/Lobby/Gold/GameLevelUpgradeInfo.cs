namespace Lumora.Client.Lobby;

/// <summary>Decides whether the upgrade effect is due: once, when the player moves to a higher tier of coin rooms.</summary>
public sealed class GameLevelUpgradeInfo
{
    /// <summary>The room of the round just played, and the one that the player moves to.</summary>
    public BeanHomeDetail? lastHomeDetail,
        nowHomeDetail;

    /// <summary>The effect for this upgrade has been shown.</summary>
    public bool hasShowAction;

    public bool IsUpgradeLevel() =>
        !hasShowAction && lastHomeDetail != null && nowHomeDetail != null && GetLevel(nowHomeDetail) > GetLevel(lastHomeDetail);

    /// <summary>The tier of a room, from 1 to 3.</summary>
    public static int GetLevel(BeanHomeDetail room) =>
        room.level switch
        {
            <= 2 => 1,
            <= 4 => 2,
            _ => 3,
        };

    /// <param name="clearAll">Forgets the last round as well.</param>
    public void Reset(bool clearAll)
    {
        (nowHomeDetail, hasShowAction) = (null, false);
        if (clearAll)
            lastHomeDetail = null;
    }
}
