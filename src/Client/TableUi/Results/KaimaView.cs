using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The horses of a coin round turn up at the seats; their count for the player stands above them until the result opens.</summary>
public sealed class KaimaView : BaseResultWindow
{
    const float ShowTime = 4.6f,
        HorsesFrom = 2;

    /// <summary>Then the last stroke of the sound falls on the horses that lie open.</summary>
    const float SoundFrom = 0.9f;

    public SceneObject count = null!;
    public Image result = null!,
        ma = null!;
    public ArtNumber ArtNum = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ClearSequences();
        Args(datas).Require(0, out Push_Desk_RoundEndInfo? end);
        var hits = end?.BeanDeskRoundItemInfo?.ResultList.LastOrDefault(one => one.Uid == GameContext.Uid)?.OpenHorseResult;
        var net = hits?.Sum(hit => hit.Multi >= 1 ? 1 : -1) ?? 0;
        Log.Debug($"中马数量：{net}");
        result.Sprite = net switch
        {
            < 0 => "word-mist/输",
            0 => "word-mist/未中马",
            _ => "word-gold/中",
        };
        ArtNum.SetText(Math.Abs(net).ToString());
        ArtNum.Object.SetActive(net != 0);
        ma.Object.SetActive(net != 0);
        count.SetActive(false);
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
}
