using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The two blessing icons of a friend room: one before the match starts, one during it.</summary>
public partial class GameUIView
{
    public BlessIcon blessIcon = null!;
    public BlessImgIcon blessImgIcon = null!;

    static Bean_Home_HomeInfo? RoomWithBlessings => BlessMgr.Instance.CheckShowBless() ? Model?.homeInfo : null;

    void HandleBlessIcon() => blessIcon.ShowIcon(RoomWithBlessings is { Status: (int)HomeStatus.Uninit });

    void HandleBlessImgIcon() => blessImgIcon.ShowIcon(RoomWithBlessings is { Status: not (int)HomeStatus.Uninit });
}
