using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The round's number and the match's length, on the plate of a friend room or a replay.</summary>
public sealed class RoundCounter : OverlayElement
{
    const int DefaultRounds = 4;

    public Text roundCountLabel = null!;

    /// <summary>The room and the number of the last round that was dealt.</summary>
    (long Room, int Number) dealt;

    /// <summary>Shows the current round. In the last one, offers more.</summary>
    public override void Refresh()
    {
        Object.SetActive(IsAmongFriends);
        if (!IsAmongFriends)
            return;
        var total = IsReplay ? RecordManager.Instance.totalNum : (Model?.homeConfig).Int("roundNum", DefaultRounds);
        var room = Model?.homeInfo?.HomeId ?? 0;
        // The record of a round comes only with its tiles, after the dice.
        var round = Model?.roundInfo?.RoundNum ?? (dealt.Room == room && dealt.Number < total ? dealt.Number + 1 : 1);
        if (Model?.roundInfo != null)
            dealt = (room, round);
        roundCountLabel.Value = IsReplay ? $"{round}/{total}" : $"{round}/{total}<color=#FFFFFE>  局</color>";
        if (IsFriendRoom && round == total && dealt == (room, round))
            Overlay.extendMatch.Offer();
        else
            Overlay.extendMatch.HideExtendRoundBtn();
    }
}
