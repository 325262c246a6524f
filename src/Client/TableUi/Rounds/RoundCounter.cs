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
        var round = Model?.roundInfo?.RoundNum ?? 1;
        var total = IsReplay ? RecordManager.Instance.totalNum : (Model?.homeConfig).Int("roundNum", DefaultRounds);
        roundCountLabel.Value = IsReplay ? $"{round}/{total}" : $"{round}/{total}<color=#FFFFFE>  局</color>";
        if (IsFriendRoom && round == total)
            Overlay.extendMatch.Offer();
        else
            Overlay.extendMatch.HideExtendRoundBtn();
    }
}
