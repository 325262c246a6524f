/*
 * Takes a new nickname, sends it over the socket and applies it locally only when the success
 * message arrives. OnCommit stores the trimmed name in sent, and OnSetNickNameSuccess reads it
 * from there.
 */
using Lumora.Engine.Art;

namespace Lumora.Client.Lobby;

/// <summary>The player types a new name.</summary>
public sealed class ResetNickNameWindow : MonthlyChangeWindow
{
    public TextInput NickName = null!;

    /// <summary>The field may change again before the answer comes.</summary>
    string? sent;

    protected override void ReportChange(bool changed) => Statistic.ProfileName(changed);

    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(SocketMsg.SET_NICKNAME_SUCCESS, OnSetNickNameSuccess);
        if (allowed)
            NickName.Focus();
        Statistic.NameChangeShown(allowed);
    }

    void OnCommit()
    {
        Statistic.NameChangeSent(allowed);
        if (!CheckAllowed())
            return;
        var name = NickName.Value.Trim();
        var fonts = Stage.Single<FlatWorld>().Art.Fonts;
        // Refused only if no sign has a font; one drawable sign is enough.
        if (name != "" && !VisibleText.SignsOf(name).Any(sign => fonts.For(FontKind.Regular, sign.Value) != null))
            GameUtils.ToastTips("这个名字无法显示，请换一个");
        else
            MahjongSocketCmd.SetNickName(sent = name);
    }

    void OnSetNickNameSuccess(object? _)
    {
        // Ignores a success that arrives before anything was sent, and any repeat.
        if (sent == null || success)
            return;
        // Stored before Succeed dispatches UpdateNickName, so listeners read the new name.
        PlayerInfoMgr.Instance.loginData.userInfo.nickname = sent;
        TextDraft.Forget("nickname");
        NickName.Value = "";
        Succeed(EventConst.UpdateNickName);
    }
}
