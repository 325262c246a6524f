using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The menu button, the network badge, the clean-up between rounds, and the open-hand frames.</summary>
public partial class GameUIView
{
    const long Good = 50,
        Fair = 200,
        InSeconds = 10_000;

    public SceneObject rightupGroup = null!;
    public Image netStatusImg = null!;
    public Text netTxt = null!;

    (long Delay, bool OnMobileData)? shownNet;

    void OnMenu()
    {
        Statistic.GameMenuClick("0");
        App.ViewManager.Close(ViewConst.CardTing);
        matchTask?.ShowClose();
        App.WindowManager.Open(WindowConst.GameMenuWindow);
        Log.Debug("关闭听牌界面6");
    }

    // ---- the connection ----

    /// <summary>Shows the smaller of the socket's delay and a ping, since a busy server is no bad network.</summary>
    public async void UpdateNetStatus(long delay)
    {
        var ping = await App.ConnManager.SyncPing(App.GlobalData.mainIp);
        if (this.IsAlive())
            GetNetType(Math.Min(delay, ping));
    }

    void GetNetType(long delay)
    {
        if (IsReplay || IsLevel)
            return;
        rightupGroup.SetActive(true);
        var now = (delay, Stage.Host.System.OnMobileData);
        if (now == shownNet)
            return;
        shownNet = now;
        var level =
            delay <= Good ? 1
            : delay <= Fair ? 2
            : 3;
        netStatusImg.Sprite = (Stage.Host.System.OnMobileData ? "net" : "wifi") + level;
        netTxt.Value = delay < InSeconds ? $"{delay}ms" : $"{(delay + 999) / 1000}s";
    }

    public void HideWifi() => rightupGroup.SetActive(false);

    // ---- between two rounds ----

    /// <summary>The local player is ready for the next one.</summary>
    public void OkToclear()
    {
        foreach (var group in (SceneObject[])[startBtnGroup, leaveBtnGroup, autoPlayNode])
            group.SetActive(false);
        ResetDealerImg();
        HideAllHongzhong();
        HideAllHuNumber();
        HideGhostCards();
        RemoveLight();
        FitStartBtn();
        UpdateGhostRightPos();
    }

    // ---- open hands ----

    public void UpdateAvatarFrame(IReadOnlyList<Direction> dicList)
    {
        foreach (var direction in GetDirectionArray())
            if (dicList.Contains(direction))
                GetIconByDirection(direction)?.openHand.ShowFrame();
            else
                GetIconByDirection(direction)?.openHand.HideFrame();
    }

    public void HideAllAvatarFrame() => UpdateAvatarFrame([]);

    public void UpdateAvatarFrameEffect() { }

    public void ShowAvatarBrokeEff(Direction direction) => GetIconByDirection(direction)?.openHand.ShowAvatarBrokeEff();
}
