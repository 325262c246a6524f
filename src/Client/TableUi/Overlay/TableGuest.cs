using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Tells a guest in whose game he plays, and takes him home to his own.</summary>
public sealed class TableGuest : OverlayElement
{
    const int LongestName = 12;

    public SceneObject guestPlate = null!,
        hostLabel = null!;
    public Text hostTxt = null!;

    public override void Open()
    {
        guestPlate.SetActive(Visits.Current.IsGuest);
        // Another guest may have invited him.
        var host = PlayerInfoMgr.Instance.loginData?.host ?? "";
        hostTxt.Value = host.Length > 0 ? Text.Literal(App.StringUtils.NameReplace(host, LongestName)) + "的游戏" : "好友的游戏";
    }

    public override void Refresh()
    {
        if (Model?.homeInfo is { } room)
            Visits.Current.Remember(room.HomeId);
    }

    /// <summary>In the last round the offer to play on takes the label's place: below it lie the right player's melds.</summary>
    protected override void OnFrame() => hostLabel.SetActive(!Overlay.extendMatch.IsShown);

    /// <summary>Before and after the match he gives his seat back. During it the seat is kept for him.</summary>
    void OnGoHome()
    {
        if (IsMatchOn)
            GameUtils.ShowSmallPop(
                PopUpType.NORMAL,
                "牌局还在进行。五分钟内回来，座位还为您保留",
                sureCallBack: Visits.Current.LeaveMatch,
                cancelCallBack: () => { },
                sureLabel: "回到自己的游戏"
            );
        else
            Overlay.OnExit();
    }
}
