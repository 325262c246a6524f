using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Shows the local player's net horse count and a card for each player while the table's horses turn; then opens the result.</summary>
public sealed class KaimaView : BaseResultWindow
{
    const float ShowTime = 4.6f,
        CardsFrom = 1,
        TurnFrom = 1.3f,
        TurnTime = 0.6f,
        HorsesFrom = 2,
        CardGap = 16,
        WidestRow = 1040,
        CardScale = 0.76f;

    /// <summary>Then the last stroke of the sound falls on the horses that lie open.</summary>
    const float SoundFrom = 0.9f;

    public SceneObject count = null!;
    public Image result = null!;
    public ArtNumber ArtNum = null!;
    public CanvasGroup kaimaBg = null!;
    public Transform seats = null!;
    public Template seatTemplate = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ClearSequences();
        Args(datas).Require(0, out Push_Desk_RoundEndInfo? end);
        var hits = end?.BeanDeskRoundItemInfo?.ResultList.LastOrDefault(one => one.Uid == GameContext.Uid)?.OpenHorseResult;
        var net = hits?.Sum(hit => hit.Multi >= 1 ? 1 : -1) ?? 0;
        Log.Debug($"中马数量：{net}");
        result.Sprite = net < 0 ? "word-mist/输" : "word-gold/中";
        ArtNum.SetText(Math.Abs(net).ToString());
        count.SetActive(false);
        ShowSeats(end?.BeanDeskRoundItemInfo ?? new(), hits ?? []);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(SoundFrom).AppendCallback(() => App.AudioManager.PlaySound(AudioPath.KaimaNew)));
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(HorsesFrom)
                .AppendCallback(() =>
                {
                    count.SetActive(true);
                    count.Transform.LocalScale = default;
                })
                .Append(Tween.Scale(count.Transform, 1, 0.25f).With(Eases.OutBack))
                .AppendInterval(ShowTime - HorsesFrom - 0.25f)
                .AppendCallback(() =>
                {
                    App.WindowManager.Close(WindowConst.Kaima);
                    AskResults(ResultConst.OpenResult, end);
                })
        );
    }

    /// <summary>The tiles on the table are too small to follow, so each player's are shown again, large and with their outcome.</summary>
    void ShowSeats(Bean_Desk_RoundItemInfo round, IEnumerable<Bean_Desk_HorseWinInfo> ownPayments)
    {
        App.DisplayUtils.RemoveAllChild(seats);
        var owners = Model?.homeInfo?.Category == (int)GameType.TypeZhuanZhuan ? round.BirdInfo : round.HorseInfo;
        var tiles = new List<TurningHorse>();
        var width = -CardGap;
        foreach (var player in (Model?.partnerList ?? []).OrderBy(player => Model!.GetPlayerRelativeDirection(player.Uid)))
        {
            if (owners.GetValueOrDefault(player.Uid)?.HorseList is not { Count: > 0 } horses)
                continue;
            var payments = round.ResultList.LastOrDefault(result => result.Uid == player.Uid)?.OpenHorseResult ?? [];
            tiles.AddRange(seatTemplate.Instantiate<SeatHorses>(seats).Show(player, horses, payments, ownPayments));
            width += SeatHorses.WidthFor(horses.Count) + CardGap;
        }
        var scale = width > 0 ? MathF.Min(CardScale, WidestRow / width) : 1;
        seats.LocalScale = new(scale, scale, 1);
        for (var i = 0; i < tiles.Count; i++)
            tiles[i].TurnAfter(TurnFrom + TurnTime * i / tiles.Count);
        kaimaBg.Alpha = 0;
        AddSequence(Stage.Tweens.Sequence().AppendInterval(CardsFrom).Append(Tween.FadeGroup(kaimaBg, 1, AnimationTime)));
    }
}
