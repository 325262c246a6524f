namespace Lumora.Client.Lobby;

/// <summary>Whether the player may change their name and portrait.</summary>
public static class ProfileChanges
{
    /// <summary>Players sign in with a messenger's account, which has a name and a picture.</summary>
    public static bool HasMessenger => Android.SendToJava(AndroidType.isWeixinAvilible) == "1";

    /// <summary>A name and a picture that come from a messenger's account cannot be changed here; a toast says so.</summary>
    public static bool IsCanRest()
    {
        var inLobby = App.ViewManager.GetView<LobbyView>(ViewConst.Hall) != null;
        if (!HasMessenger)
            return inLobby;
        var refusal = Android.GetChannel() switch
        {
            AndroidChannel.OFFICIAL => "微信登录用户不可修改头像和名字",
            AndroidChannel.YINGYONGBAO => "QQ登录用户不可修改头像和名字",
            _ => null,
        };
        if (refusal == null)
            return inLobby && App.LoginManager.GetLoginRequest()?.type is not (LoginRequestType.Weixin or LoginRequestType.WxSession);
        GameUtils.ToastTips(refusal);
        return false;
    }
}
