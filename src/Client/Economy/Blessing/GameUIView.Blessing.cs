using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The two blessing icons of a friend room: one before the match starts, one during it.</summary>
public partial class GameUIView
{
    public BlessIcon blessIcon = null!;
    public BlessImgIcon blessImgIcon = null!;

    void HandleBlessIcons()
    {
        var room = BlessMgr.Instance.CheckShowBless() ? Model?.homeInfo : null;
        blessIcon.ShowIcon(room is { Status: (int)HomeStatus.Uninit });
        blessImgIcon.ShowIcon(room is { Status: not (int)HomeStatus.Uninit });
    }
}
