namespace Lumora.Client.Lobby;

/// <summary>Tells when a player rises into a higher class of coin rooms: that is celebrated, once.</summary>
public sealed class GameLevelUpgradeInfo
{
    /// <summary>The room of the round just played, and the one that the player moves to.</summary>
    public BeanHomeDetail? lastHomeDetail,
        nowHomeDetail;

    /// <summary>This rise has been shown.</summary>
    public bool hasShowAction;

    public bool IsUpgradeLevel() =>
        !hasShowAction && lastHomeDetail != null && nowHomeDetail != null && GetLevel(nowHomeDetail) > GetLevel(lastHomeDetail);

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
