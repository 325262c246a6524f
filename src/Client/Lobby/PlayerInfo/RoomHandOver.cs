/*
 * Decides whether the room can be handed over and asks for confirmation before SetOwner is sent.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>The owner of a friend room hands it to another player before the match starts.</summary>
public static class RoomHandOver
{
    /// <summary>
    /// Needs a friend room that is still Uninit, owned by this player, and a target other than this
    /// player.
    /// </summary>
    public static bool IsOffered(long uid) =>
        IsFriendRoom
        && Model?.homeInfo is { Status: (int)HomeStatus.Uninit } room
        && room.OwnerUid == GameContext.Uid
        && uid != GameContext.Uid;

    public static void Ask(long uid)
    {
        if (Model?.GetPlayerInfoByUid(uid) is not { } player)
            return;
        var name = Text.Literal(App.StringUtils.NameReplace(player.Nickname, 10));
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = $"是否把玩家[{name}]设置为房主？",
                isSettled = () => !IsOffered(uid) || Model?.GetPlayerInfoByUid(uid) == null,
                sureFunc = () => MahjongSocketCmd.SetOwner(uid),
                cancelFunc = () => { },
            }
        );
    }
}
