using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The table as a solid thing. It builds itself when the scene opens: eyes, desk, walls, seats, arms. All seats count from the table's
/// middle, where the origin is; the cloth is level 0.
/// </summary>
public sealed partial class GameView3D : GameView
{
    static readonly Dictionary<Direction, Vector3> meldPlaces = new()
    {
        [Direction.Front] = new(0.97f, 0, -0.96f),
        [Direction.Right] = new(1.14f, 0, 0.53f),
        [Direction.Top] = new(-0.97f, 0, 0.96f),
        [Direction.Left] = new(-1.14f, 0, -0.3f),
    };

    TableModel desk = null!;
    Desk3D desk3D = null!;
    Room3D room3D = null!;
    AutoRotate3D turning = null!;
    Transform wallRoot = null!;

    internal DeskCameraController cameras { get; private set; } = null!;
    internal HandController handController { get; private set; } = null!;

    protected override void OnCreate()
    {
        cameras = Make<DeskCameraController>("Cameras");
        BuildDesk();
        handController = Make<HandController>("Arms");
        scmjHuCardView = Make<ScmjHuCardView>("WonTiles");
        KaimaCard = new SceneObject("KaimaCard", Transform);
        KaimaCard.SetActive(false);
        JinZhongZhao = new SceneObject("JinZhongZhao", Transform);
        foreach (var seat in GameUtils.GetDirectionArray())
            BuildSeat(seat);
        BuildMarks();
        base.OnCreate();
        matchController = Make<GameMatchController>("Match");
        HideOptimizeGO();
        matchController.Init(this, desk3D, turning);
        Listen(EventConst.CLOTH_DESK_CHANGE, OnClothDeskChange);
        Listen(EventConst.CLOTH_CARDBACK_CHANGE, _ => SyncRoomSkin());
    }

    T Make<T>(string name, Transform? parent = null)
        where T : Component, new() => new SceneObject(name, parent ?? Transform).AddComponent<T>();

    void BuildDesk()
    {
        room3D = AdornManager.Instance.GetMahjongDeskScene().Instantiate(Transform);
        desk3D = AdornManager.Instance.GetMahjongDesk().Instantiate(Transform);
        turning = desk3D.Object.AddComponent<AutoRotate3D>();
        desk = desk3D.Model;
        dashBoard = Make<DashBoard3D>("DashBoard", turning.Transform);
        wallRoot = new SceneObject("Walls", Transform).Transform;
        InitDeskCloth();
    }

    void BuildSeat(Direction seat)
    {
        var wall = cardWallViewMap[seat] = Make<BaseCardWall3D>($"{seat}Wall", wallRoot);
        wall.direction = seat;
        var river = cardRiverViewMap[seat] = Make<BaseRiverView3D>($"{seat}River");
        river.direction = seat;
        var melds = fuuroViewMap[seat] = Make<BaseFuuroView3D>($"{seat}Fuuro");
        melds.direction = seat;
        melds.Transform.LocalPosition = meldPlaces[seat];
        var hand = handCardViewMap[seat] = seat == Direction.Front ? BuildOwnHand() : Make<BaseHandView3D>($"{seat}Hand");
        hand.direction = seat;
        var won = Make<BaseHuPaiView3D>($"{seat}HuPai", scmjHuCardView!.Transform);
        won.direction = seat;
        scmjHuCardView.AddRow(seat, won);
        AddHorses(seat, Make<KaimaHorseGroup3D>($"{seat}Horses", KaimaCard!.Transform));
    }

    FrontHandView3D BuildOwnHand()
    {
        var frame = new SceneObject("HandFrame", cameras.handCamera.Transform) { Layer = LayerTag.Hand };
        frame.Transform.LocalPosition = new(0, 0, DeskCameraController.HandDistance(FrontHandView3D.ViewHeight));
        var hand = Make<FrontHandView3D>("FrontHandView3D", frame.Transform);
        hand.openCardRoot = new SceneObject("OwnOpenHand", Transform).Transform;
        return hand;
    }

