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

    /// <summary>Where the entries come to rest.</summary>
    [SetByCode]
    public float startX = -104;

    Button[] items = [];

    /// <summary>Seconds until the entries have come to rest and take presses.</summary>
    float lockTime;

    /// <summary>By how much the menu is wider now than in its template.</summary>
    float extraWidth;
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
        if (slidesOut)
            return;
        FitWidth();
        OnAciton(isOpen: true);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        OnAciton(isOpen: true);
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
        OnAciton(isOpen: false);
        return true;
    }

    protected override void OnFrame()
    {
        if (lockTime > 0)
        {
            lockTime -= Stage.Clock.DeltaTime;
            return;
        }
        var input = Stage.Host.Input;
        if (!input.PrimaryDown)
            return;
        var fromLeft = Stage.Single<FlatWorld>().ToPlane(input.Pointer).X + App.DeviceManager.GetScreenWidth() / 2;
        if (fromLeft > bgRect.Width + TouchMargin)
            OnAciton(isOpen: false);
    }

    /// <summary>Slides the entries in, or slides them out and closes the menu.</summary>
    void OnAciton(bool isOpen)
    {
        ClearSequences();
        slidesOut = !isOpen;
        autoBtn.Object.SetActive(GameUtils.GetHomeType() is not (HomeType.None or HomeType.FriendGame));
        float y = bgRect.Height / 2 - TopMargin - ItemHeight / 2,
            delay = 0;
        foreach (var item in items)
        {
            if (!item.Object.ActiveSelf)
                continue;
            var place = item.Transform;
            var outside = -OutsideDistance - bgRect.Width / 2 - place.Width / 2;
            if (isOpen)
            {
                place.LocalPosition = new Vector3(outside, y, 0);
                y -= ItemHeight;
            }
            var row = Stage.Tweens.Sequence().AppendInterval(delay).Append(Tween.MoveLocalX(place, isOpen ? startX : outside, SlideTime));
            AddSequence(row);
            lockTime = delay + SlideTime;
            delay += EntryDelay;
        }
        if (isOpen)
            FadeIn(Sheet);
        else
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(lockTime - SlideTime)
                    .Append(Tween.FadeGroup(Sheet, 0, SlideTime))
                    .AppendCallback(Leave)
            );
    }

    void Leave() => App.WindowManager.CloseWindow(this);

    // ---- the entries ----

    void OnAutoPlay()
    {
        if (lockTime > 0 || Model is not { } table)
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
        if (lockTime > 0)
            return;
        Leave();
        App.WindowManager.Open(WindowConst.SettingWindow);
        Statistic.MenuClick(Statistic.MenuButton.Settings);
        App.LocalStorage.SetBool(LocalStorageKey.NewSceneTip1, true); // for downloaded code; nothing here reads it
    }

    /// <summary>The rules open at once, even while the entries still slide in.</summary>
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
        if (lockTime > 0)
            return;
        Leave();
        App.WindowManager.Open(WindowConst.GPSMapNewWindow);
    }

    void OnQuit()
    {
        if (lockTime > 0)
            return;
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
        Statistic.QuitWarningShown();
        GameUtils.ShowSmallPop(
            PopUpType.NORMAL,
            task.QuitWarning,
            sureCallBack: () => Statistic.QuitWarningAnswered(stays: true),
            cancelCallBack: () =>
            {
                Overlay?.OnExit();
                Statistic.QuitWarningAnswered(stays: false);
            },
            sureLabel: "再玩一会儿",
            cancelLabel: "残忍离开"
        );
    }
}
