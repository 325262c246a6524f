/*
 * Shows the totals that end a friend match and handles the ways out of it. Open keeps the server's
 * message in data, fills the labels and lets ShowColumns place the players, while subclasses
 * supply the tally lines and the closing function. The buttons later read the same data.
 * OnClickClose and OnLeave both clear the room from the shared table model, so whatever is still
 * needed from it must be read first.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The final result of a friend match: a column per player, and buttons to play again, share, leave or stay.</summary>
public abstract class BaseFriendFinalResultWindow : BaseResultWindow
{
    /// <summary>
    /// Four columns fill the sheet exactly: 4 * 310 = 1240.
    /// </summary>
    const int SheetWidth = 1240,
        ColumnWidth = 310;

    /// <summary>The columns by a player's serial number, less one.</summary>
    public FinalResultColumn[] item = new FinalResultColumn[4];
    public Text Txt_RoundNum = null!,
        Txt_Owner = null!,
        Txt_GameType = null!,
        Txt_HomeId = null!,
        labStart = null!;
    public SceneObject screenShotBtn = null!,
        replayBtn = null!;
    public BlessBuyIcon blessBuyIcon = null!;

    /// <summary>All that can be pressed.</summary>
    public CanvasGroup controls = null!;

    /// <summary>
    /// Starts as an empty message, so the buttons have something to read even if Open got no
    /// result.
    /// </summary>
    Bean_Desk_FinalInfo data = new();
    readonly PressGuard replayPress = new();

    /// <summary>The result controller's function that follows the close button in this family of rules.</summary>
    protected abstract int CloseFunction { get; }

    /// <summary>The lines of a player's tally over the match.</summary>
    protected abstract (string Label, string Count)[] Tally(Bean_Desk_FinalItemInfo entry);

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        App.TicketMgr.GetLastFirstConfig(null); // for the shop, to which an offered blessing may lead
        if (!Args(datas).Require(0, out Bean_Desk_FinalInfo? final))
            return;
        data = final;
        if (Model?.homeInfo is { } room)
        {
            Txt_GameType.Value = "玩法:" + GameUtils.GetCategroyDes((GameType)room.Category);
            Txt_HomeId.Value = "房号:" + data.HomeId;
        }
        labStart.Value = $"开始:{Time(data.BeginTime)}\n结束:{Time(data.EndTime)}";
        ShowColumns();
        GameUtils.ShowBoardCfgPop();
        screenShotBtn.SetActive(WeChatController.Instance.IsWeChatAppInstalled() && GameUtils.isShareOpen());
        replayBtn.SetActive(!IsReplay);
        blessBuyIcon.ShowIcon(false);
        if (!BlessMgr.Instance.CheckShowBless())
            return;
        // Listening comes before the request, so the answer cannot arrive unheard. The icon stays
        // hidden until then.
        ListenOnce(EventConst.BLESS_INFO_UPDATE, OnBlessInfoUpdate);
        BlessMgr.Instance.RequestBlessInfo();

        static string Time(long seconds) => App.DateUtils.GetFormatBySecond(seconds * 1000, DateStyle.DateAndTime);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        // The action sits on a shared manager and would otherwise outlive this window.
        BlessMgr.Instance.buyBlessAction = null;
    }

    /// <summary>The player stays at the table, whose room is gone; the overlay still needs its last state.</summary>
    public override void OnClickClose()
    {
        App.WindowManager.CloseWindow(this);
        if (IsReplay)
            return;
        // Both values must be stored before ForgetRoom, which clears them in the model. A replay
        // has returned by now and keeps its room.
        GameUtils.SetTempData(GameUtils.LastRoom, Model?.homeInfo);
        GameUtils.SetTempData(GameUtils.LastSeats, Model?.partnerList);
        ForgetRoom();
        AskResults(CloseFunction);
        Overlay?.RoomGone();
    }

    void ShowColumns()
    {
        foreach (var column in item)
            column.Object.SetActive(false);
        var count = data.ItemList.Count;
        // The width left over is split into equal gaps, one more than there are columns, in whole
        // numbers. Two columns give (1240 - 620) / 3 + 310 = 516, which puts their centres at -258
        // and 258; four give 310, with centres from -465 to 465.
        var step = (SheetWidth - ColumnWidth * count) / (count + 1) + ColumnWidth;
        // DefaultIfEmpty yields 0 for an empty list, where Max alone would throw.
        var best = data.ItemList.Select(entry => entry.Point).DefaultIfEmpty().Max();
        for (var i = 0; i < count; i++)
        {
            var entry = data.ItemList[i];
            // The serial number picks the column object, but the place in the list sets its
            // position. An entry with a number outside the array is skipped and leaves its place
            // blank.
            if (item.ElementAtOrDefault(entry.SerialNumber - 1) is not { } column)
                continue;
            var isOwner = entry.Uid == Model?.homeInfo?.OwnerUid;
            column.Show(Model?.GetPartnerInfo(entry.Uid), entry.Point, Tally(entry), isOwner);
            // Players who tie for the highest total are all crowned; if nobody is above zero,
            // nobody is.
            column.ShowCrown(best > 0 && entry.Point == best);
            App.DisplayUtils.SetLocalPosX(column.Transform, (i + 0.5f) * step - count * step / 2f);
            if (!isOwner)
                continue;
            Txt_RoundNum.Value = $"局数:{data.CurRound}/{data.TotalRound}";
            // Reads the name that Show has just written, so it is empty if the owner is no longer
            // seated.
            Txt_Owner.Value = "房主:" + column.NickName.Value;
        }
    }

    /// <summary>
    /// Changes the table model that other views share, not just this window.
    /// </summary>
    static void ForgetRoom()
    {
        if (Model is not { } table)
            return;
        table.homeInfo = null;
        table.ResetPartnerListInfo(null);
    }

    void OnBlessInfoUpdate(object? body) => blessBuyIcon.ShowIcon(true);

    void OnReplay()
    {
        // A refused press neither asks for a new match nor counts in the statistics.
        if (!replayPress.Accept())
            return;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendReplay, data.HomeId);
        Statistic.FinalResultReplay();
    }

    void OnLeave()
    {
        // While a recording is open, its own exit takes over, so the room is not cleared here and
        // no leave is reported.
        if (App.WindowManager.GetWindow<RecordWindow>(WindowConst.Record) is { } replay)
        {
            replay.OnExitBtn();
            return;
        }
        ForgetRoom();
        PlayerInfoMgr.Instance.EnterHall(showHistory: data.CurRound > 0); // only finished rounds are in the records
        Statistic.FinalResultLeave();
    }

    void OnPopScore()
    {
        Statistic.FinalResultScore();
        StartRoutine(ShareUtils.ShareScreen(Stage, controls));
    }

    /// <summary>
    /// Indexes the array directly, so it counts from 0, unlike the serial number.
    /// </summary>
    void OnClickAvatar(int column) => OpenPlayerCard(item[column].Player);
}
