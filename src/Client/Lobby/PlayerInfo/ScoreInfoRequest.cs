/*
 * Send registers the listeners before it asks, and a matching answer removes them and goes to
 * onAnswer. Each request overwrites the remembered id, which is how answers about someone else are
 * told apart.
 */
namespace Lumora.Client.Lobby;

/// <summary>Fetches a player's statistics for a window. If that fails, it shows a toast and closes the window.</summary>
sealed class ScoreInfoRequest(BaseWindow window, Action<ScoreInfoResultData> onAnswer)
{
    long uid;

    public void Send(long playerId)
    {
        uid = playerId;
        App.MessageCenter.AddListenerByTarget(HttpMsg.SCOREINFO, OnScoreInfo, window);
        App.MessageCenter.AddListenerByTarget(HttpMsg.HttpError, OnHttpError, window);
        MahjongHttpCmd.GetScoreInfo(uid);
    }

    public void Cancel()
    {
        App.MessageCenter.RemoveListener(HttpMsg.SCOREINFO, OnScoreInfo);
        App.MessageCenter.RemoveListener(HttpMsg.HttpError, OnHttpError);
    }

    /// <summary>
    /// An answer without user data fails the request. One about another id is ignored and the
    /// listeners stay, so the awaited answer can still arrive.
    /// </summary>
    void OnScoreInfo(object? body)
    {
        if (HttpManager.ConvertResData<ScoreInfoResult>(body)?.data is not { userInfo: { } user } answer)
            Fail();
        else if (user.uid == uid)
        {
            Cancel();
            onAnswer(answer);
        }
    }

    /// <summary>
    /// The error event is shared by all requests, so only a failed SCOREINFO counts here.
    /// </summary>
    void OnHttpError(object? request)
    {
        if (request is HttpMsg.SCOREINFO)
            Fail();
    }

    void Fail()
    {
        GameUtils.ToastTips(RoleInfoManager.FetchFailed);
        App.WindowManager.CloseWindow(window);
    }
}
