namespace Lumora.Client.Lobby;

/// <summary>Sends the player's new gender, and puts the old one back if the server does not take it.</summary>
public sealed class GenderChange
{
    readonly UserInfo user = PlayerInfoMgr.Instance.loginData.userInfo;
    readonly int before;
    readonly Action done;

    /// <param name="done">Called after the answer, whatever it says.</param>
    public GenderChange(Action done) => (before, this.done) = (user.gender, done);

    public void Send(int gender)
    {
        user.gender = gender;
        App.MessageCenter.AddListener(HttpMsg.WXSETUSERINFO, OnAnswer);
        App.MessageCenter.AddListener(HttpMsg.HttpError, OnHttpError);
        MahjongHttpCmd.WxSetUserInfo(user);
    }

    void OnAnswer(object? body) => Finish(Json.Parse(body).Int("code", -1) == 0);

    void OnHttpError(object? request)
    {
        if (request is HttpMsg.WXSETUSERINFO)
            Finish(false);
    }

    void Finish(bool taken)
    {
        App.MessageCenter.RemoveListener(HttpMsg.WXSETUSERINFO, OnAnswer);
        App.MessageCenter.RemoveListener(HttpMsg.HttpError, OnHttpError);
        if (!taken)
            user.gender = before;
        GameUtils.ToastTips(taken ? "修改成功" : "修改失败，请稍后再试");
        done();
    }
}
