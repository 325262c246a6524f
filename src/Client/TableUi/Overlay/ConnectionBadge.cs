using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The kind and the delay of the connection, on the room's plate.</summary>
public sealed class ConnectionBadge : OverlayElement
{
    const long Good = 50,
        Fair = 200,
        InSeconds = 10_000;

    public Image netStatusImg = null!;
    public Text netTxt = null!;

    (long Delay, bool OnMobileData)? shownNet;

    /// <summary>Shows the last delay that was measured; the next one may be a while away.</summary>
    public override void Open() => App.ConnManager.DisptchNetDelay();

    /// <summary>
    /// Shows the smaller of the socket's delay and a ping, since a busy server is no bad network. Where no ping comes back, it tells nothing.
    /// </summary>
    // Deliberately not "async void": a test whose game ends meanwhile would hang.
    public void UpdateNetStatus(long delay) => _ = ShowSmallerDelay(delay);

    async Task ShowSmallerDelay(long delay)
    {
        var ping = await App.ConnManager.SyncPing(App.GlobalData.mainIp);
        if (this.IsAlive())
            GetNetType(ping == ConnectManager.NoPing ? delay : Math.Min(delay, ping));
    }

    /// <summary>Draws the badge.</summary>
    void GetNetType(long delay)
    {
        if (IsReplay || IsLevel)
            return;
        Object.SetActive(true);
        var now = (delay, Stage.Host.System.OnMobileData);
        if (now == shownNet)
            return;
        shownNet = now;
        var level =
            delay <= Good ? 1
            : delay <= Fair ? 2
            : 3;
        netStatusImg.Sprite = (now.OnMobileData ? "net" : "wifi") + level;
        netTxt.Value = delay < InSeconds ? $"{delay}ms" : $"{(delay + 999) / 1000}s";
    }

    public void Hide() => Object.SetActive(false);
}
