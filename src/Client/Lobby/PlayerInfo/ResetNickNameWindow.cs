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
        if (CheckAllowed())
            MahjongSocketCmd.SetNickName(sent = NickName.Value.Trim());
    }

    void OnSetNickNameSuccess(object? _)
    {
        if (sent == null || success)
            return;
        PlayerInfoMgr.Instance.loginData.userInfo.nickname = sent;
        TextDraft.Forget("nickname");
        NickName.Value = "";
        Succeed(EventConst.UpdateNickName);
    }
}
