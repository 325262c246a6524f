namespace Lumora.Client.Economy;

/// <summary>Tells whether the player is a member, and which avatar frame another player at the table wears.</summary>
public sealed class VipMgr : Singleton<VipMgr>
{
    /// <summary>The frame's id stands in these bits of a player's "AvatarBoder".</summary>
    const int FrameBits = 0xFFFF;

    public bool GetIsVip()
    {
        var session = PlayerInfoMgr.Instance;
        Log.Debug($"getIsVip {session.GetServerTime()} {session.loginData?.hyInfo?.endTime}");
        return App.HyManager.GetIsHy();
    }

    /// <summary>0 when the player is not at the table or wears none.</summary>
    public int GetOtherAvatarFrame(long uid)
    {
        var room = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)?.homeInfo;
        if (room == null)
            return 0;
        foreach (var player in room.JoinPlayerMap.Values)
        {
            if (player.Uid != uid)
                continue;
            if (player.ClAvatar >= 1)
                return player.ClAvatar;
            if (player.AvatarBoder >= 1)
                return (int)(player.AvatarBoder & FrameBits);
        }
        return 0;
    }
}
