namespace Lumora.Client.Economy;

/// <summary>Base of the windows that give a fixed amount of coins for a video. <see cref="AlmsMgr"/> handles the answer.</summary>
public abstract class VideoCoinWindow : BaseWindow
{
    const int VideoAward = 4;

    public void OnWatchVideo()
    {
        if (!App.AdManager.GetHasVideo())
        {
            App.AdManager.ShowNoVideoToast();
            return;
        }
        OnVideoStarts();
        App.AdManager.ShowRewardVideo(() => MahjongHttpCmd.GetReliefAward(VideoAward), null);
    }

    protected virtual void OnVideoStarts() { }

    /// <summary>Only the close button closes it.</summary>
    public override void OnCloseBkg() { }

    public override void OnClickClose()
    {
        App.AlmsMgr.SetAlmsCloseFunc(null);
        base.OnClickClose();
    }

    public void CheckBackToHall()
    {
        var quick = QuickStartNewMgr.Instance;
        if (quick.isToGoldState == AfterFriendRoom.NeedsCoins)
            App.SceneController.EnterHall();
        quick.isToGoldState = AfterFriendRoom.Nothing;
    }
}
