using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Tips that are plain pictures with a frame effect: two kinds of call, a ready hand from the deal, the winning pattern.</summary>
public partial class GameAniView
{
    /// <summary>Puts an effect under one of the layer's parents, keeping its local placement.</summary>
    public void AddEffect(SceneObject effectObj, Transform targetParent)
    {
        effectObj.Transform.SetParent(targetParent);
        StartShowEffectCamera();
    }

    /// <summary>A new picture on the layer, at its native size. The caller destroys it.</summary>
    public Image GetImage(string sprite)
    {
        var made = new SceneObject(sprite);
        AddEffect(made, imageLayer);
        var image = made.AddComponent<Image>();
        (image.TakesPresses, image.Sprite) = (false, sprite);
        return image;
    }

    /// <summary>A new frame effect by its number; null while effects are switched off, except for those that are a tip by themselves.</summary>
    public SceneObject? CheckGameEffect(int type)
    {
        var isTip = type is >= TipPictures.FirstTip and <= TipPictures.LastTip;
        if (!EffectsOn && !isTip)
            return null;
        Log.Debug($" CheckGameEffect 特效 ：{TipPictures.gameEffectName[type]}");
        // Both bursts are one effect; their own names only stand in the log.
        return GameUtils.GetEffect(type is TipPictures.CallBurst or TipPictures.WinBurst ? "hulizi" : TipPictures.gameEffectName[type]);
    }

    /// <summary>Plays a frame effect once and destroys it.</summary>
    public static void PlayActionOnce(SceneObject action, Action? doneAction = null)
    {
        var frames = action.GetComponent<FrameAnimation>()!;
        frames.onCompleteEvent.AddListener(() =>
        {
            RecycleEffect(action);
            doneAction?.Invoke();
        });
        frames.Play(0, 1);
    }

    /// <summary>One entry per number, null where <see cref="CheckGameEffect"/> gives none.</summary>
    public List<SceneObject?> CheckGameEffects(params IEnumerable<int> param) => [.. param.Select(CheckGameEffect)];

    /// <summary>Shows a pattern as a plain picture in the middle; nothing for a pattern without one.</summary>
    public virtual void PlayEndTip(YakuType type, bool isDouble)
    {
        Log.Debug($"GameAni :: PlayEndTip  -- 1 :: YakuType : {type}");
        if (type.Row()?.Picture is not { Length: > 0 } picture)
            return;
        MakeRoom();
        HandlerWinTip(
            picture,
            isDouble
                ? CheckGameEffects(TipPictures.RareGlow, TipPictures.RareRing)
                : CheckGameEffects(TipPictures.PlainGlow, TipPictures.PlainRing)
        );
    }

    static void RecycleEffect(SceneObject eff) => eff.Destroy();

    static void RecycleImage(Image image) => image.Object.Destroy();

    void HandlerWinTip(string picture, List<SceneObject?> effects)
    {
        var place = PlaceOf(TitleSpot);
        PlayFrames(effects[0], place + new Vector3(-26, 0, 0), 2.5f);
        PlayFrames(effects[1], place + new Vector3(-17, -25, 0), 2.5f);
        var title = GetImage(picture);
        title.Transform.LocalPosition = place;
        AddSequence(
            Stage
                .Tweens.Play(Tween.Scale(title.Transform, 1.5f, 0.1f))
                .AppendCallback(() =>
                {
                    var echo = GetImage(picture);
                    (echo.Transform.LocalPosition, echo.Transform.LocalScale) = (place, new(1.5f));
                    AddSequence(Grow(Stage.Tweens.Sequence(), echo, 2.5f, 0, 0.4f).AppendCallback(() => RecycleImage(echo)));
                })
                .AppendInterval(1)
                .Append(Tween.Scale(title.Transform, 1.8f, 0.3f))
                .Append(Tween.Scale(title.Transform, 0, 0.2f))
                .Join(Tween.Fade(title, 0, 0.2f))
                .AppendCallback(() => RecycleImage(title))
        );
    }

    /// <summary>刮风 or 下雨 as a picture. The game plays wind and rain as effects; only code patches call for the words.</summary>
    void HandlerActionTip(float delayTime, Direction flag, ActionType type, Action? complete)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(HandlerActionTip));
        var picture = type == ActionType.Order ? "img_guafeng" : "img_xiayu";
        var place = ParserPosGrp(flag);
        var (word, echo) = (GetImage(picture), GetImage(picture));
        word.Transform.LocalPosition = echo.Transform.LocalPosition = place;
        (word.Transform.LocalScale, word.Alpha) = (new(0, 0, 1), 0);
        echo.Object.SetActive(false);
        var steps = Stage.Tweens.Sequence().AppendInterval(delayTime / 1000);
        Grow(steps, word, 0.25f, 0.25f, 0.12f);
        Grow(steps, word, 0.625f, 1, 0.09f);
        Grow(steps, word, 1, 1, 0.09f);
        steps.AppendCallback(() =>
        {
            RecycleImage(word);
            echo.Object.SetActive(true);
            PlayFrames(CheckGameEffect(TipPictures.CallBurst), place + new Vector3(5, 5, 0), 1.45f);
        });
        Grow(steps, echo, 2.4f, 0.2f, 0.408f).Append(Tween.Fade(echo, 0, 0.12f)).AppendInterval(0.3f);
        AddSequence(
            steps.AppendCallback(() =>
            {
                RecycleImage(echo);
                complete?.Invoke();
            })
        );
    }

    void HandlerGameTip(Direction flag, GameTipType type)
    {
        if (!TipPictures.gameTipImageName.TryGetValue(type, out var picture))
            return;
        var tip = GetImage(picture);
        var size = type == GameTipType.DianPao ? 0.55f : 1;
        (tip.Transform.LocalPosition, tip.Transform.LocalScale, tip.Alpha) = (ParserPosGrp(flag), new(size, size, 1), 0.5f);
        AddSequence(
            Grow(Stage.Tweens.Sequence(), tip, 2.5f * size, 1, 0.2f)
                .Append(Tween.Scale(tip.Transform, 1.5f * size, 0.1f))
                .Append(Tween.Scale(tip.Transform, 1.6f * size, 0.1f))
                .AppendInterval(0.8f)
                .AppendCallback(() => RecycleImage(tip))
        );
    }

    /// <summary>Where a picture tip of that seat stands.</summary>
    Vector3 ParserPosGrp(Direction flag)
    {
        var (w, h) = (Transform.Size.X, Transform.Size.Y);
        return flag switch
        {
            Direction.Front => new(0, -h / 6, 0),
            Direction.Right => new(w / 4, h / 6, 0),
            Direction.Top => new(0, h / 3, 0),
            Direction.Left => new(-w / 4, h / 6, 0),
            _ => default,
        };
    }

    void PlayFrames(SceneObject? effect, Vector3 place, float scale)
    {
        if (effect == null)
            return;
        AddEffect(effect, ui);
        (effect.Transform.LocalPosition, effect.Transform.LocalScale) = (place, new(scale, scale, 1));
        PlayActionOnce(effect);
    }

    static Sequence Grow(Sequence steps, Image image, float scale, float alpha, float seconds) =>
        steps.Append(Tween.Scale(image.Transform, scale, seconds)).Join(Tween.Fade(image, alpha, seconds));
}
