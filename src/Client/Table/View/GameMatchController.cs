using Lumora.Engine.Effects;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The matching presentation: the empty desk turns slowly beside the matching window. When the players are found it swings back and
/// the camera flies to the seat.
/// </summary>
public sealed class GameMatchController : BaseBehaviour
{
    /// <summary>Degrees a second, and how many seconds later the desk stands straight before the player.</summary>
    const float TurnSpeed = 3,
        StraightAfter = 15;

    const float TurnTime = 0.8f,
        FlyTime = 1,
        FloorFadeTime = 0.5f,
        targetFloorOpacity = 0.71f;

    /// <summary>Seconds from the opening of the window until the promotion's effect plays, and from there until the search is shown.</summary>
    const float UpgradeDelay = 1,
        UpgradeTime = 0.75f;

    const string UpgradeClip = "level-up";

    GameView3D gameView3D = null!;
    FloorShadeModel floor = null!;
    DeskCameraController cameras = null!;
    AutoRotate3D deskRotate = null!;
    Sequence? moveSeq;
    GameLevelUpgradeState upgradeState;
    EffectModel? upgradeEffect;
    EffectModel deskEffect = null!;

    /// <summary>The matching window's data, held back while the level-up effect plays.</summary>
    object? windowData;

    public MatchState matchState { get; private set; }

    /// <summary>The desk has stopped turning, or is about to.</summary>
    public bool isEndPos => matchState != MatchState.Rotating;

    public bool IsCameraMoving => moveSeq is { IsActive: true };

    public void Init(GameView3D view, Desk3D desk3D, AutoRotate3D desk)
    {
        (gameView3D, cameras, floor, deskRotate) = (view, view.cameras, desk3D.floor, desk);
        deskEffect = new SceneObject("deskEffect", desk.Transform).AddComponent<EffectModel>();
        deskEffect.Clip = "matching";
        SetDeskEffectVisible(false);
        if (IsNewMatch() && GameUtils.GetHomeType() is HomeType.GoldGame or HomeType.None && !PlayerInfoMgr.Instance.isReloadStatus)
            StartMatch();
        else
        {
            cameras.SetMainCameraFinalPos();
            floor.Object.SetActive(false);
            SetFloorMatOpacity(targetFloorOpacity);
        }
    }

