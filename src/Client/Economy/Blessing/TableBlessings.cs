/*
 * Passes true to at most one of two icons, chosen by the room's status; Reset decides both afresh,
 * and RoomGone reuses it.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>The two blessing icons of a friend room: one before the match starts, one during it.</summary>
public sealed class TableBlessings : OverlayElement
{
    public BlessIcon blessIcon = null!;
    public BlessImgIcon blessImgIcon = null!;

    /// <summary>
    /// Null when blessings are not to be shown or no room is known; both patterns below then fail,
    /// so both icons get false.
    /// </summary>
    static Bean_Home_HomeInfo? RoomWithBlessings => BlessMgr.Instance.CheckShowBless() ? Model?.homeInfo : null;

    public override void Reset()
    {
        HandleBlessIcon();
        HandleBlessImgIcon();
    }

    public override void RoomGone() => Reset();

    public override void FitScreen() => App.DisplayUtils.SetLocalPosY(blessImgIcon.Transform, LeftEdgeHeight);

    void HandleBlessIcon() => blessIcon.ShowIcon(RoomWithBlessings is { Status: (int)HomeStatus.Uninit });

    void HandleBlessImgIcon() => blessImgIcon.ShowIcon(RoomWithBlessings is { Status: not (int)HomeStatus.Uninit });
}
