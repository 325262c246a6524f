using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The vote on ending a friend match early. All votes are visible; not voting in time counts as agreeing.</summary>
public sealed class DisbandVoteWindow : BaseWindow
{
    /// <summary>Seconds for which a refusal is seen at its seat before the window closes, and for which the notice then stays.</summary>
    const float RefusalSeen = 0.5f,
        NoticeTime = 3;
    const string Agreed = "您已同意，等待其他玩家做出选择";

    public Text labTitle = null!,
        tip = null!,
        agreeTip = null!;
    public SceneObject btnYes = null!,
        btnNo = null!;
    public Transform seatRow = null!;
    public Template seatTemplate = null!;

    readonly Dictionary<long, VoteSeat> seats = [];

    /// <summary>The end of the vote in real time. Whoever has not voted by then agrees.</summary>
    double end;

    /// <summary>What follows the seconds that are left, and the dots that show that the vote goes on.</summary>
    string tipStr = "",
        labChange = ".";
    Routine? timer,
        delayCloseCor;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ClearCor();
        if (!Args(datas).Require(0, out Bean_Home_DisbandApplyInfo? vote))
            return;
        SeatPlayers();
        labTitle.Value =
            vote.Sender == GameContext.Uid
                ? "您的请求已发送，所有玩家同意后才能解散房间。"
                : $"玩家{Highlighted($" [{Text.Literal(NameOf(vote.Sender))}] ")}申请解散房间，您是否同意？";
        UpdateUI(vote);
        App.WindowManager.Close(WindowConst.ClaimReward);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        ClearCor();
    }

    /// <summary>A tap on the background does not close the vote.</summary>
    public override void OnCloseBkg() { }

    void SeatPlayers()
    {
        App.DisplayUtils.RemoveAllChild(seatRow);
        seats.Clear();
        foreach (var player in Model?.partnerList ?? [])
        {
            var seat = seats[player.Uid] = seatTemplate.Instantiate<VoteSeat>(seatRow);
            seat.IconBase.SetData(player);
            seat.NameText.Value = player.Nickname;
        }
    }

    public void UpdateUI(Bean_Home_DisbandApplyInfo vote)
    {
        timer ??= StartRoutine(OnTimer());
        end = Stage.Clock.RealTime + vote.RemainTime / 1000;
        var voted = vote.Feedback.ContainsKey(GameContext.Uid);
        foreach (var (uid, agrees) in vote.Feedback)
            seats.GetValueOrDefault(uid)?.Show(agrees);
        var refuser = vote.Feedback.LastOrDefault(answer => !answer.Value).Key; // 0: nobody has refused
        agreeTip.Object.SetActive(voted && refuser == 0);
        // In a replay a tap would send a real vote.
        var canVote = !voted && !IsReplay;
        btnYes.SetActive(canVote);
        btnNo.SetActive(canVote);
        tipStr = voted ? "后未做选择的玩家将默认同意" : "后自动同意";
        Write();
        if (refuser == 0)
            return;
        delayCloseCor?.Stop();
        delayCloseCor = StartRoutine(OnDelayClose(NameOf(refuser)));
    }

    IEnumerator OnTimer()
    {
        while (true)
        {
            yield return GetWaitForSeconds(1);
            labChange = labChange.Length > 2 ? "." : labChange + ".";
            Write();
        }
    }

    IEnumerator OnDelayClose(string playerName)
    {
        yield return GetWaitForSeconds(RefusalSeen);
        // Show the message first: closing the window stops this coroutine.
        GameUtils.ToastTips($"解散失败，玩家 {Text.Literal(playerName)} 不同意解散", NoticeTime);
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.CloseDisbandVote);
    }

    void Write()
    {
        tip.Value = $"（{Math.Round(Math.Max(0, end - Stage.Clock.RealTime))}秒{tipStr}）";
        agreeTip.Value = Agreed + labChange;
    }

    void ClearCor()
    {
        timer?.Stop();
        delayCloseCor?.Stop();
        timer = delayCloseCor = null;
    }

    static string NameOf(long uid) => Model?.GetPartnerInfo(uid)?.Nickname ?? "";

    void OnAgree() => Vote(true);

    void OnDisagree() => Vote(false);

    /// <summary>The window changes only when the server's next push arrives.</summary>
    static void Vote(bool agree)
    {
        if (Model?.homeInfo is { } room)
            MahjongSocketCmd.ReqDisassembleVote(room.HomeId, agree);
    }
}
