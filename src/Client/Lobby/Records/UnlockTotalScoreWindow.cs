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
        if (AdManager.Instance.GetHasVideo())
            AdManager.Instance.ShowRewardVideo(() => TotalScoreView.Unlock(key), TotalScoreView.VideoFailed);
        else
            AdManager.Instance.ShowNoVideoToast();
    }
}
