using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// The result of a coin round: each player's coins, the payments behind them, and the buttons to go on. The newer and the older
/// windows share this layout and differ in their colours and offers.
/// </summary>
public abstract partial class BaseGoldResultWindow : BaseResultWindow
{
    /// <summary>The number of the row for the only opponent in a game for two.</summary>
    const int OnlyOpponent = 4;

    /// <summary>The rows of a table of four by <see cref="Direction"/>, less one, and then <see cref="OnlyOpponent"/>.</summary>
    public ResultRow[] rows = new ResultRow[5];

    /// <summary>Says that the win was capped by the player's own coins.</summary>
    public SceneObject tip = null!;

    /// <summary>The round's end; null only before the first opening.</summary>
    protected Push_Desk_RoundEndInfo data = null!;
    protected CoinRound round = new();

    /// <summary>The game that was played.</summary>
    protected int category;

    /// <summary>What the local player won or lost.</summary>
    protected long myMoney;

    readonly PressGuard continuePress = new();

    /// <summary>Row height when only two play.</summary>
    protected virtual float RowOfTwo => 148;

    int CloseFunction =>
        GameUtils.GetPlayType((GameType)category) == PlayType.AreaSc ? ScmjResultConst.CloseResult : ResultConst.CloseResult;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ResetUi();
        App.WindowManager.Close(WindowConst.ClaimReward);
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.OnCheckUnready();
        if (!Args(datas).Require(0, out Push_Desk_RoundEndInfo? end))
            return;
        if (data == null) // opened again, it is there already
            RiseIn();
        data = end;
        category = Room?.category ?? Model?.homeInfo?.Category ?? 0;
        round = CoinRound.Of(end, category);
        if (round.Own is not { } own)
        {
            Log.Warn($"The result of round {Model?.roundInfo?.RoundId} says nothing about the player.");
            OnClose();
            return;
        }
        myMoney = own.Coins;
        ShowRows();
        ShowOwn(own);
        ShowDetail(FirstShown(own));
        PlayResultEffect();
        DrawVideoBtn();
        AddSequence(Stage.Tweens.Sequence().AppendInterval(OfferDelay).AppendCallback(OpenOffer));
    }

    /// <summary>True if there is nothing new in this result. Opened again, the window would repeat its animation, sounds and offers.</summary>
    public bool Shows(Push_Desk_RoundEndInfo? end) => Equals(data, end);

    /// <summary>Clears the last round: after a reconnect the open window is opened again.</summary>
    void ResetUi()
    {
        ClearSequences();
        counting?.Stop();
        hasUpdateDetail.Clear();
        App.DisplayUtils.RemoveAllChild(board);
        foreach (var row in rows)
            row.Object.SetActive(false);
    }

    int SlotOf(Direction seat) => round.Shares.Count == 2 && seat == Direction.Top ? OnlyOpponent : (int)seat - 1;

    void ShowRows()
    {
        var two = round.Shares.Count == 2;
        foreach (var share in round.Shares)
        {
            if (
                Model is not { } model
                || model.GetPartnerInfo(share.Uid) is not { } player
                || model.GetPlayerRelativeDirection(share.Uid) is var seat && seat == Direction.Unknown
            )
                continue;
            var row = rows[SlotOf(seat)];
            row.Object.SetActive(true);
            if (two)
                row.Transform.Height = RowOfTwo;
            row.Show(player, share, round, category, LookOf(share, seat == Direction.Front));
            row.OnDetail.RemoveAllListeners();
            row.OnDetail.AddListener(() => ShowPopDetail(seat));
            row.OnAvatar.RemoveAllListeners();
            row.OnAvatar.AddListener(() => OnClickAvatar(seat));
        }
    }

    void OnClickAvatar(Direction dir) => OpenPlayerCard(Model?.GetPartnerInfoByDirection(dir));

    protected abstract RowLook LookOf(CoinShare share, bool own);

    protected ResultRow? RowOf(long uid) => rows.FirstOrDefault(row => row.Object.ActiveSelf && row.Player?.Uid == uid);

    protected virtual bool CountsAsLoss(CoinShare own) => own.FanNum < 0;

    protected virtual void ShowOwn(CoinShare own)
    {
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { } game)
            game.GameResult = CountsAsLoss(own) ? GameController.Lost : GameController.WonOrEven;
        tip.SetActive(own.WinOverHoldCoin);
        App.AudioManager.PlaySound(own.FanNum < 0 ? AudioPath.Gamelose : AudioPath.Gamewin);
    }

    // ---- continue buttons ----

    /// <summary>Plays the next round with the same players.</summary>
    protected void OnNextRound() => GoOn(GoldEnterType.NextRound, sameTable: true);

    /// <summary>Plays the next round at another table.</summary>
    protected void OnChangeDesk() => GoOn(GoldEnterType.ChangeDesk, sameTable: false);

    protected virtual bool UsesNewQuickStart => true;

    void GoOn(GoldEnterType enter, bool sameTable)
    {
        if (Room is not { } room || !continuePress.Accept())
            return;
        Statistic.NextMatch(room);
        NextMatch.CloseSichuanResult();
        NextMatch.Start(enter, sameTable, UsesNewQuickStart);
    }

    /// <summary>Back to the hall.</summary>
    protected void OnLeave()
    {
        if (!continuePress.Accept())
            return;
        if (Overlay is { } overlay)
            overlay.matchTask.EmptyBefore(Quit);
        else
            Quit();

        static void Quit() => GameUtils.HomeQuit(false);
    }

    /// <summary>Back to the table, whose buttons offer the same.</summary>
    protected void OnClose() => AskResults(CloseFunction);
}
