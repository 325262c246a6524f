using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The older table, drawn as pictures and played by the same logic as the 3D one. Only tools and tests open it. Template:
/// "table/flat/FlatGameView".
/// </summary>
public sealed class FlatGameView : GameView
{
    /// <summary>On a long screen the own hand is raised; at this scale the near wall and the horses stay clear of it.</summary>
    const float LongScreenScale = 0.9f;

    /// <summary>How long a discard flies to the river, in seconds.</summary>
    const float FlightTime = 0.2f,
        QuickFlightTime = 0.1f;

    public Transform playfield = null!;

    /// <summary>By seat: Front, Right, Top, Left.</summary>
    public BaseHandView[] handCardViews = null!;
    public BaseCardRiverView[] riverViews = null!;
    public BaseFuuroView[] furroViewList = null!;
    public BaseCardWall[] cardWalls = null!;
    public BaseHuPaiView[] huPaiViews = null!;
    public KaimaHorseGroup[] horseGroups = null!;

    public Image cloth = null!,
        AreaTypeImg = null!;
    public Text gameTypeTxt = null!,
        baseScoreTxt = null!;
    public SceneObject gameTip = null!;

    /// <summary>The marker over the newest discard.</summary>
    public Transform Point = null!;

    /// <summary>The tile that flies from a hand to a river.</summary>
    public ShowCardItem AniCard = null!;

    /// <summary>Shows the large call words and patterns, shared with the 3D table.</summary>
    public EffectSheet effectSheet = null!;

    Sequence? aniCardSeq;
    Action? aniCardFunc;

    protected override void OnCreate()
    {
        JinZhongZhao = new SceneObject("JinZhongZhao", Transform);
        effectSheet.Eye = (DeskCameraController.FinalPose.Position, DeskCameraController.FinalPose.Rotation.X);
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            var i = (int)seat - 1;
            (handCardViewMap[seat], cardRiverViewMap[seat]) = (handCardViews[i], riverViews[i]);
            (fuuroViewMap[seat], cardWallViewMap[seat]) = (furroViewList[i], cardWalls[i]);
            scmjHuCardView?.AddRow(seat, huPaiViews[i]);
            AddHorses(seat, horseGroups[i]);
        }
        base.OnCreate();
        Listen(EventConst.CLOTH_DESK_CHANGE, _ => ShowWords());
        FitScreen();
        this.WhenResized(FitScreen);
    }

    void FitScreen() => playfield.LocalScale = new(App.DeviceManager.GetIsLongDevice() ? LongScreenScale : 1);

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (AniCard.Object.IsAlive())
            ClearAniCardSeq();
    }

    public override void Clear(bool isByUpdate)
    {
        ClearAniCardSeq();
        base.Clear(isByUpdate);
    }

    /// <summary>Shows the player's tablecloth and the labels on it.</summary>
    protected override void ShowWords()
    {
        var worn = UserClothMgr.Instance.GetCurDeskClothData();
        cloth.Sprite = "cloth-" + SkinAssets.Cloth(UserClothMgr.GetDeskMatName(worn?.id ?? ClothDefaultId.Desk));
        AreaTypeImg.Sprite = HasSichuanBadge ? "area_type_scmj" : "area_type_gdmj";
        AreaTypeImg.SetNativeSize();
        (gameTypeTxt.Value, baseScoreTxt.Value) = (GameTypeName, BaseScoreText);
        // The cloth's own colour for words is meant for the lit 3D table, and would vanish here.
        var dye = UserClothMgr.GetDeskTxtColor(worn);
        gameTypeTxt.Colour = baseScoreTxt.Colour = dye with { R = (dye.R + 1) / 2, G = (dye.G + 1) / 2, B = (dye.B + 1) / 2 };
    }

    public override void ShowGameTip() => gameTip.SetActive(true);

    public override void HideGameTip() => gameTip.SetActive(false);

    public override void InitCardRiverPos()
    {
        (Direction Seat, float X, float Y)[] places = Model?.GetPlayerNums() switch
        {
            4 => [(Direction.Front, 16, -78), (Direction.Right, 129, -17), (Direction.Top, 26, 136), (Direction.Left, -264, -165)],
            3 => [(Direction.Front, 22, -78), (Direction.Right, 129, -17), (Direction.Left, -266, -197)],
            2 => [(Direction.Front, 22, -78), (Direction.Top, 21, 136)],
            _ => [],
        };
        foreach (var (seat, x, y) in places)
            cardRiverViewMap[seat].Transform.LocalPosition = new(x, y, 0);
    }

    // ---- discards ----

    public override ShowCardItem? GetDragCard() => (GetIFrontHandView() as FrontHandView)?.dragCard;

    protected override void ShowPoint(BaseRiverItem item)
    {
        Point.Object.SetActive(true);
        Point.Position = item.Object.Transform.Position;
    }

    public override void ClearPoint()
    {
        base.ClearPoint();
        Point.Object.SetActive(false);
    }

    protected override float moveToRiver(
        Bean_Card_RiverCardInfo data,
        BaseRiverItem newRiverCard,
        Direction direction,
        bool isQuick,
        Action callback,
        out int outIndex
    )
    {
        outIndex = -1;
        ClearAniCardSeq();
        // The tile then lies in the river before the flight to it has ended. Showing it once more at the end changes nothing.
        if (isQuick)
            callback();
        aniCardFunc = callback;
        var (flying, hand) = (AniCard.Transform, handCardViewMap[direction]);
        flying.Position =
            direction == Direction.Front && GetDragCard() is { Object.ActiveSelf: true } dragged
                ? dragged.Transform.Position
                : hand.GetCardPos(data.Sid, true);
        (flying.LocalRotation, flying.LocalScale) = (Vector3.Zero, Vector3.One);
        AniCard.SetCardInfo(
            new()
            {
                Cid = data.Cid,
                Type = data.Type,
                Num = data.Num,
            }
        );
        AniCard.Object.SetActive(true);
        // Where the flight ends beside the river tile's own place, and how the tile is turned by then.
        var (x, y, angle) = direction switch
        {
            Direction.Right => (0, 15, 90),
            Direction.Top => (0, 12, 0),
            Direction.Left => (0, 13, -90),
            _ => (2, 11, 0),
        };
        var time = GameUtils.IsQuickMode() ? QuickFlightTime : FlightTime;
        aniCardSeq = Stage
            .Tweens.Play(
                Tween.MoveLocal(flying, flying.Parent!.ToLocal(newRiverCard.Object.Transform.Position) + new Vector3(x, y, 0), time)
            )
            .Join(Tween.Scale(flying, 0.5f, time))
            .Join(Tween.Rotate(flying, new(23, 0, angle), time))
            .Set(ClearAniCardSeq);
        AddSequence(aniCardSeq);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(time).AppendCallback(() => App.AudioManager.PlaySound(AudioPath.Chupai)));
        return time;
    }

    /// <summary>Ends the flight at once; its tile shows in the river.</summary>
    public void ClearAniCardSeq()
    {
        var landed = aniCardFunc;
        aniCardSeq?.Kill();
        (aniCardSeq, aniCardFunc) = (null, null);
        AniCard.Object.SetActive(false);
        landed?.Invoke();
    }
}
