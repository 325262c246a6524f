using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The offer of a blessing for the next round, with a caption after several wins or losses.</summary>
public abstract partial class BaseRoundResultWindow
{
    public BlessBuyIcon blessBuyIcon = null!;

    /// <summary>Whom the offer's caption speaks to; none before it shows.</summary>
    Statistic.BlessingCaption? eventWordValue;

    /// <summary>Reports an attempt to bless from this window.</summary>
    public void OnClickBless(bool result) => Statistic.BlessingAttempted(eventWordValue, result);

    void RequestBlessing()
    {
        blessBuyIcon.ShowIcon(false);
        if (!BlessMgr.Instance.CheckShowBless())
            return;
        ListenOnce(EventConst.BLESS_INFO_UPDATE, OnBlessInfoUpdate);
        BlessMgr.Instance.RequestBlessInfo();
    }

    void OnBlessInfoUpdate(object? body)
    {
        blessBuyIcon.ShowIcon(!data.IsFinal && BlessItemData.curInfo?.RoundNum < RoundNum);
        (var caption, eventWordValue) = ChooseCaption();
        blessBuyIcon.ShowWord(caption);
        Statistic.BlessingOffered(eventWordValue);
    }

    /// <summary>A match shows a caption once, so this also notes that it has been chosen.</summary>
    static (string Text, Statistic.BlessingCaption Kind) ChooseCaption()
    {
        var none = ("", Statistic.BlessingCaption.None);
        if (Model is not { roundInfo.BattleId: > 0, duijuInfo.Count: > 0 } table)
            return none;
        var match = table.GetFriendGameSimpleInfo();
        var content = Json.Parse(BlessMgr.Instance.activityConfig.Text("content"));
        var rounds = content.Int("roundResultWin");
        var battle = match.battleId.ToString();
        if (
            rounds < 1
            || Math.Max(match.winNum, match.loseNum) < rounds
            || GameUtils.GetLocalStorage(LocalStorageKey.BlessRoundIconShow) == battle
        )
            return none;
        GameUtils.SetLocalStorage(LocalStorageKey.BlessRoundIconShow, battle);
        return match.loseNum >= rounds
            ? (content.Text("failResultTxt"), Statistic.BlessingCaption.Loser)
            : (content.Text("winResultTxt"), Statistic.BlessingCaption.Winner);
    }
}
