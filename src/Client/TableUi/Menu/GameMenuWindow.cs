using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The table's side menu: its entries slide in from the left one after the other. A touch outside closes it.</summary>
public sealed class GameMenuWindow : BaseWindow
{
    /// <summary>An entry takes this long to slide in, and the next one follows after the delay.</summary>
    const float SlideTime = 0.15f,
        EntryDelay = 0.075f;
    const float ItemHeight = 100,
        TopMargin = 30;

    /// <summary>On a long screen the menu is wider by this, since the left edge may be covered.</summary>
    const float LongScreenMargin = 75;

    /// <summary>How far outside the menu the entries wait, and how far beside it a touch does not close it yet.</summary>
    const float OutsideDistance = 300,
        TouchMargin = 20;

    public Transform bgRect = null!;
    public Button autoBtn = null!,
        settingBtn = null!,
        ruleBtn = null!,
        quitBtn = null!;

    /// <summary>Shows the players in the room on a map.</summary>
    public Button GPSBtn = null!;

    /// <summary>Where the entries come to rest.</summary>
    [SetByCode]
    public float startX = -104;

    Button[] items = [];

    /// <summary>By how much the menu is wider now than in its template.</summary>
    float extraWidth;

    /// <summary>The player closes the menu without having chosen an entry.</summary>
    bool slidesOut;

    public override void InitUI()
    {
        base.InitUI();
        items = [autoBtn, settingBtn, ruleBtn, quitBtn];
        FitWidth();
        this.WhenResized(FitScreen);
    }

    void FitWidth()
    {
        var wanted = App.DeviceManager.GetIsLongDevice() ? LongScreenMargin : 0;
        startX += wanted - extraWidth;
        bgRect.Width += wanted - extraWidth;
        extraWidth = wanted;
    }

    /// <summary>After a resize the entries slide in again, to their new places.</summary>
    void FitScreen()
    {
        if (IsClosing)
            return;
        FitWidth();
        SlideIn();
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        SlideIn();
        Overlay?.header.SetVisible(false);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        Overlay?.header.SetVisible(true);
    }

    /// <summary>Outside touches are handled in <see cref="OnFrame"/>, by their position.</summary>
    public override void OnCloseBkg() { }

    protected internal override bool IsPassing => true;

    protected internal override bool PressClose()
    {
        SlideOut();
        return true;
    }

    protected override void OnFrame()
    {
        var input = Stage.Host.Input;
        if (IsClosing || !input.PrimaryDown)
            return;
        var fromLeft = Stage.Single<FlatWorld>().ToPlane(input.Pointer).X + App.DeviceManager.GetScreenWidth() / 2;
        if (fromLeft > bgRect.Width + TouchMargin)
            SlideOut();
    }

    /// <summary>The entries take presses at once, also while they slide.</summary>
    void SlideIn()
    {
        ClearSequences();
        autoBtn.Object.SetActive(GameUtils.GetHomeType() is not (HomeType.None or HomeType.FriendGame));
        GPSBtn.Object.SetActive(Model?.homeInfo != null); // a friend match that is over has no room any more
        var y = bgRect.Height / 2 - TopMargin - ItemHeight / 2;
        foreach (var item in items.Where(item => item.Object.ActiveSelf))
        {
            item.Transform.LocalPosition = new Vector3(OutsideOf(item), y, 0);
            y -= ItemHeight;
        }
        Slide(_ => startX);
        FadeIn(Sheet);
    }

    void SlideOut()
    {
        slidesOut = true;
        Leave();
    }

