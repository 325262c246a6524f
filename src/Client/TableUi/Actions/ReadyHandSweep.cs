using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The light that sweeps along a great hand when it has just become ready.</summary>
public sealed class ReadyHandSweep : OverlayElement
{
    /// <summary>The width of a tile in the hand; and how many seconds the light sweeps, and the word shows.</summary>
    const float TilePitch = 98,
        SweepTime = 1,
        WordTime = 1.2f;

    /// <summary>Values of the server's "huEffect"; with any other it plays once a round.</summary>
    const int Never = 0,
        EveryTime = 2;

    public Figure TingSweep = null!,
        TingWord = null!;
    public SceneObject TingParticle = null!;

    /// <summary>The room that the hand's tiles take.</summary>
    public Transform Tiles = null!;

    Sequence? TingParticleSequence;

    /// <summary>Plays the light sweep if the hand meets the server's minimum value and frequency limit.</summary>
    public void CheckSweep(JsonNode? rules, bool end, bool waits, bool showEffect)
    {
        var kind = rules.Int("huEffect");
        if (kind == Never || Model is not { } table)
            return;
        if (kind == EveryTime)
            table.ShowTingEffected = false;
        var tiles = table.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap.Count ?? 0;
        if (
            showEffect
            && waits
            && !end
            && table is { IsPutDown: true, ShowTingEffected: false }
            && !(View?.scmjHuCardView?.FrontHuPaiNum() > 0)
            && !GameUtils.IsCrazyMj()
            && tiles >= rules.Int("handNumbers")
            && BestMulti(table.handCardTingInfo) >= rules.Int("cardNumbers")
        )
        {
            table.ShowTingEffected = true;
            Sweep(tiles);
        }
        if (waits)
            table.IsPutDown = false;
    }

    static int BestMulti(Bean_Desk_HandCardTingInfo? ting) =>
        ting == null
            ? 0
            : ting
                .TingAllInfoMap.Values.Select(all => all.MaxMulti)
                .Concat(ting.TingListMap.Values.SelectMany(waits => waits.BeanCardTingInfo).Select(wait => wait.Multi))
                .DefaultIfEmpty()
                .Max();

    void Sweep(int tiles)
    {
        Begin(TingWord, "animation");
        Begin(TingSweep, "ting");
        TingSweep.Transform.LocalScale = new(MathF.Round(tiles / (float)HandSize.Dealt, 4), 1, 1);
        App.DisplayUtils.SetLocalPosX(TingSweep.Transform, (tiles - HandSize.Dealt) * TilePitch / 2);
        var spark = TingParticle.Transform;
        TingParticle.SetActive(true);
        Tiles.SizeDelta = Tiles.SizeDelta with { X = tiles * TilePitch };
        spark.LocalPosition = default;
        TingParticleSequence?.Kill();
        TingParticleSequence = Stage
            .Tweens.Sequence()
            .Append(Tween.MoveLocalX(spark, tiles * TilePitch, SweepTime))
            .Set(() => TingParticle.SetActive(false))
            .AppendInterval(WordTime - SweepTime)
            .Set(() =>
            {
                TingSweep.Object.SetActive(false);
                TingWord.Object.SetActive(false);
            });
        AddSequence(TingParticleSequence);

        static void Begin(Figure light, string clip)
        {
            light.Object.SetActive(true);
            light.Play(clip);
        }
    }
}
