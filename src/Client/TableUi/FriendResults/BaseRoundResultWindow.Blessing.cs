using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The offer of a blessing for the next round, with a caption after several wins or losses.</summary>
public abstract partial class BaseRoundResultWindow
{
    public BlessBuyIcon blessBuyIcon = null!;

    /// <summary>For analytics: "0" no caption, "1" the winner's, "2" the loser's.</summary>
    string eventWordValue = "";

    /// <summary>Reports an attempt to bless from this window.</summary>
    public void OnClickBless(bool result) => ReportBlessing("2", result);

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
        if (!this.IsAlive())
            return;
        blessBuyIcon.ShowIcon(!data.IsFinal && BlessItemData.curInfo?.RoundNum < RoundNum);
        (var caption, eventWordValue) = ChooseCaption();
        blessBuyIcon.ShowWord(caption);
        ReportBlessing("1", true);
    }

    /// <summary>A match shows a caption once.</summary>
    static (string Caption, string Kind) ChooseCaption()
    {
        var none = ("", "0");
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
        return match.loseNum >= rounds ? (content.Text("failResultTxt"), "2") : (content.Text("winResultTxt"), "1");
    }

    void ReportBlessing(string action, bool succeeded) =>
        Statistic.BlessEvent((int)StatisticEnum.BlessRoundWord, "", eventWordValue, action, succeeded ? "1" : "0", "", "", "");
}
