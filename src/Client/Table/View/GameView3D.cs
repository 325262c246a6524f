using System.Numerics;
using Google.Protobuf;
using Lumora.Engine.World;
using SkiaSharp;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The 3D table view. It builds cameras, desk, walls, seats and arms when the scene opens. The origin is the middle of the
/// table, and the cloth is at height 0.
/// </summary>
public sealed partial class GameView3D : GameView
{
    /// <summary>The middle of each seat's first meld.</summary>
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
    TableSweep sweep = null!;

    internal Transform wallRoot { get; set; } = null!;
    internal DeskCameraController cameras { get; private set; } = null!;
    internal HandController handController { get; private set; } = null!;
    internal WallDeal deal { get; private set; } = null!;

    protected override void OnCreate()
    {
        cameras = Make<DeskCameraController>("Cameras");
        SetMahjongDesk();
        handController = Make<HandController>("Arms");
        sweep = Make<TableSweep>("Sweep");
        deal = Make<WallDeal>("Deal");
        deal.Cameras = cameras;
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
        Listen(EventConst.CLOTH_CARDBACK_CHANGE, OnClothCardChange);
    }

    T Make<T>(string name, Transform? parent = null)
        where T : Component, new() => new SceneObject(name, parent ?? Transform).AddComponent<T>();

    void SetMahjongDesk()
    {
        room3D = App.AdornManager.GetMahjongDeskScene().Instantiate(Transform);
        desk3D = App.AdornManager.GetMahjongDesk().Instantiate(Transform);
        turning = desk3D.Object.AddComponent<AutoRotate3D>();
        desk = desk3D.Model;
        desk3D.Object.AddComponent<DeskContainer>().InitDesk(this);
        InitDeskCloth();
    }

    void BuildSeat(Direction seat)
    {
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

    /// <summary>The labels lie where no river reaches: front right, or beside the long rivers of a two-player game.</summary>
    protected override void ShowWords()
    {
        var area = HasSichuanBadge ? "四川麻将" : "广东麻将";
        desk.Words = $"{area}\n{GameTypeName}\n{BaseScoreText.Replace("  ", "\n")}".Trim();
        desk.WordsAt = new(0.5f, GameUtils.GetPlayerCount() == 2 ? 0 : -0.33f);
    }

    // ---- dress-up ----

    void InitDeskCloth()
    {
        desk3D.SetDeskCloth(UserClothMgr.Instance.GetCurDeskClothData());
        ShowTileSkin();
    }

    public void ShowTileSkin() => desk.Skin = App.AdornManager.Skin;

    /// <summary>A new cloth is applied at once; a new desk, with its room, needs a table reload.</summary>
    void OnClothDeskChange(object? change)
    {
        if (change is IReadOnlyList<MahjongDeskType> { Count: > 1 } types && types[0] != types[1])
            SyncRoomSkin();
        else
            InitDeskCloth();
    }

    void OnClothCardChange(object? ignored) => SyncRoomSkin();

    /// <summary>The server sends the whole table again, and the scene is built again with the new skin.</summary>
    void SyncRoomSkin()
    {
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { } logic)
            logic.leaveByChangeSkin = true;
        MahjongSocketCmd.PlayerInfo();
    }

    // ---- matchmaking ----

    /// <summary>Hides what a seated player cannot see of desk and room; a camera that is still flying in could see the gaps.</summary>
    public void HideOptimizeGO()
    {
        if (matchController is not { IsCameraMoving: true })
            SetDecorationsVisible(false);
    }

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

    protected override void ShowWallAction()
    {
        const float time = 0.4f,
            lowerCloth = -0.0092f; // of the lotus desk
        wallRoot.LocalPosition = new(0, App.AdornManager.CurrentMahjongDeskType == MahjongDeskType.Hehua ? lowerCloth : 0, 0);
        foreach (var wall in cardWallViewMap.Values.Cast<BaseCardWall3D>())
        {
            wall.ShowAllPairChild();
            wall.ShowWallAction(time);
        }
    }

    /// <summary>Shows every stack that the four sides have had.</summary>
    public void ShowAllCardWall()
    {
        foreach (var wall in cardWallViewMap.Values.Cast<BaseCardWall3D>())
            wall.ShowAllCards();
    }

    protected override void ShowPickAction(List<SceneObject>? actionList)
    {
        if (actionList != null)
            deal.Begin(actionList, Model?.wallInfo?.RemainCardNum ?? 0);
    }

    /// <summary>After a standstill the first draw can come before <see cref="TurnUp"/>, whose tile lay before the drawn one.</summary>
    public override void DoPickup(IMessage data, Direction direction, bool isKong, bool checkCardCount)
    {
        deal.End();
        base.DoPickup(data, direction, isKong, checkCardCount);
    }

    /// <summary>It is the next tile of the wall after the dealt ones.</summary>
    protected override void TurnUp(BaseRiverItem indicator)
    {
        const float time = 0.4f;
        base.TurnUp(indicator);
        if (deal.Take() is { } place)
            AddSequence(Stage.Tweens.Play(TileTravel.From(((BaseRiverItem3D)indicator).Card, place, time, WallDeal.AboveTheWalls)));
    }

    public override void ClearAway()
    {
        var tiles = TableSweep.TilesOn(Transform);
        Clear(false);
        sweep.Begin(tiles);
    }

    public override void Clear(bool isByUpdate)
    {
        if (isByUpdate)
            sweep.ClearSequences();
        deal.End();
        ClearDiscards();
        base.Clear(isByUpdate);
    }

    public override void StopAllHand() => handController.StopAllHand();

    /// <summary>The 3D hand stays open to touches during auto-play.</summary>
    public override void SetCanPlayHandCard(bool canPlay) { }
}
