using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The round's number and the match's length, on the plate of a friend room or a replay.</summary>
public sealed class RoundCounter : OverlayElement
{
    const int DefaultRounds = 4;

    public Text roundCountLabel = null!;

    /// <summary>Shows the current round. In the last one, offers more.</summary>
    public override void Refresh()
    {
        Object.SetActive(IsAmongFriends);
        if (!IsAmongFriends)
            return;
        var total = IsReplay ? RecordManager.Instance.totalNum : (Model?.homeConfig).Int("roundNum", DefaultRounds);
        // The record of a round comes only with its tiles, after the dice; until then the model holds the last one.
        var dealt = Model is { roundStatus: not (ERoundStatus.Preplay or ERoundStatus.Dice) } ? Model.roundInfo : null;
        var round = dealt?.RoundNum ?? Math.Min((Model?.duijuInfo?.Count ?? 0) + 1, total);
        // Among the golden numbers the word is white.
        roundCountLabel.Value = IsReplay ? $"{round}/{total}" : $"{round}/{total}<color=#FFFFFE>  局</color>";
        if (IsFriendRoom && dealt?.RoundNum == total)
            Overlay.extendMatch.Offer();
        else
            Overlay.extendMatch.HideExtendRoundBtn();
    }
}
