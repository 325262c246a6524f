using System.Diagnostics;

namespace Lumora.Client.TableUi;

/// <summary>
/// The 2D overlay of the table: seats, marks and buttons. Each is an <see cref="OverlayElement"/>, which this view finds and calls. They
/// keep no table state: every refresh reads the model.
/// </summary>
public partial class GameUIView : BaseView
{
    const float FadeTime = 0.3f;

    /// <summary>The highest win of the round, in multiples.</summary>
    [SetByCode]
    public int maxCrzayHuScore;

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
        this.WhenResized(FitScreen);
        Reset(false);
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { } logic)
            logic.leaveByChangeSkin = false;
    }

    /// <summary>Runs whenever the table logic shows the view, so it rebuilds everything.</summary>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        GameUtils.roomId = 0; // the player has arrived: there is no attempt to join that could be repeated
        if (App.NoticeManager.realNameInfo == null)
            App.NoticeManager.GetRealNameInfo();
        Reset(false);
        UpdateUI();
        FitScreen();
        foreach (var element in elements)
            element.Open();
        Android.SendToJava(AndroidType.ClearBannerAd);
        initTime ??= Stopwatch.GetElapsedTime(born);
        Statistic.GameScene3DInit(((long)initTime.Value.TotalMilliseconds).ToString());
        App.PopWindowManager.HandlePushMessage();
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (IsGoing)
            return;
        seatBadges.HideOffline();
        seatBadges.HideReturn();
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

    /// <summary>Shows the overlay gradually, as the camera arrives at the table.</summary>
    public void FadeIn()
    {
        SetVisible(true);
        var group = Object.GetComponent<CanvasGroup>() ?? Object.AddComponent<CanvasGroup>();
        group.Alpha = 0;
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(group, 1, FadeTime)));
    }

    void FitScreen()
    {
        foreach (var element in elements)
            element.FitScreen();
        GetCompt()?.FitScreen(); // after the seats, which it follows
    }

    // ---- reset and refresh ----

    /// <param name="ignoreIcon">Changes nothing.</param>
    public void Reset(bool ignoreIcon)
    {
        foreach (var element in elements)
            element.Reset();
        SetVisible(true);
        GetCompt()?.Reset();
        maxCrzayHuScore = 0;
        App.MessageCenter.Dispatch(EventConst.UpdateHandCardEffect, 0);
    }

    /// <summary>The local player is ready for the next round: puts away what the last one has left.</summary>
    public void OkToclear()
    {
        roundEnd.HideStartBtn();
        roundEnd.HideLeaveBtn();
        autoPlay.autoPlayNode.SetActive(false);
        dealer.Reset();
        seats.HideWins();
        wildTiles.Reset();
        laidAside.Reset();
        passedWins.ClearCount();
        turnLight.Hide();
    }

    /// <summary>Leaves the player what still makes sense after a friend match: who played, by which rules, and the way out.</summary>
    public void RoomGone()
    {
        foreach (var element in elements)
            element.RoomGone();
    }

    /// <summary>Shows whose turn it is, and who deals.</summary>
    public void ShowLight(Direction direction)
    {
        dealer.Show();
        turnLight.Show(direction);
    }

    /// <summary>Shows the tiles laid aside and the wins let pass.</summary>
    /// <param name="isNeedRdm">Announce the local player's.</param>
    public void OnShowHongzhong(bool isNeedRdm)
    {
        laidAside.Restore(announce: isNeedRdm);
        passedWins.Restore(glowOnly: isNeedRdm);
    }

    /// <summary>The menu's way out of the table.</summary>
    public void OnExit() => TableExit.Leave(earlyFinish);

    /// <summary>Refreshes the whole overlay from the model.</summary>
    public void UpdateUI()
    {
        foreach (var element in elements)
            element.Refresh();
        GetCompt()?.UpdateUI();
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