    /// <summary>The menu counts as closed from the beginning, so that nothing below has to wait for the entries to be gone.</summary>
    public override void CloseAction(Action done)
    {
        if (!slidesOut)
        {
            base.CloseAction(done);
            return;
        }
        Sheet.BlocksPresses = false;
        var before = Slide(OutsideOf);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(before).Append(Tween.FadeGroup(Sheet, 0, SlideTime)).AppendCallback(done));
    }

    float OutsideOf(Button item) => -OutsideDistance - bgRect.Width / 2 - item.Transform.Width / 2;

    /// <summary>Slides the entries one after the other, and returns when the last one begins.</summary>
    float Slide(Func<Button, float> goal)
    {
        var delay = -EntryDelay;
        foreach (var item in items.Where(item => item.Object.ActiveSelf))
        {
            delay += EntryDelay;
            AddSequence(Stage.Tweens.Sequence().AppendInterval(delay).Append(Tween.MoveLocalX(item.Transform, goal(item), SlideTime)));
        }
        return delay;
    }

    void Leave() => App.WindowManager.CloseWindow(this);

    // ---- the entries ----

    void OnAutoPlay()
    {
        if (Model is not { } table)
            return;
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetCanOperate() != true)
        {
            GameUtils.ToastTips("正在开局，开始出牌后才能托管");
            return;
        }
        if (TableAutoPlay.HasFinished && Overlay is { autoPlay.IsOn: false })
        {
            GameUtils.ToastTips("您本局已不用出牌，无需托管");
            return;
        }
        if (
            table.GetMyPlayerStatus()
            is not (PlayerStatus.PlayerStatusReady or PlayerStatus.PlayerStatusLoaded or PlayerStatus.PlayerStatusPlaying)
        )
            return;
        MahjongSocketCmd.SetAutoPlay(table.homeInfo?.HomeId ?? 0, !(Overlay?.autoPlay.IsOn ?? false));
        Leave();
    }

    void OnSetting()
    {
        Leave();
        App.WindowManager.Open(WindowConst.SettingWindow);
        Statistic.MenuClick(Statistic.MenuButton.Settings);
        App.LocalStorage.SetBool(LocalStorageKey.NewSceneTip1, true); // for downloaded code; nothing here reads it
    }

    void OnRule()
    {
        if (IsLevel)
            App.WindowManager.Open(WindowConst.RuleWindow);
        else
        {
            var game = PlayerInfoMgr.Instance.GetGameType();
            App.WindowManager.Open(WindowConst.GameRuleWindow, game);
            Statistic.RulesShown(Statistic.RulesButton.Table, game);
        }
        Leave();
        Statistic.MenuClick(Statistic.MenuButton.Rules);
    }

    void OnGPS()
    {
        Leave();
        App.WindowManager.Open(WindowConst.GPSMapNewWindow);
    }

    void OnQuit()
    {
        Leave();
        if (App.ConnManager.GetCurServerType() == ServerType.Normal)
            QuitRoom();
        else
            OnQuitLevel();
        Statistic.MenuClick(Statistic.MenuButton.Quit);
    }

    static void OnQuitLevel()
    {
        if (Model?.homeInfo is not { } room)
        {
            GameUtils.OnDataError();
            return;
        }
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = "确定放弃当前对局，退出房间吗？",
                showSure = true,
                showCancel = true,
                ClickBgClose = false,
                sureFunc = () => MahjongSocketCmd.ReqExitLevel(room.HomeId),
            }
        );
    }

    static void QuitRoom()
    {
        if (Overlay is not { } overlay)
            return;
        Statistic.QuitRoom();
        if (overlay.matchTask.matchTaskInfo is not { } task || !MatchTask.IsCanShowPop)
        {
            overlay.OnExit();
            return;
        }
        // Not before he has read a result, which would close the question or lie below it.
        UnreadResult.Instance.Leave(() => WarnBeforeQuitting(task));
    }

    static void WarnBeforeQuitting(MatchTaskInfo task)
    {
        Statistic.QuitWarningShown();
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = task.QuitWarning,
                sureFunc = () => Statistic.QuitWarningAnswered(stays: true),
                cancelFunc = () =>
                {
                    Overlay?.OnExit();
                    Statistic.QuitWarningAnswered(stays: false);
                },
                cancelLoses = true,
                sureLabel = "再玩一会儿",
                cancelLabel = "残忍离开",
            }
        );
    }
}
