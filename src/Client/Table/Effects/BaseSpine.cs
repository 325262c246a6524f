namespace Lumora.Client.Table;

/// <summary>Plays one clip of the figure on its object and reports its end. A play that does not loop destroys the object.</summary>
public sealed class BaseSpine : BaseBehaviour
{
    public string skinName = "default",
        animationName = "animation";

    /// <summary>The seat it belongs to, so that a score change can avoid it.</summary>
    public Direction direction;

    /// <param name="skin">Empty keeps the last one, as for the clip.</param>
    /// <param name="animation">The clip.</param>
    /// <param name="delay">Seconds before it shows.</param>
    /// <param name="speed">Playback speed; 1 is normal.</param>
    /// <param name="complete">After the first pass. A play that another one replaces never ends.</param>
    /// <param name="param">Handed to <paramref name="complete"/>.</param>
    /// <param name="loop">Repeats the clip and keeps the object.</param>
    public void PlaySpine(
        string skin = "",
        string animation = "",
        float delay = 0,
        float speed = 1,
        AniCallBack.CompleteDelegate? complete = null,
        object? param = null,
        bool loop = false
    )
    {
        if (Object.GetComponent<Figure>() is not { } figure)
        {
            complete?.Invoke(param);
            return;
        }
        if (skin.Length > 0)
            skinName = skin;
        if (animation.Length > 0)
            animationName = animation;
        figure.OnComplete.RemoveAllListeners();
        Object.SetActive(false);
        if (delay > 0)
            Stage.Tweens.Sequence().AppendInterval(delay).AppendCallback(Begin);
        else
            Begin();

        void Begin()
        {
            if (!this.IsAlive())
                return;
            Object.SetActive(true);
            figure.Speed = speed;
            figure.Skin = skinName;
            figure.OnComplete.AddListener(End);
            figure.Play(animationName, loop);
        }

        void End()
        {
            figure.OnComplete.RemoveAllListeners();
            if (!loop)
                Object.Destroy();
            complete?.Invoke(param);
        }
    }
}
