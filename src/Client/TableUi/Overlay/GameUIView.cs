using System.Diagnostics;
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// The 2D overlay of the table: seats, marks and buttons. It keeps no table state: every refresh reads the model. A concern is an
/// <see cref="OverlayElement"/>, or a file of this class.
/// </summary>
public partial class GameUIView : BaseView
{
    const float NarrowScreen = 1.4333334f,
        TipTime = 5;

    public Grid placeBg = null!;

    /// <summary>The room plate's second line: the stake and the connection, of which a level shows neither.</summary>
    public SceneObject stakeLine = null!;
    public Text placeTxt = null!,
        scoreTxt = null!;

    /// <summary>The highest win of the round, in multiples.</summary>
    [SetByCode]
    public int maxCrzayHuScore;

    /// <summary>Tells that the vibration on a win can be switched off.</summary>
    public SceneObject HuVibratorTip = null!;

    readonly long born = Stopwatch.GetTimestamp();
    OverlayElement[] elements = [];
    BaseGameUIViewCompt? compt;

    /// <summary>Time from creation to the end of the first opening.</summary>
    TimeSpan? initTime;

    public override ViewConst GetViewKey() => ViewConst.GameUI;

    // ---- life cycle ----

    protected override void OnCreate()
    {
        base.OnCreate();
        elements = [.. Object.GetComponentsInChildren<OverlayElement>(inactive: true)];
        LoadCompt(null);
        Listen(ComptMsg.LOAD_COMPT, LoadCompt);
        Stage.Single<FlatWorld>().Resized.AddListener(FitScreen);
        Reset(false);
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { } logic)
            logic.leaveByChangeSkin = false;
    }

    /// <summary>Runs whenever the table logic shows the view, so it rebuilds everything.</summary>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        GameUtils.roomId = 0;
        if (App.NoticeManager.realNameInfo == null)
            App.NoticeManager.GetRealNameInfo();
        Reset(false);
        UpdateUI();
        ScmjGroup.SetActive(false);
        FitScreen();
        foreach (var element in elements)
            element.Open();
        Android.SendToJava(AndroidType.ClearBannerAd);
        MingPaiIcon.SetActive(false);
        if (
            Model is { MingPaiHandCardMaps: { } open } table
            && table.MingPaiDirList.Contains(Direction.Front)
            && open.ContainsKey(Direction.Front)
        )
        {
            UpdateAvatarFrame(table.MingPaiDirList);
            MingPaiIcon.SetActive(true);
        }
        ShowVibrationTipOnce();
        initTime ??= Stopwatch.GetElapsedTime(born);
        Statistic.GameScene3DInit(((long)initTime.Value.TotalMilliseconds).ToString());
        App.PopWindowManager.HandlePushMessage();
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (IsGoing)
            return;
        ResetOfflineIcon();
        ResetOnlineIcon();
    }

    /// <summary>The scene is being destroyed, children first.</summary>
    internal bool IsGoing => !seats.IsAlive();

    public override void ClearSequences()
    {
        base.ClearSequences();
        foreach (var element in elements)
            element.ClearSequences();
    }

    public void SetVisible(bool flag) => Object.SetActive(flag);

    protected override void OnDestroy()
    {
        Stage.Single<FlatWorld>().Resized.RemoveListener(FitScreen);
        base.OnDestroy();
    }

    internal static bool IsNarrow => App.DeviceManager.GetScreenWidth() / App.DeviceManager.GetScreenHeight() <= NarrowScreen;

    /// <summary>For the badges at the left edge. On a narrow screen the left player's won tiles reach the edge at half height.</summary>
    internal static float LeftEdgeHeight => IsNarrow ? 132 : 10;

    void FitScreen()
    {
        placeBg.Columns = IsNarrow ? 2 : 1; // in one line it ends above the far melds
        foreach (var element in elements)
            element.FitScreen();
        // Both follow the seats.
        MingPaiIcon.Transform.AnchoredPosition = seats.frontIcon.Transform.AnchoredPosition + new Vector2(-13, 38);
        (GetCompt() as ScmjGameUIViewCompt)?.FitScreen();
    }

    /// <summary>Once, after the first win.</summary>
    void ShowVibrationTipOnce()
    {
        if (GameUtils.GetLocalStorage("HuEffect") != "1" || GameUtils.GetLocalStorage("HuEffectTip") != "")
            return;
        GameUtils.SetLocalStorage("HuEffectTip", "1");
        ShowForAWhile(HuVibratorTip, TipTime);
    }

    // Not one of the view's sequences: opening the view again stops those, which would leave the tip standing.
    internal void ShowForAWhile(SceneObject tip, float seconds)
    {
        tip.SetActive(true);
        InvokeLater(() => tip.SetActive(false), seconds);
    }

    // ---- reset and refresh ----

    /// <param name="ignoreIcon">Changes nothing.</param>
    public void Reset(bool ignoreIcon)
    {
        ResetOnlineIcon();
        ReadyIconVisible(false);
        foreach (var element in elements)
            element.Reset();
        ClearEndState();
        ClearScmj();
        SetVisible(true);
        GetCompt()?.Reset();
        HideAllAvatarFrame();
        maxCrzayHuScore = 0;
        MingPaiIcon.SetActive(Model?.MingPaiDirList.Contains(Direction.Front) == true);
        App.MessageCenter.Dispatch(EventConst.UpdateHandCardEffect, 0);
    }

    /// <summary>Refreshes the whole overlay from the model.</summary>
    public void UpdateUI()
    {
        levelAvatarGroup.Refresh();
        UpdatePlace();
        if (IsAmongFriends)
        {
            if (Model is { partnerList.Length: > 0 })
                UpdatePartnerInfo();
            else
                UpdatePlayerInfo();
            if (IsFriendRoom)
                UpdateFriends();
        }
        else
        {
            UpdatePartnerInfo();
            ReqRobotRecordInfo();
        }
        UpdateRoundBtn();
        GetCompt()?.UpdateUI();
        startTips.CheckShowStartTips();
    }

    /// <summary>Before the deal: who has come into the room, and who is ready.</summary>
    void UpdatePlayerInfo()
    {
        foreach (var direction in GetDirectionArray())
            seats.ShowGuest(direction);
        freindUIGroup.UpdateReadyBtn();
        GetCompt()?.UpdateReadyBtn();
        UpdateReadyIcon(Direction.Unknown);
    }

    void UpdateFriends()
    {
        if (Model?.homeInfo is not { } room)
            return;
        foreach (var player in room.JoinPlayerMap.Values.ToArray())
            ShowOffline(player, false);
        extendMatch.ResumeVote(room.ExtendMatchApplyInfo);
    }

    /// <summary>Shows the game's name, and the stake or the room number.</summary>
    void UpdatePlace()
    {
        placeTxt.Value = GameUtils.GetCategroyDes(
            Model?.homeInfo is { } room ? (GameType)room.Category : PlayerInfoMgr.Instance.GetGameType()
        );
        View?.UpdateBaseScore();
        scoreTxt.Value = View?.StakeText ?? "";
        scoreTxt.Object.SetActive(scoreTxt.Value.Length > 0);
        stakeLine.SetActive(!IsLevel);
    }

    /// <summary>Requests the opponents' records.</summary>
    void ReqRobotRecordInfo()
    {
        if (!IsCoinMatch || Model?.partnerList is not { } seats)
            return;
        long[] others = [.. seats.Select(seat => seat.Uid).Where(uid => uid != GameContext.Uid), 0, 0, 0];
        App.RobotInfoManager.ReqRobotRecordInfo(others[0], others[1], others[2]);
    }

    // ---- the component of the play area ----

    public virtual BaseGameUIViewCompt? GetCompt() => compt;

    void LoadCompt(object? ignored)
    {
        if (compt != null)
        {
            if (compt.IsAvailableForGame())
                return;
            BaseCompt.DestroyCompt(compt);
            compt = null;
        }
        if (GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) == PlayType.AreaSc)
            compt = BaseCompt.CreateCompt<ScmjGameUIViewCompt>(Object);
    }

    /// <summary>Drops a dragged tile back into the hand.</summary>
    public static void TouchItem() => App.MessageCenter.Dispatch(EventConst.HIDE_DRAG_CARD);
}
