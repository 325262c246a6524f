/*
 * Draws itself from the shared PowerInfo and today's count of videos, which each opening requests.
 * A press plays a video with the reward request attached; the point arrives later as a socket
 * message, which updates PowerInfo, tells the listeners and closes the window.
 */
namespace Lumora.Client.Lobby;

/// <summary>Offers one point of stamina for a video.</summary>
public sealed class GetLifeWindow : BaseWindow
{
    public ArtNumber artNumber = null!;
    public SceneObject getLifeBtn = null!,
        stamina = null!;
    public Transform offer = null!;
    public Text word = null!;

    static readonly Request<Videos> VideosOfToday = new("vmr/level/videos");

    static PowerInfo Power => App.LevelManager.powerInfo;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(SocketMsg.SocketPowerAward, OnResGetLife);
        Listen(EventConst.UpdatePower, _ => Refresh());
        VideosOfToday.Listen(
            this,
            videos =>
            {
                Power.NoVideoLeft = videos.left == 0;
                Refresh();
            }
        );
        // Draws with what is already known, so the window is filled before the answer comes and
        // redraws it.
        Refresh();
        VideosOfToday.Load();
    }

    void Refresh()
    {
        var full = Power.IsFull();
        var offers = !full && !Power.NoVideoLeft;
        // With 3 of 5 points this reads "x1" while a video is left and "3/5" when none is; at full
        // stamina it reads "5/5".
        artNumber.SetText(offers ? "x1" : $"{Power.GetNowPower()}/{Power.GetMaxPower()}");
        word.Value =
            full ? "当前体力值是满的哦~"
            : offers ? "看视频可以免费获得体力哦!"
            : "今天的视频已看完，请等体力恢复~";
        App.DisplayUtils.SetLocalPosY(word.Transform, full ? -80 : -117);
        App.DisplayUtils.SetLocalPosY(offer, offers ? 50 : -10); // without the button there is room below
        getLifeBtn.SetActive(offers);
        stamina.SetActive(!full);
    }

    // Only the close button's path brings back the window that was hidden for this one.
    public override void OnCloseBkg()
    {
        if (!isAnimating)
            OnClickClose();
    }

    void OnGetLife()
    {
        var ads = App.AdManager;
        if (ads.GetHasVideo())
            ads.ShowRewardVideo(MahjongSocketCmd.ReqPowerReward, null);
        else
            ads.ShowNoVideoToast();
    }

    void OnResGetLife(object? message)
    {
        if (message is not PbMessage { ResPowerAward: { } award })
            return;
        // Both values must be in place before the dispatch below, because listeners such as this
        // window's Refresh read them from there.
        Power.SetNowPower(award.Curpower);
        Power.SetUpdateTime(award.UpdateTime);
        GameUtils.ToastTips("体力值+1");
        App.MessageCenter.Dispatch(EventConst.UpdatePower);
        OnClickClose();
    }

    sealed class Videos
    {
        public int left = 1;
    }
}
