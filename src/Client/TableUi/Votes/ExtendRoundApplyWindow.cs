/*
 * Shows another player's wish for more rounds on the strip and sends the yes or no for the current
 * room.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Asks whether the player agrees to add rounds to the friend match.</summary>
public sealed class ExtendRoundApplyWindow : QuestionStrip
{
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (Args(datas).Require(0, out Bean_Home_ExtendMatchApplyInfo? apply))
            Ask(Model?.GetPlayerInfoByUid(apply.Sender)?.Nickname ?? "", $"邀请您再打{apply.MatchNum}局");
    }

    void OnOk() => Answer(true);

    void OnCancel() => Answer(false);

    void Answer(bool accept)
    {
        // Without a room no reply is sent, yet the window still closes.
        if (Model?.homeInfo is { } room)
            MahjongSocketCmd.ReplyExtendRound(room.HomeId, accept);
        App.WindowManager.CloseWindow(this);
    }
}
