using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The result of one round in a friend room: title, a row per player, the buttons and the countdown to the next round.</summary>
public abstract partial class BaseRoundResultWindow : BaseResultWindow
{
    const float FirstRowY = 180,
        RowPitch = 130;
    const int Seats = 4;

    /// <summary>The rows by <see cref="Direction"/>; index 0 is empty.</summary>
    public FriendResultRow?[] group = new FriendResultRow?[Seats + 1];
    public Transform rows = null!;
    public Image imgResult = null!,
        TitleBg1 = null!,
        TitleBg2 = null!;
    public Button BtnCloseBg = null!;
    public SceneObject btnReplay = null!,
        btnSummary = null!,
        btnClose = null!;
    public Text replayTxt = null!;

    protected Push_Desk_RoundEndInfo data = new();

    readonly PressGuard continuePress = new();
    int time;
    Routine? timer;

    /// <summary>The result controller's function that opens the final result of this family of rules.</summary>
    protected abstract int FinalResultFunction { get; }

    protected abstract int RoundNum { get; }

    /// <summary>Sets the title and fills a row for every seated player.</summary>
    protected abstract void ShowRound();

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        App.TicketMgr.GetLastFirstConfig(null); // for the shop, to which an offered blessing may lead
        if (IsReplay)
            KeepInFront(WindowConst.FinalResult);
        // Not voting counts as consent, so the vote must stay accessible.
        KeepInFront(WindowConst.DisbandVote);
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.OnCheckUnready();
        if (!Args(datas).Require(0, out Push_Desk_RoundEndInfo? end))
            return;
        data = end;
        foreach (var row in group)
            row?.Object.SetActive(false);
        ShowRound();
        StackRows();
        btnReplay.SetActive(!data.IsFinal);
        btnClose.SetActive(!data.IsFinal);
        btnSummary.SetActive(data.IsFinal);
        Overlay?.roundEnd.HideStartBtn(); // a reveal that was cut short has left it there
        StartCountdown();
        RequestBlessing();
    }

    /// <param name="datas">With false the table does not get its start button.</param>
    public override void Close(object?[] datas)
    {
        BlessMgr.Instance.buyBlessAction = null;
        StopCountdown();
        if (!data.IsFinal && datas is not [false, ..] && !IsReplay)
            Overlay?.roundEnd.ShowStartBtn(time);
        base.Close(datas);
    }

    /// <summary>Whose gain or loss decides the title: the local player, or the dealer for someone who only watches.</summary>
    protected static long Viewer(IDictionary<long, Bean_Card_HandCardLineInfo> hands, long dealer) =>
        hands.ContainsKey(GameContext.Uid) ? GameContext.Uid : dealer;

    protected void ShowTitle(bool drawn, long income)
    {
        var won = !drawn && income > 0;
        imgResult.Sprite =
            drawn ? "hy_lj"
            : won ? "hy_gxhs"
            : income < 0 ? "hy_yhsl"
            : "title_even";
        imgResult.Transform.Width = imgResult.NaturalSize.X;
        imgResult.Transform.Height = imgResult.NaturalSize.Y;
        TitleBg1.Sprite = won ? "result_bg_title_win" : "result_bg_title_lose";
        TitleBg2.Sprite = won ? "result_pic_title_win" : "result_pic_title_lose";
        BtnCloseBg.Sprite = won ? "result_btn_return_win" : "btn_return";
    }

    protected FriendResultRow? RowOf(long uid) => group[(int)(Model?.GetPlayerRelativeDirection(uid) ?? Direction.Unknown)];

    void StackRows()
    {
        var shown = group.OfType<FriendResultRow>().Where(row => row.Object.ActiveSelf).ToList();
        for (var i = 0; i < shown.Count; i++)
            App.DisplayUtils.SetLocalPosY(shown[i].Transform, FirstRowY - i * RowPitch);
        // Fewer than four rows stand in the middle.
        App.DisplayUtils.SetLocalPosY(rows, (shown.Count - Seats) * RowPitch / 2);
    }

    void StartCountdown()
    {
        StopCountdown();
        time = SecondsToNextRound(data);
        timer = StartRoutine(CountToNextRound());
    }

    /// <summary>Nothing is sent at zero: the server starts the next round.</summary>
    IEnumerator CountToNextRound()
    {
        yield return Countdown.Run(time, ShowTime, last: 0);
        SetNextRemainText("");

        void ShowTime(int left)
        {
            time = left;
            SetNextRemainText($"({left})");
        }
    }

    void StopCountdown()
    {
        timer?.Stop();
        timer = null;
    }

    void SetNextRemainText(string seconds) => replayTxt.Value = IsReplay ? "关闭" : "继续游戏" + seconds;

    void OnNextRound()
    {
        // In a replay there is no room to send an answer to.
        if (IsReplay)
            OnClickClose();
        else if (continuePress.Accept())
            AskResults(ResultConst.FriendNextRound);
    }

    void OpenFinalResult() => AskResults(FinalResultFunction, data.FinalInfo);

    void OnClickAvatar(int direction) => OpenPlayerCard(group[direction]?.Player);
}
