using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Brings each player's horses from the table, turns them over as large 3D tiles and shows the local player's net count; then opens the result.</summary>
public sealed class KaimaView : BaseResultWindow
{
    const float ShowTime = 4.6f,
        CardsFrom = 1,
        TurnFrom = 1.3f,
        TurnTime = 0.6f,
        CaptionDelay = 0.3f,
        HorsesFrom = 2,
        CardGap = 16,
        WidestRow = 1040,
        CountHeight = 100,
        QuietHeight = 56,
        CardScale = 0.76f,
        TrayMargin = 28;

    const float LeavesUp = 80;

    /// <summary>The table darkens as the win's effect leaves it, so that it does not light up for a moment.</summary>
    const float VeilFrom = 0.45f,
        VeilTime = 0.4f;

    /// <summary>The horses leave the table before it darkens, and are in their slots before the first ones turn.</summary>
    const float FlightTime = 0.7f,
        LaterArrival = 0.04f;

    /// <summary>From the window's camera to a card of full size, and how far below the screen's middle the tiles lie.</summary>
    const float EyeDistance = 3720,
        RowDrop = 34;

    /// <summary>A tile's width on an unscaled card, and the angle that turns a lying tile towards the camera.</summary>
    const float TileSize = 100,
        TileTilt = -80;

    /// <summary>Delays the sound so that its last beat comes when the horses lie open.</summary>
    const float SoundFrom = 0.9f;

    public SceneObject count = null!;
    public Image result = null!,
        ma = null!;

    /// <summary>Stands there instead of a number that is 0.</summary>
    public Text none = null!;
    public ArtNumber ArtNum = null!;
    public CanvasGroup kaimaBg = null!;
    public Transform seats = null!,
        tray = null!,
        trails = null!;
    public Template seatTemplate = null!;

    /// <summary>The window's own camera, which draws the four groups over the players' cards.</summary>
    public SolidView myCamera = null!;
    public KaimaHorseGroup3D HorseGroupFront = null!,
        HorseGroupRight = null!,
        HorseGroupTop = null!,
        HorseGroupLeft = null!;

    /// <summary>The animations that bring the panel and its tiles.</summary>
    readonly List<Sequence> arrival = [];

    /// <summary>The groups by <see cref="Direction"/>, less one.</summary>
    KaimaHorseGroup3D[] Groups => [HorseGroupFront, HorseGroupRight, HorseGroupTop, HorseGroupLeft];

    protected override void OnCreate()
    {
        base.OnCreate();
        this.WhenResized(() =>
        {
            FitCamera();
            FinishArrival();
        });
    }

    /// <summary>Whatever the window's height, the tiles cover their slots.</summary>
    void FitCamera() => myCamera.FieldOfView = 360 / MathF.PI * MathF.Atan(myCamera.Transform.Height / 2 / EyeDistance);

    /// <summary>Ends what is still on its way.</summary>
    void FinishArrival()
    {
        foreach (var part in arrival)
            part.Complete();
        arrival.Clear();
    }

