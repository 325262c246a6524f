using Lumora.Engine.Effects;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

public enum GameLevelUpgradeState
{
    None,
    ShowAction,
    Done,
}

/// <summary>
/// The search for a table: the empty one turns slowly, seen from the room, with the window of the search beside it. When the players are
/// there it swings back and the player takes the seat.
/// </summary>
public sealed class GameMatchController : BaseBehaviour
{
    const float TurnSpeed = 3,
        TurnTime = 0.8f,
        FlyTime = 1,
        FloorFadeTime = 0.5f,
        targetFloorOpacity = 0.71f;

    GameView3D gameView3D = null!;
    FloorShadeModel floor = null!;
    DeskCameraController cameras = null!;
    AutoRotate3D deskRotate = null!;
    Sequence? moveSeq;
    GameLevelUpgradeState upgradeState;
    EffectModel? upgradeEffect;
    SceneObject deskEffect = null!;

    /// <summary>What the window of the search was to show while the player still celebrates a higher room.</summary>
    object? windowData;

    /// <summary>The table is at rest.</summary>
    public bool isEndPos = true;

    public void Init(GameView3D view, Desk3D desk3D, AutoRotate3D desk)
    {
        (gameView3D, cameras, floor, deskRotate) = (view, view.cameras, desk3D.floor, desk);
        deskEffect = new SceneObject("deskEffect", desk.Transform);
        deskEffect.AddComponent<EffectModel>().Clip = "matching";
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
        GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [PlayerInfoMgr.Instance.loginData?.fc?.newMatch ?? 0], true);

    public static void OpenMatchWindow(params object?[] data)
    {
        App.AudioManager.PlayGameBgm("", true);
        if (!IsNewMatch())
        {
            App.WindowManager.Open(WindowConst.MatchWindow, data);
            return;
        }
        if (View?.matchController is { } search && search.HoldsBack(data))
            return;
        View?.Clear(false);
        App.WindowManager.Open(WindowConst.NewMatchWindow, data);
    }

    public static void CloseMatchWindow()
    {
        App.WindowManager.Close(WindowConst.MatchWindow);
        App.WindowManager.Close(WindowConst.NewMatchWindow);
    }

    void StartMatch()
    {
        Reset();
        (isEndPos, upgradeState, windowData) = (false, GameLevelUpgradeState.None, null);
        SetDeskEffectVisible(true);
        // Here rather than with the window, which may open later: the camera already looks at the room.
        gameView3D.ShowOptimizeGO();
        cameras.SetCameraVisible(false);
        cameras.SetMainCameraStartPos();
        deskRotate.autoRotateSpeed = TurnSpeed;
        deskRotate.Angle = 360 - 15 * TurnSpeed;
        deskRotate.StartRotate();
    }

    bool HoldsBack(object?[] data)
    {
        if (isEndPos)
            Begin();
        if (upgradeState != GameLevelUpgradeState.ShowAction)
            return false;
        if (data is [var only])
            windowData = only;
        return true;
    }

    void Begin()
    {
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

    /// <summary>The player has risen to a higher room: light over the table, and only then the search.</summary>
    void ShowUpgradeAction(GameLevelUpgradeInfo rise)
    {
        App.SocketMessageHandler.LockByTime(1.8f);
        App.WindowManager.Open(WindowConst.NewMatchWindow, rise.lastHomeDetail, rise.nowHomeDetail);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(1)
                .AppendCallback(() =>
                {
                    upgradeEffect = new SceneObject("Eff_up", deskRotate.Transform).AddComponent<EffectModel>();
                    upgradeEffect.Clip = "level-up";
                    upgradeEffect.Spot = cameras.PartOfPicture(deskRotate.Transform.Position);
                    AddSequence(
                        Stage
                            .Tweens.Sequence()
                            .AppendInterval(BundleContent.Current.Clips["level-up"].Length)
                            .AppendCallback(EndUpgradeEffect)
                    );
                    upgradeState = GameLevelUpgradeState.Done;
                })
                .AppendInterval(0.75f)
                .AppendCallback(() =>
                {
                    if (windowData is { } held)
                        OpenMatchWindow(held);
                    windowData = null;
                })
        );
    }

    void EndUpgradeEffect()
    {
        upgradeEffect?.Object.Destroy();
        upgradeEffect = null;
    }

    /// <summary>The player takes the seat; <paramref name="action"/> runs on arrival.</summary>
    public void ShowMatchAction(Action? action)
    {
        isEndPos = true;
        moveSeq?.Kill();
        deskRotate.RotateTo(TurnTime, deskRotate.Angle < 180 ? 0 : 360);
        var (position, rotation) = DeskCameraController.FinalPose;
        var camera = cameras.mainCamera.Transform;
        // With this ease the camera is all but there when the desk stops and the decorations go.
        moveSeq = Stage
            .Tweens.Sequence()
            .Append(Tween.MoveLocal(camera, position, FlyTime).With(Eases.InOutCubic))
            .Join(Tween.Rotate(camera, rotation, FlyTime).With(Eases.InOutCubic))
            .AppendCallback(() =>
            {
                cameras.SetMainCameraFinalPos();
                cameras.SetCameraVisible(true);
                SetDeskEffectVisible(false);
                FadeFloorIn();
                action?.Invoke();
            });
        AddSequence(moveSeq);
    }

    /// <summary>At once at the table.</summary>
    public void Clear()
    {
        Reset();
        (isEndPos, upgradeState, windowData) = (true, GameLevelUpgradeState.None, null);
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
        if (AdornManager.Instance.CurrentMahjongDeskType == MahjongDeskType.Default)
            floor.Opacity = opacity;
    }

    void SetDeskEffectVisible(bool visible) => deskEffect.SetActive(visible);

    void Reset()
    {
        ClearSequences();
        floor.Object.SetActive(false);
        EndUpgradeEffect();
    }
}