    public static bool IsNewMatch() =>
        GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [PlayerInfoMgr.Instance.loginData?.fc?.newMatch ?? 0], useWhitelist: true);

    public static void OpenMatchWindow(params object?[] data)
    {
        App.AudioManager.PlayGameBgm("", isMatch: true);
        if (!IsNewMatch())
        {
            App.WindowManager.Open(WindowConst.MatchWindow, data);
            return;
        }
        if (View?.matchController is { } search && search.StartAndHoldBack(data))
            return;
        View?.Clear(false);
        App.WindowManager.Open(WindowConst.NewMatchWindow, data);
    }

    public static bool IsSearching =>
        App.WindowManager.IsShow(WindowConst.MatchWindow) || App.WindowManager.IsShow(WindowConst.NewMatchWindow);

    public static void CloseMatchWindow()
    {
        App.WindowManager.Close(WindowConst.MatchWindow);
        App.WindowManager.Close(WindowConst.NewMatchWindow);
    }

    public void StartMatch()
    {
        Reset();
        matchState = MatchState.Rotating;
        SetDeskEffectVisible(true);
        // Here rather than with the window, which may open later: the camera already looks at the room.
        gameView3D.ShowOptimizeGO();
        cameras.SetCameraVisible(false);
        cameras.SetMainCameraStartPos();
        deskRotate.autoRotateSpeed = TurnSpeed;
        deskRotate.Angle = 360 - StraightAfter * TurnSpeed;
        DoMatchAction();
    }

    /// <summary>Starts the desk turning.</summary>
    public void DoMatchAction() => deskRotate.StartRotate();

    /// <summary>Starts the presentation. True if it begins with the level-up effect, which opens the window with its data afterwards.</summary>
    bool StartAndHoldBack(object?[] data)
    {
        CheckStart();
        if (upgradeState != GameLevelUpgradeState.ShowAction)
            return false;
        if (data is [var only])
            windowData = only;
        return true;
    }

    /// <summary>Starts the presentation unless it runs already, with the level-up effect if one is due.</summary>
    public void CheckStart()
    {
        if (matchState == MatchState.Rotating)
            return;
        StartMatch();
        Overlay?.SetVisible(false);
        var rise = QuickStartNewMgr.Instance.upgradeInfo;
        if (!rise.IsUpgradeLevel())
            return;
        rise.hasShowAction = true;
        upgradeState = GameLevelUpgradeState.ShowAction;
        View?.Clear(false);
        ShowUpgradeAction(rise);
    }

    /// <summary>Shows the promotion to a higher room level, then the matching window.</summary>
    void ShowUpgradeAction(GameLevelUpgradeInfo rise)
    {
        App.SocketMessageHandler.LockByTime(1.8f); // until the matching window has opened
        App.WindowManager.Open(WindowConst.NewMatchWindow, rise.lastHomeDetail, rise.nowHomeDetail);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(UpgradeDelay)
                .AppendCallback(ShowUpgradeEff)
                .AppendInterval(UpgradeTime)
                .AppendCallback(() =>
                {
                    if (windowData is { } held)
                        OpenMatchWindow(held);
                    windowData = null;
                })
        );
    }

    void ShowUpgradeEff()
    {
        upgradeEffect = new SceneObject("Eff_up", deskRotate.Transform).AddComponent<EffectModel>();
        upgradeEffect.Clip = UpgradeClip;
        upgradeEffect.Spot = cameras.PartOfPicture(deskRotate.Transform.Position);
        AddSequence(
            Stage.Tweens.Sequence().AppendInterval(BundleContent.Current.Clips[UpgradeClip].Length).AppendCallback(EndUpgradeEffect)
        );
        upgradeState = GameLevelUpgradeState.Done;
    }

    void EndUpgradeEffect()
    {
        upgradeEffect?.Object.Destroy();
        upgradeEffect = null;
    }

    /// <summary>Flies the camera to the seat; <paramref name="action"/> runs on arrival.</summary>
    public void ShowMatchAction(Action? action)
    {
        matchState = MatchState.Action;
        App.SocketMessageHandler.LockByTime(FlyTime);
        moveSeq?.Kill();
        deskRotate.RotateTo(TurnTime, deskRotate.Angle < 180 ? 0 : 360);
        var (position, rotation) = DeskCameraController.FinalPose;
        var camera = cameras.mainCamera.Transform;
        moveSeq = Stage
            .Tweens.Sequence()
            .Append(Tween.MoveLocal(camera, position, FlyTime).With(Eases.InOutCubic))
            .Join(Tween.Rotate(camera, rotation, FlyTime).With(Eases.InOutCubic))
            .Join(
                Tween
                    .Value(deskEffect, () => deskEffect.Opacity, opacity => deskEffect.Opacity = opacity, 0, FlyTime)
                    .With(Eases.InOutCubic)
            )
            .AppendCallback(() =>
            {
                moveSeq = null;
                gameView3D.HideOptimizeGO();
                cameras.SetMainCameraFinalPos();
                cameras.SetCameraVisible(true);
                SetDeskEffectVisible(false);
                FadeFloorIn();
                action?.Invoke();
            });
        AddSequence(moveSeq);
    }

    /// <summary>Ends the presentation at once, with the camera in its playing pose.</summary>
    public void Clear()
    {
        Reset();
        SetDeskEffectVisible(false);
        cameras.SetMainCameraFinalPos();
        cameras.SetCameraVisible(true);
        deskRotate.StopRotate();
        deskRotate.Angle = 0;
        SetFloorMatOpacity(targetFloorOpacity);
        gameView3D.HideOptimizeGO();
    }

    /// <summary>Only the opacity changes: the floor's object stays hidden.</summary>
    void FadeFloorIn()
    {
        SetFloorMatOpacity(0);
        AddSequence(Stage.Tweens.Play(Tween.Value(floor, () => floor.Opacity, SetFloorMatOpacity, targetFloorOpacity, FloorFadeTime)));
    }

    /// <summary>Other desks than the default one keep their floor as it is.</summary>
    void SetFloorMatOpacity(float opacity)
    {
        if (App.AdornManager.CurrentMahjongDeskType == MahjongDeskType.Default)
            floor.Opacity = opacity;
    }

    void SetDeskEffectVisible(bool visible)
    {
        deskEffect.Opacity = 1;
        deskEffect.Object.SetActive(visible);
    }

    void Reset()
    {
        ClearSequences();
        (matchState, upgradeState, windowData, moveSeq) = (MatchState.Hide, GameLevelUpgradeState.None, null, null);
        floor.Object.SetActive(false);
        EndUpgradeEffect();
    }
}
