using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>What is announced over the table makes room for what comes next: it fades, and ends unseen at its usual time.</summary>
public partial class GameAniView
{
    /// <summary>Seconds within which things belong to one announcement, such as the words of two winners.</summary>
    const float Together = 0.5f;

    const float FadeTime = 0.2f;

    /// <summary>The effects that reach over the places of score changes: scenes behind titles, rain and wind.</summary>
    readonly List<EffectModel> scenes = [];

    /// <summary>The score changes that came together, and when.</summary>
    readonly List<ArtNumber> sums = [];
    float sumsSince;

    Sequence? tipsFading;

    /// <summary>Before a word or a title.</summary>
    void MakeRoom()
    {
        foreach (var made in inWorld)
            if (made.IsAlive() && made.GetComponent<EffectModel>() is { } effect)
                FadeOld(effect);
        foreach (var title in Titles())
            if (title.Object.GetComponent<Figure>() is { } figure && figure.Time > 0)
                Fade(figure);
        FadeOldSums();
    }

    /// <summary>Before a title that fills the middle: the seats' tips reach into what plays behind it.</summary>
    void FadeTips()
    {
        tipsFading = Stage.Tweens.Sequence();
        foreach (var figure in AniSpines)
            if (figure is { Playing: true })
                tipsFading.Join(Tween.Fade(figure, 0, FadeTime));
        AddSequence(tipsFading);
    }

    /// <summary>Before a score change. It stands clear of the titles, but not of what plays behind them.</summary>
    void MakeRoomFor(ArtNumber sum)
    {
        scenes.RemoveAll(static scene => !scene.IsAlive());
        scenes.ForEach(FadeOld);
        FadeOldSums();
        if (sums.Count == 0)
            sumsSince = Stage.Clock.Time;
        sums.Add(sum);
    }

    void FadeOldSums()
    {
        if (Stage.Clock.Time - sumsSince < Together)
            return;
        foreach (var sum in sums)
            if (sum.IsAlive())
                Fade(sum);
        sums.Clear();
    }

    void FadeOld(EffectModel effect)
    {
        if (effect.Time > Together * effect.Speed)
            Fade(effect);
    }

    void Fade(EffectModel effect) =>
        AddSequence(Stage.Tweens.Play(Tween.Value(effect, () => effect.Opacity, opacity => effect.Opacity = opacity, 0, FadeTime)));

    void Fade(Graphic graphic) => AddSequence(Stage.Tweens.Play(Tween.Fade(graphic, 0, FadeTime)));
}
