namespace Lumora.Client.Lobby;

/// <summary>Whether the player may change their name and portrait.</summary>
public static class ProfileChanges
{
    /// <summary>A name and a picture that come from a messenger's account cannot be changed here; a toast says so.</summary>
    public static bool IsCanRest()
    {
        var refusal = Android.GetChannel() switch
        {
            AndroidChannel.OFFICIAL => "微信登录用户不可修改头像和名字",
            AndroidChannel.YINGYONGBAO => "QQ登录用户不可修改头像和名字",
            _ => null,
        };
        if (refusal == null)
            return App.ViewManager.GetView<LobbyView>(ViewConst.Hall) != null
                && App.LoginManager.GetLoginRequest()?.type is not (LoginRequestType.Weixin or LoginRequestType.WxSession);
        GameUtils.ToastTips(refusal);
        return false;
    }
}