    void PlayArrival(Sequence part)
    {
        arrival.Add(part);
        AddSequence(part);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ClearSequences();
        arrival.Clear();
        FitCamera();
        Args(datas).Require(0, out Push_Desk_RoundEndInfo? end);
        var hits = end?.BeanDeskRoundItemInfo?.ResultList.LastOrDefault(one => one.Uid == GameContext.Uid)?.OpenHorseResult;
        var net = hits?.Sum(hit => hit.Multi >= 1 ? 1 : -1) ?? 0;
        result.Sprite = net < 0 ? "word-mist/输" : "word-gold/中";
        ArtNum.SetText(Math.Abs(net).ToString());
        none.Value = hits is { Count: > 0 } ? "输赢相抵" : "未中马";
        none.Object.SetActive(net == 0);
        foreach (var word in (Component[])[result, ArtNum, ma])
            word.Object.SetActive(net != 0);
        count.Transform.Height = net == 0 ? QuietHeight : CountHeight;
        count.SetActive(false);
        ShowSeats(end?.BeanDeskRoundItemInfo ?? new(), Args(datas).Optional(1, false));
        AddSequence(Stage.Tweens.Sequence().AppendInterval(SoundFrom).AppendCallback(() => App.AudioManager.PlaySound(AudioPath.KaimaNew)));
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(HorsesFrom)
                .Set(() =>
                {
                    count.SetActive(true);
                    count.Transform.LocalScale = default;
                })
                .Append(Tween.Scale(count.Transform, 1, 0.25f).With(Eases.OutBack))
                .AppendInterval(ShowTime - HorsesFrom - 0.25f)
                .AppendCallback(() =>
                {
                    if (end != null)
                        View?.showKaimaInfo(end, delay: 0, seen: true);
                    HandOver(ResultConst.OpenResult, end);
                })
        );
    }

    /// <summary>Tray, tiles and count leave upwards, since the result rises from below.</summary>
    public override void CloseAction(Action done)
    {
        // Closed early by the next round, it must not take that round's tiles from the table.
        foreach (var part in arrival)
            part.Kill();
        foreach (var part in (Transform[])[kaimaBg.Transform, myCamera.Transform, count.Transform])
            AddSequence(Stage.Tweens.Play(Tween.MoveLocalY(part, part.LocalPosition.Y + LeavesUp, AnimationTime).With(Eases.InQuad)));
        FadeAway(() =>
        {
            ClearGroups();
            done();
        });
    }

    /// <summary>Returns the tiles to the table's pool.</summary>
    void ClearGroups()
    {
        foreach (var group in Groups)
            group.Clear();
    }

    /// <summary>The tiles on the table are too small to follow, so each player's are shown large and with their outcome.</summary>
    void ShowSeats(Bean_Desk_RoundItemInfo round, bool returned)
    {
        App.DisplayUtils.RemoveAllChild(seats);
        var owners = Model?.homeInfo?.Category == (int)GameType.TypeZhuanZhuan ? round.BirdInfo : round.HorseInfo;
        ClearGroups();
        myCamera.Skin = App.AdornManager.Skin;
        var cards = new List<(SeatHorses Card, KaimaHorseGroup3D Group, List<KaimaCardInfo> Tiles)>();
        foreach (var player in (Model?.partnerList ?? []).OrderBy(player => Model!.GetPlayerRelativeDirection(player.Uid)))
        {
            if (
                owners.GetValueOrDefault(player.Uid)?.HorseList is not { Count: > 0 } horses
                || Groups.ElementAtOrDefault((int)Model!.GetPlayerRelativeDirection(player.Uid) - 1) is not { } group
            )
                continue;
            var payments = round.ResultList.LastOrDefault(result => result.Uid == player.Uid)?.OpenHorseResult ?? [];
            var card = seatTemplate.Instantiate<SeatHorses>(seats);
            cards.Add((card, group, card.Show(player, horses, payments)));
        }
        var width = cards.Sum(seat => seat.Card.Transform.Width + CardGap) - CardGap;
        var scale = width > 0 ? MathF.Min(CardScale, WidestRow / width) : 1;
        seats.LocalScale = new(scale, scale, 1);
        tray.SizeDelta = new Vector2(width, seats.Height) * scale + new Vector2(2 * TrayMargin);
        var left = -width / 2;
        foreach (var (i, (card, group, tiles)) in cards.Index())
        {
            var seat = (Direction)(Array.IndexOf(Groups, group) + 1);
            LayGroup(group, tiles.Count, left + card.Transform.Width / 2, scale);
            BringTiles(group, View?.HorsesOf(seat) as KaimaHorseGroup3D, i, returned);
            left += card.Transform.Width + CardGap;
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(TurnFrom + TurnTime * i / cards.Count)
                    .AppendCallback(() => group.SetData(tiles))
                    .AppendInterval(CaptionDelay)
                    .AppendCallback(() => SendLight(card.ShowOutcomes(), seat))
            );
        }
        if (maskBg is { } veil)
        {
            var dark = veil.Alpha;
            veil.Alpha = 0;
            PlayArrival(Stage.Tweens.Sequence().AppendInterval(VeilFrom).Append(Tween.Fade(veil, dark, VeilTime)));
        }
        kaimaBg.Alpha = 0;
        PlayArrival(Stage.Tweens.Sequence().AppendInterval(CardsFrom).Append(Tween.FadeGroup(kaimaBg, 1, AnimationTime)));
    }

    /// <summary>
    /// The tiles leave their corner of the table for their slots. Those that do not lie there grow in their slots as the panel appears, and
    /// so do all when the player was away.
    /// </summary>
    void BringTiles(KaimaHorseGroup3D group, KaimaHorseGroup3D? corner, int order, bool returned)
    {
        if (returned)
            corner?.Clear();
        Matrix4x4[] starts = [];
        if (corner is { Object.Active: true } && View is GameView3D table)
            starts =
            [
                .. corner.Tiles.Select(tile =>
                    table.cameras.SeenBy(myCamera.FieldOfView, group.Transform.LocalPosition.Z, tile.Transform.World)
                ),
            ];
        var seconds = FlightTime + order * LaterArrival;
        var bend = new Vector3(0, 0, -2 * order * KaimaHorseGroup3D.TileWidth); // the groups cross, one before the other
        foreach (var (i, tile) in group.Tiles.Index())
            if (i < starts.Length)
                PlayArrival(
                    Stage
                        .Tweens.Sequence()
                        .AppendInterval(VeilFrom)
                        .Append(TileTravel.Later(tile, () => starts[i] * myCamera.Transform.World, seconds, 0, bend))
                );
            else
            {
                var size = tile.Transform.LocalScale.X;
                tile.Transform.LocalScale = default;
                PlayArrival(Stage.Tweens.Sequence().AppendInterval(CardsFrom).Append(Tween.Scale(tile.Transform, size, AnimationTime)));
            }
        PlayArrival(Stage.Tweens.Sequence().AppendInterval(VeilFrom).Set(() => corner?.Clear()));
    }

    /// <summary>Light runs from the horses that have won something to the portrait of whom they pay.</summary>
    void SendLight(IEnumerable<HorseCaption> horses, Direction owner)
    {
        if (Overlay is not { } overlay)
            return;
        foreach (var horse in horses)
        {
            var trail = new SceneObject("trail", trails) { Layer = LayerTag.Effect }.AddComponent<EffectModel>();
            trail.Clip = "horse-pays";
            (trail.Spot, trail.Sources) = (OnScreen(overlay.seats.MiddleOf(owner)), [OnScreen(horse.frame.Transform.Position)]);
        }
    }

    /// <summary>A place on the screen as fractions of its width and height, from the upper left corner.</summary>
    Vector2 OnScreen(Vector3 place)
    {
        var at = trails.ToLocal(place);
        return new(0.5f + at.X / trails.Width, 0.5f - at.Y / trails.Height);
    }

    /// <summary>Places a group in front of the camera so that its tiles cover the slots of the card centred at x.</summary>
    void LayGroup(KaimaHorseGroup3D group, int tiles, float x, float scale)
    {
        var unit = KaimaHorseGroup3D.TileWidth / TileSize;
        group.Transform.LocalPosition = new(x * unit, -RowDrop / scale * unit, EyeDistance / scale * unit);
        group.Transform.LocalRotation = new(TileTilt, 0, 0);
        group.LayRow(tiles, SeatHorses.TilePitch * unit);
    }
}
