namespace Lumora.Client.Lobby;

/// <summary>Offers to unlock one day's total points for a video. It opens with that day's key.</summary>
public sealed class UnlockTotalScoreWindow : BaseWindow
{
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
        if (PlayerInfoMgr.Instance.GetServerTime() - Last.Time is >= 0 and < TotalScoreView.VideoPauseMs)
            return;
        if (App.AdManager.GetHasVideo())
            App.AdManager.ShowRewardVideo(OnWatched, TotalScoreView.VideoFailed);
        else
            App.AdManager.ShowNoVideoToast();
    }

    void OnWatched()
    {
        TotalScoreView.Unlock(key);
        Last.Time = PlayerInfoMgr.Instance.GetServerTime();
    }

    static LastVideo Last => Stage.Current.Single<LastVideo>();

    /// <summary>Kept with the stage, since the window is destroyed before its video ends.</summary>
    sealed class LastVideo
    {
        public long Time;
    }
}
