namespace Lumora.Client.TableUi;

/// <summary>A player from the last friend match invites to another one. Shown at the table or in the lobby.</summary>
public sealed class InvitationWindow : QuestionStrip
{
    const int Accept = 1,
        Refuse = 2;

    /// <summary>The new room checks the players' locations.</summary>
    bool dingweiOn;

    int room;

    /// <summary>The player sits there already, for he has asked for another match too.</summary>
    protected override bool IsSettled => room != 0 && TableNow.Model?.homeInfo?.HomeId == room;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (!Args(datas).Require(0, out Push_Stage_InvitePlayAgain? invitation))
            return;
        dingweiOn = invitation.PositionOn;
        room = invitation.Sender?.HomeId ?? 0;
        Ask(invitation.Sender?.Nickname ?? "", "邀请您再玩一局");
    }

    void OnOk()
    {
        App.WindowManager.CloseWindow(this);
        if (dingweiOn)
            Log.Debug("再来一局，直接加入");
        MahjongSocketCmd.FriendRoomInviteReply(Accept, dingweiOn);
        PlayerInfoMgr.Instance.hasEmitReadyGo = false;
    }

    void OnCancel()
    {
        MahjongSocketCmd.FriendRoomInviteReply(Refuse, true);
        App.WindowManager.CloseWindow(this);
    }
}
