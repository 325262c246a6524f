using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Brings each player's horses from the table, turns them over as large 3D tiles and shows the local player's net count; then opens the result.</summary>
public sealed partial class KaimaView : BaseResultWindow
{
    /// <summary>Seconds from the opening until the result follows, the cards appear, the first horses turn and the count appears.</summary>
    const float ShowTime = 4.6f,
        CardsFrom = 1,
        TurnFrom = 1.3f,
        HorsesFrom = 2;

    /// <summary>Seconds in which the players' horses turn one after the other, until a caption follows, and for the count to grow.</summary>
    const float TurnTime = 0.6f,
        CaptionDelay = 0.3f,
        CountTime = 0.25f;

    const float CardGap = 16,
        WidestRow = 1040,
        CountHeight = 100,
        CountHeightOfNone = 56,
        CardScale = 0.76f,
        TrayMargin = 28;

    /// <summary>How far everything moves up as the window closes.</summary>
    const float LeavesUp = 80;

    /// <summary>The table darkens as the win's effect leaves it, so that it does not light up for a moment.</summary>
    const float VeilFrom = 0.45f,
        VeilTime = 0.4f;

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
        tray = null!;
    public Template seatTemplate = null!;

    /// <summary>The animations that bring the panel and its tiles.</summary>
    readonly List<Sequence> arrival = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        this.WhenResized(() =>
        {
            FitCamera();
            FinishArrival();
        });
    }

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
        Log.Debug($"中马数量：{net}");
        result.Sprite = net < 0 ? "word-mist/输" : "word-gold/中";
        ArtNum.SetText(Math.Abs(net).ToString());
        none.Value = hits is { Count: > 0 } ? "输赢相抵" : "未中马";
        none.Object.SetActive(net == 0);
        foreach (var word in (Component[])[result, ArtNum, ma])
            word.Object.SetActive(net != 0);
        count.Transform.Height = net == 0 ? CountHeightOfNone : CountHeight;
        count.SetActive(false);
        ShowSeats(end?.BeanDeskRoundItemInfo ?? new(), Args(datas).Optional(1, false));
        ShowTray();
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
                .Append(Tween.Scale(count.Transform, 1, CountTime).With(Eases.OutBack))
                .AppendInterval(ShowTime - HorsesFrom - CountTime)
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
    }

    /// <summary>The table darkens, and the players' cards appear over it.</summary>
    void ShowTray()
    {
        if (maskBg is { } veil)
        {
            var dark = veil.Alpha;
            veil.Alpha = 0;
            PlayArrival(Stage.Tweens.Sequence().AppendInterval(VeilFrom).Append(Tween.Fade(veil, dark, VeilTime)));
        }
        kaimaBg.Alpha = 0;
        PlayArrival(Stage.Tweens.Sequence().AppendInterval(CardsFrom).Append(Tween.FadeGroup(kaimaBg, 1, AnimationTime)));
    }
}
