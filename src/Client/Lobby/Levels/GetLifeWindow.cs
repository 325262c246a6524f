namespace Lumora.Client.Lobby;

/// <summary>Offers one point of stamina for a video.</summary>
public sealed class GetLifeWindow : BaseWindow
{
    public ArtNumber artNumber = null!;
    public SceneObject getLifeBtn = null!,
        stamina = null!;
    public Transform offer = null!;
    public Text word = null!;

    static PowerInfo Power => App.LevelManager.powerInfo;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(SocketMsg.SocketPowerAward, OnResGetLife);
        var full = Power.IsFull();
        artNumber.SetText(full ? $"{Power.GetMaxPower()}/{Power.GetMaxPower()}" : "x1");
        word.Value = full ? "当前体力值是满的哦~" : "看视频可以免费获得体力哦!";
        App.DisplayUtils.SetLocalPosY(word.Transform, full ? -80 : -117);
        App.DisplayUtils.SetLocalPosY(offer, full ? -10 : 50); // without the button there is room below
        getLifeBtn.SetActive(!full);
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
        Power.SetNowPower(award.Curpower);
        Power.SetUpdateTime(award.UpdateTime);
        GameUtils.ToastTips("体力值+1");
        App.MessageCenter.Dispatch(EventConst.UpdatePower);
        OnClickClose();
    }
}
