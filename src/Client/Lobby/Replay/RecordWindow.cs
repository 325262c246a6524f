using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>The replay player shown over the table. This file: opening, the players' names, and leaving.</summary>
public sealed partial class RecordWindow : BaseWindow
{
    const float BarHeight = 126,
        BackgroundHeight = 110;

    public Button backwardBtn = null!,
        forwardBtn = null!,
        playBtn = null!,
        exitBtn = null!,
        returnBtn = null!;
    public Transform blackBg = null!;

    static RecordManager Replay => RecordManager.Instance;
    static ReplayReturn Return => App.HistoryRecordManager.ReplayReturn;

    public override void InitUI()
    {
        base.InitUI();
        CloseRView();
        foreach (var seat in GameUtils.GetDirectionArray())
            ActionPanelOf(seat)!.InitSpine();
        Reset();
        FitScreen();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Listen(HttpMsg.HttpGetUserInfoList, OnUserList);
        this.WhenResized(FitScreen);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        MahjongHttpCmd.GetUserInfoList(Replay.uids);
        DrawUI();
        FillRoundList();
        ShowTableMarks();
        Replay.recordIndex = 0;
        // Without round details to go back to, both buttons would lead to the list.
        returnBtn.Object.SetActive(Return.ToDetails);
    }

    /// <summary>Only the two leave buttons end a replay.</summary>
    public override void OnClickClose() { }

    /// <summary>The player may also leave for a friend's room, at whose table nothing may be played back.</summary>
    public override void Close(object?[] data)
    {
        base.Close(data);
        Stop();
    }

    void DrawUI()
    {
        (isPlaying, totalFrame) = (false, Replay.UiTotal() - 1);
        curFrame = 0;
        (gBkg.Transform.Height, blackBg.Height) = (BarHeight, BackgroundHeight);
        HideRoundList();
    }

    void FitScreen()
    {
        slide?.Kill();
        gBkg.Transform.LocalPosition = new(0, BarY, 0);
        gBkg.Alpha = isGroupShow ? 1 : 0;
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            InitActionPanel(seat);
            InitCardSelectPanel(seat);
        }
        UpdateProgress();
    }

    static void CloseRView() =>
        TableNow.Close(
            WindowConst.Result,
            WindowConst.NewResult,
            WindowConst.Result2Player,
            WindowConst.RoundKaiMa,
            WindowConst.JihuKaima,
            WindowConst.RoundResult,
            WindowConst.FinalResult,
            WindowConst.ScmjFinalResult,
            WindowConst.ScmjRoundResult,
            WindowConst.ScmjRoundChaJiao,
            WindowConst.DisbandVote,
            WindowConst.LiuJuWindow,
            WindowConst.BigWinShareWindow
        );

    // ---- the players ----

    /// <summary>A recording holds only the players' ids.</summary>
    void OnUserList(object? answer)
    {
        if (Model is not { } model)
            return;
        foreach (var user in Json.Parse(answer).Get("data").Items("userInfoList"))
        {
            var (uid, picture, name) = (user.Long("uid"), user.Text("avtarUrl"), user.Text("nickname"));
            if (model.GetPartnerInfo(uid) is { } seat)
                (seat.AvtarUrl, seat.Nickname) = (picture, name);
            if (model.GetPlayerInfoByUid(uid) is { } player)
                (player.AvtarUrl, player.Nickname) = (picture, name);
        }
        ShowTableMarks();
    }

    static void ShowTableMarks()
    {
        if (Overlay is not { } overlay || Model?.wallInfo is not { } wall)
            return;
        overlay.seats.ShowPartners();
        overlay.wallCount.Show(wall.RemainCardNum);
        overlay.dealer.Show();
        overlay.wildTiles.DisplayGhostCard(wall.GhostList);
    }

    // ---- leaving ----

    /// <summary>Back to where the replay was started, which may be the match's round details.</summary>
    public void OnExitBtn()
    {
        Inner();
        App.WindowManager.Close(WindowConst.Record);
    }

    /// <summary>Back to the list of records.</summary>
    public void OnReturnBtn()
    {
        Inner();
        Return.ToDetails = false;
    }

    /// <summary>
    /// Leaves when the chosen round cannot be shown. A toast would vanish with the scene, so the reopened records show the reason.
    /// </summary>
    public void LeaveBecause(string reason)
    {
        Return.Notice = reason;
        OnExitBtn();
    }

    /// <summary>Leaves for the lobby, as both buttons do.</summary>
    void Inner()
    {
        if (App.SceneController.IsChanging)
            return;
        Stop();
        CloseRView(); // while it is still a replay: these windows offer the next round as they close
        Model?.homeInfo?.HomeType = (int)HomeType.None;
        Model?.roundStatus = ERoundStatus.Idle;
        // The tiles stay: the lobby fades in over them.
        HideRoundList();
        GameUtils.replayInfoFromQun = null;
        var session = PlayerInfoMgr.Instance;
        session.isInResult = false;
        var lastGame = (GameType)session.loginData.lastGame;
        session.SetGameType(lastGame != 0 ? lastGame : QuickStartNewMgr.Instance.GetQuickTypeByDefault(), false);
        RestoreCategory();
        session.EnterHall();
    }

    static void RestoreCategory() => PlayerInfoMgr.Instance.curServerConfigInfo?.category = Replay.lastCategory;
}