    /// <summary>In the corner that no river reaches: between the player's and the right one's, or beside the long rows of two.</summary>
    protected override void ShowWords()
    {
        var area = GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) == PlayType.AreaSc ? "四川麻将" : "广东麻将";
        desk.Words = $"{area}\n{GameTypeName}\n{BaseScoreText.Replace("  ", "\n")}".Trim();
        desk.WordsAt = new(0.5f, GameUtils.GetPlayerCount() == 2 ? 0 : -0.33f);
    }

    // ---- dress-up ----

    void InitDeskCloth()
    {
        desk3D.SetDeskCloth(UserClothMgr.Instance.GetCurDeskClothData());
        ShowTileSkin();
    }

    public void ShowTileSkin() => desk.Skin = AdornManager.Instance.Skin;

    /// <summary>Another cloth is laid at once; another desk, with its room, is a new table.</summary>
    void OnClothDeskChange(object? change)
    {
        if (change is IReadOnlyList<MahjongDeskType> { Count: > 1 } types && types[0] != types[1])
            SyncRoomSkin();
        else
            InitDeskCloth();
    }

    /// <summary>The server sends the whole table again, and the scene is built anew with the new skin.</summary>
    void SyncRoomSkin()
    {
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { } logic)
            logic.leaveByChangeSkin = true;
        MahjongSocketCmd.PlayerInfo();
    }

    // ---- the search for a table ----

    /// <summary>Switches off what a seated player cannot see of desk and room.</summary>
    public void HideOptimizeGO() => SetDecorationsVisible(false);

    public void ShowOptimizeGO() => SetDecorationsVisible(true);

    void SetDecorationsVisible(bool visible)
    {
        foreach (var decoration in desk3D.OptimizeGO.Concat(room3D.OptimizeGO))
            decoration.SetActive(visible);
    }

    public override void ShowStartEffect(Action action)
    {
        if (matchController != null)
            matchController.ShowMatchAction(action);
        else
            action();
    }

    // ---- the wall ----

    /// <summary>
    /// It sinks into the table and comes up built. On its way no stack is in another's shadow yet; the dye keeps it from growing
    /// dark at a stroke when it stands.
    /// </summary>
    protected override void ShowWallAction()
    {
        const float time = 0.4f;
        wallRoot.LocalPosition = Vector3.Zero;
        DyeWall(new(211, 211, 211));
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.MoveLocalY(wallRoot, -2.5f * CardManager.GetCardSize(true).Z, time))
                .AppendInterval(time)
                .Append(Tween.MoveLocalY(wallRoot, 0, time))
                .AppendInterval(0.001f)
                .AppendCallback(() => DyeWall(SKColors.White))
        );
        foreach (var wall in cardWallViewMap.Values.Cast<BaseCardWall3D>())
            wall.ShowWallAction(time);
    }

    void DyeWall(SKColor colour)
    {
        foreach (var tile in wallRoot.Object.GetComponentsInChildren<TileModel>(inactive: true))
            tile.Tint = colour;
    }

    /// <summary>Shows every stack that the four sides have had.</summary>
    public void ShowAllCardWall()
    {
        foreach (var wall in cardWallViewMap.Values.Cast<BaseCardWall3D>())
            wall.ShowAllCards();
    }

    Sequence? pickUpSeq;

    /// <summary>The dealt tiles leave it one after another.</summary>
    protected override void ShowPickAction(List<SceneObject>? actionList)
    {
        const float time = 0.9f;
        pickUpSeq?.Kill();
        if (actionList is not { Count: > 0 })
            return;
        pickUpSeq = Stage.Tweens.Sequence();
        foreach (var tile in actionList)
        {
            tile.SetActive(true);
            pickUpSeq.AppendCallback(() => tile.SetActive(false)).AppendInterval(time / actionList.Count);
        }
        AddSequence(pickUpSeq);
    }

    public override void Clear(bool isByUpdate)
    {
        // A tile that was still to leave the old wall must not leave the new one.
        pickUpSeq?.Kill();
        ClearDiscards();
        base.Clear(isByUpdate);
    }

    public override void StopAllHand() => handController.StopAllHand();

    /// <summary>The solid hand stays open to touches during auto-play.</summary>
    public override void SetCanPlayHandCard(bool canPlay) { }
}
