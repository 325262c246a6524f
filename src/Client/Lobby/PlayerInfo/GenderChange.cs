namespace Lumora.Client.Lobby;

/// <summary>Sends the player's new gender, and puts the old one back if the server does not take it.</summary>
public sealed class GenderChange
{
    internal static readonly Request<JsonNode> Profile = new(UrlData.HTTP_WXSETUSERINFO, HttpMsg.WXSETUSERINFO)
    {
        Failure = "修改失败，请稍后再试",
    };

    readonly UserInfo user = PlayerInfoMgr.Instance.loginData.userInfo;
    readonly int before;
    readonly Action done;

    /// <param name="done">Called after the answer, whatever it says.</param>
    public GenderChange(Action done) => (before, this.done) = (user.gender, done);

    public void Send(int gender)
    {
        user.gender = gender;
        Profile.Listen(this, _ => Finish(true), failed: () => Finish(false));
        MahjongHttpCmd.WxSetUserInfo(user);
    }

    void Finish(bool taken)
    {
        App.MessageCenter.RemoveListenerByTarget(this);
        if (taken)
            GameUtils.ToastTips("修改成功");
        else
            user.gender = before;
        done();
    }
}
