using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>
/// Base of both matchmaking windows. It first shows the pending request; when the server confirms, it is reopened with the answer and
/// counts down. Game tips are shown meanwhile.
/// </summary>
public abstract class SearchWindow : BaseWindow
{
    const int RequestTime = 15,
        TipTime = 3;

    /// <summary>Seconds before the waiting text appears; most requests are answered sooner.</summary>
    const int Patience = 2;

    /// <summary>The request status text, and the game tip.</summary>
    public Text reqTips = null!,
        des = null!;

    /// <summary>The server has not confirmed the search yet.</summary>
    protected bool isReqMatch = true;

    string[] tips = MatchTips.Connecting;
    int countdown;
    Routine? countdownTimer;

    protected static BeanHomeDetail? Room => PlayerInfoMgr.Instance.curServerConfigInfo;

    /// <summary>Shows or hides the waiting text and its backing.</summary>
    protected abstract void ShowRequest(bool visible);

    protected abstract void ShowTime(int seconds);

    /// <summary>The request was never answered.</summary>
    protected virtual void GiveUp() { }

    protected bool HasGivenUp => isReqMatch && countdownTimer == null;

    protected void Search(Res_Home_Match? match, bool older)
    {
        isReqMatch = match == null;
        countdown = match?.Countdown ?? RequestTime;
        tips = isReqMatch ? MatchTips.Connecting : MatchTips.Of((GameType)(Room?.category ?? 0), older);
        ShowTip();
        countdownTimer?.Stop();
        countdownTimer = StartRoutine(DoCountdown());
    }

    /// <summary>The players are found: the time stands still, and the tip stays as it is.</summary>
    protected void EndSearch() => countdownTimer?.Stop();

    IEnumerator DoCountdown()
    {
        yield return Countdown.Run(countdown, ShowSecond, last: 0);
        countdownTimer = null;
        if (!isReqMatch)
            yield break;
        reqTips.Value = "请求匹配失败,请退出房间后再次重试";
        des.Object.SetActive(false);
        GiveUp();
    }

    void ShowSecond(int left)
    {
        var second = countdown - left;
        if (isReqMatch)
        {
            var late = second >= Patience;
            des.Object.SetActive(late);
            ShowRequest(late);
            reqTips.Value = "等待匹配" + (second % 2 == 0 ? "." : "..");
            return;
        }
        des.Object.SetActive(true);
        ShowTime(left);
        if (second % TipTime == TipTime - 1)
            ShowTip();
    }

    void ShowTip() => des.Value = tips[Stage.Random.Next(tips.Length)];
}
