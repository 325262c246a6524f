namespace Lumora.Client.Lobby;

/// <summary>Offers to unlock one day's total points for a video. It opens with that day's key.</summary>
public sealed class UnlockTotalScoreWindow : BaseWindow
{
    /// <summary>Static, since the window is destroyed before its video ends.</summary>
    static long lastVideoTime;

    string key = "";

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (Args(data).Require(0, out string? day))
            key = day;
    }

    void BtnClose() => App.WindowManager.Close(WindowConst.UnlockTotalScore);

    void OnVideo()
    {
        BtnClose();
        if (PlayerInfoMgr.Instance.GetServerTime(true) - lastVideoTime is >= 0 and < TotalScoreView.VideoPauseMs)
            return;
        if (AdManager.Instance.GetHasVideo())
            AdManager.Instance.ShowRewardVideo(OnWatched, TotalScoreView.VideoFailed);
        else
            AdManager.Instance.ShowNoVideoToast();
    }

    void OnWatched()
    {
        TotalScoreView.Unlock(key);
        lastVideoTime = PlayerInfoMgr.Instance.GetServerTime(true);
    }
}
