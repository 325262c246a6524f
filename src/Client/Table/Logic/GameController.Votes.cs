/*
 * Keeps the room, overlay and windows in step with a vote on extending the match. An application
 * starts the countdown and asks the other players; replies then arrive until the status is Agreed
 * or Refused, which ends the vote. Agreement also raises the round count in the room's rules.
 * Play-again invitations share no state with this and only open a window or show a toast.
 */
using System.Text.Json;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Votes on extending a friend match, and play-again invitations.</summary>
public sealed partial class GameController
{
    void ShowExtendRoundApply(object? body)
    {
        if (body is not PbMessage { PushHomeApplyExtendMatch: { ExtendMatchApplyInfo: { } apply } push })
            return;
        if (Model.homeInfo is { } room)
            room.ExtendMatchTimes = push.ExtendMatchTimes;
        Overlay?.extendMatch.HideExtendRoundPop();
        Overlay?.extendMatch.StartExtendRoundCd(apply.RemainTime);
        // The applicant is not asked about his own application, nor is anyone once it is no longer
        // open.
        if (apply.Sender != GameContext.Uid && apply.Status == (int)ExtendMatchStatus.Open)
            App.WindowManager.Open(WindowConst.ExtendRoundApply, apply);
    }

    void ShowExtendRoundReply(object? body)
    {
        if (body is not PbMessage { PushHomeApplyExtendMatchProcess: { } push })
            return;
        // Here Sender is the player who answered, so one's own refusal raises no toast.
        if (!push.Accept && push.Sender != GameContext.Uid)
            GameUtils.ToastTips($"玩家 {Text.Literal(Model.GetPlayerInfoByUid(push.Sender)?.Nickname ?? "")} 拒绝了延长对局的申请");
        if (Model.homeInfo is not { } room)
            return;
        room.ExtendMatchTimes = push.ExtendMatchTimes;
        // While the vote is undecided, only the extension count is taken over.
        if (push.ExtendMatchApplyInfo is not { Status: (int)ExtendMatchStatus.Agreed or (int)ExtendMatchStatus.Refused } apply)
            return;
        if (room.ExtendMatchApplyInfo is { } own)
            own.Status = apply.Status;
        Close(WindowConst.ExtendRoundApply);
        Overlay?.extendMatch.HideExtendRoundCd();
        if (apply.Status == (int)ExtendMatchStatus.Refused)
            return;
        GameUtils.ToastTips($"所有玩家已同意再打{apply.MatchNum}局");
        // Runs before the overlay refresh below, so that the rules already hold the new count.
        AddRounds(room, apply.MatchNum);
        if (Overlay is not { } overlay)
            return;
        overlay.roundCountGroup.Refresh();
        overlay.extendMatch.ShowExtendSucc();
        overlay.extendMatch.HideExtendRoundBtn();
        overlay.extendMatch.HideExtendRoundPop();
    }

    /// <summary>Raises the round count in the room's rules.</summary>
    void AddRounds(Bean_Home_HomeInfo room, int more)
    {
        if (Json.Parse(room.HomeConfig) is not JsonObject rules)
        {
            Log.Warn("The longer match cannot be written into the room's rules.");
            return;
        }
        // 8 rounds extended by 4 become 12. The text and the parsed copy are both replaced, so
        // they agree.
        rules["roundNum"] = rules.Int("roundNum") + more;
        room.HomeConfig = rules.ToJsonString(JsonSerializerOptions.Default);
        Model.homeConfig = rules;
    }

    void OnShowInvitation(object? body)
    {
        // Invitations are ignored during a replay.
        if (!IsReplay && body is PbMessage { PushStageInvitePlayAgain: { Sender: not null } invitation })
            App.WindowManager.Open(WindowConst.Invitation, invitation);
    }

    void OnReplyInvitation(object? body)
    {
        if (body is PbMessage { PushStageInviteProcess: { Sender: { } player } reply })
            GameUtils.ToastTips($"玩家 {Text.Literal(player.Nickname)} {(reply.Accept ? "接受" : "拒绝")}了您的邀请");
    }
}
