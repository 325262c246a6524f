using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The corner of the table: the menu and the connection; and the way to an empty table between two rounds.</summary>
public partial class GameUIView
{
    const long Good = 50,
        Fair = 200,
        InSeconds = 10_000;

    public SceneObject rightupGroup = null!;
    public Image netStatusImg = null!;
    public Text netTxt = null!;

    void OnMenu()
    {
        Statistic.GameMenuClick("0");
        App.ViewManager.Close(ViewConst.CardTing);
        matchTask?.ShowClose();
        App.WindowManager.Open(WindowConst.GameMenuWindow);
    }

    // ---- the connection ----

    /// <summary>A slow answer of the game server may be its own: the better of two measures counts.</summary>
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
        var level =
            delay <= Good ? 1
            : delay <= Fair ? 2
            : 3;
        netStatusImg.Sprite = $"wifi{level}";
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
