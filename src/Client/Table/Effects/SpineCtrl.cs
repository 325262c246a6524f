namespace Lumora.Client.Table;

/// <summary>Plays clips of the figure on its object, which may stay for further plays, and puts sprites into its slots.</summary>
public sealed class SpineCtrl : BaseBehaviour
{
    public string skinName = "default",
        animationName = "animation";

    readonly Dictionary<(string Slot, string Attachment), string?> replaced = [];
    readonly Dictionary<string, string> shown = [];
    readonly List<Action> waiting = [];
    bool built;

    /// <summary>The figure that is played; by default the one on this object.</summary>
    public Figure? skeleton
    {
        get => field ??= Object.GetComponent<Figure>();
        set;
    }

    /// <summary>
    /// Plays a clip; an empty name keeps the last one. <paramref name="complete"/> is called after the first pass, also when a later
    /// play has replaced the clip by then. Only a play that does not loop hides or destroys the object.
    /// </summary>
    public void PlaySpine(
        string skin = "",
        string animation = "",
        float delay = 0,
        float speed = 1,
        AniCallBack.CompleteDelegate? complete = null,
        object? param = null,
        bool loop = false,
        bool autoDestroy = true,
        bool autoHide = true
    )
    {
        if (skeleton is not { } figure)
        {
            complete?.Invoke(param);
            return;
        }
        if (skin.Length > 0)
            skinName = skin;
        if (animation.Length > 0)
            animationName = animation;
        if (!built)
        {
            built = true;
            figure.Skin = skinName;
            figure.OnComplete.AddListener(OnPassEnded);
        }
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
            figure.Play(animationName, loop);
            waiting.Add(End);
        }

        void End()
        {
            if (!loop && autoHide && Object.IsAlive())
                Object.SetActive(false);
            if (!loop && autoDestroy)
                Object.Destroy();
            complete?.Invoke(param);
        }
    }

    /// <summary>Like <see cref="PlaySpine"/>; the task ends with <paramref name="param"/> after the first pass.</summary>
    [CalledByPatches]
    public Task<object?> PlaySpineAsync(
        string skin = "",
        string animation = "",
        float delay = 0,
        float speed = 1,
        object? param = null,
        bool loop = false,
        bool autoDestroy = true,
        bool autoHide = true
    )
    {
        var done = new TaskCompletionSource<object?>();
        PlaySpine(skin, animation, delay, speed, body => done.TrySetResult(body), param, loop, autoDestroy, autoHide);
        return done.Task;
    }

    /// <summary>Shows an attachment in a slot: the sprite of that name, unless <see cref="ChangeBySprite"/> has replaced it.</summary>
    [CalledByPatches]
    public void SetAttachment(string slotName, string attachmentName)
    {
        shown[slotName] = attachmentName;
        skeleton?.Attach(slotName, replaced.TryGetValue((slotName, attachmentName), out var sprite) ? sprite : attachmentName);
    }

    /// <summary>Replaces the picture of an attachment. Slots belong to the whole figure, so this holds for every skin.</summary>
    public void ChangeBySprite(string? sprite, string slotName, string attachmentName, string skinName = "")
    {
        if (!string.IsNullOrEmpty(sprite))
            Replace(slotName, attachmentName, sprite, skinName);
    }

    /// <summary>Leaves the slot empty while it shows this attachment.</summary>
    [CalledByPatches]
    public void RemoveAttachment(string slotName, string attachmentName, string skinName = "") =>
        Replace(slotName, attachmentName, "", skinName);

    /// <summary>Repeats the part of the playing clip between two times, at normal speed.</summary>
    [CalledByPatches]
    public void SetLoopByDuration(float start, float end)
    {
        skeleton?.LoopBetween(start, end);
        skeleton?.Speed = 1;
    }

    [CalledByPatches]
    public void SetLoop(bool isLoop) => skeleton?.Looping = isLoop;

    void Replace(string slot, string attachment, string sprite, string skin)
    {
        replaced[(slot, attachment)] = sprite;
        // A skin that is named here is a copy of the component's own one.
        if (skin.Length > 0 && skin != skeleton?.Skin)
            skeleton?.Skin = skinName;
        if (shown.GetValueOrDefault(slot, attachment) == attachment)
            skeleton?.Attach(slot, sprite);
    }

    void OnPassEnded()
    {
        if (waiting.Count == 0)
            return;
        // A callback may start the next play, which must wait for a pass of its own.
        var ended = waiting.ToArray();
        waiting.Clear();
        foreach (var end in ended)
            end();
    }
}
