using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// Draws one figure's current clip at a given time. It has no clock; its owner supplies the time.
/// </summary>
public sealed class Puppet
{
    readonly ArtLibrary art;
    readonly FigureBook book;
    readonly FigureDefinition figure;
    readonly Dictionary<string, string> attached = [];
    readonly SKPaint paint = new();
    FigureMotion motion = null!;
    Sprite?[] sprites = [];
    Sprite[]?[] frames = [];

    internal Puppet(ArtLibrary art, FigureBook book, FigureDefinition figure)
    {
        this.art = art;
        this.book = book;
        this.figure = figure;
        Play(figure.Clips.Keys.First());
    }

    public string Clip { get; private set; } = "";

    public string Skin { get; private set; } = "default";

    /// <summary>Seconds that the clip shown now lasts.</summary>
    public float Length => motion.Length;

    /// <summary>Whether the clip loops; other clips hold their last frame.</summary>
    public bool Loops => motion.Loops;

    public IReadOnlyCollection<string> Clips => figure.Clips.Keys;

    /// <summary>The sprites of the clip shown now.</summary>
    internal IEnumerable<Sprite> Sprites => sprites.OfType<Sprite>().Concat(frames.SelectMany(set => set ?? [])).Distinct();

    /// <summary>Switches to another clip. Returns false and keeps the current one when the figure has no such clip.</summary>
    public bool Play(string clip)
    {
        if (!figure.Clips.ContainsKey(clip))
            return false;
        if (Clip == clip)
            return true;
        Clip = clip;
        Dress();
        return true;
    }

    /// <summary>Selects the skin, which applies to all clips of the figure.</summary>
    public void Wear(string skin)
    {
        if (Skin == skin)
            return;
        Skin = skin;
        Dress();
    }

    /// <summary>Puts a sprite into a named slot. An empty name empties the slot; null restores its own picture.</summary>
    public void Attach(string slot, string? sprite)
    {
        if (sprite == null)
            attached.Remove(slot);
        else
            attached[slot] = sprite;
        Dress();
    }

    /// <summary>Draws the clip at the given time, centred on the origin.</summary>
    public void Draw(SKCanvas canvas, float time, float alpha = 1, SKColorFilter? filter = null)
    {
        paint.ColorFilter = filter;
        if (motion.Loops && motion.Length > 0)
            time %= motion.Length;
        foreach (var part in motion.Parts)
            Draw(canvas, part, time, alpha);
    }

    void Draw(SKCanvas canvas, FigurePart part, float time, float alpha)
    {
        if (time < part.From || time > part.To)
            return;
        alpha *= part.Alpha?.At(time) ?? 1;
        var scale = part.Scale?.At(time) ?? 1;
        if (part.Pulse.Seconds > 0)
            scale *= 1 + part.Pulse.Amount * MathF.Sin(MathF.Tau * time / part.Pulse.Seconds);
        if (alpha <= 0.004f || scale == 0) // fainter than one of 255 steps
            return;
        canvas.Save();
        canvas.Translate(part.X?.At(time) ?? 0, part.Y?.At(time) ?? 0);
        var turn = (part.Turn?.At(time) ?? 0) + part.Spin * time;
        if (turn != 0)
            canvas.RotateDegrees(turn);
        canvas.Scale(scale * (part.Wide?.At(time) ?? 1), scale * (part.High?.At(time) ?? 1));
        if (part.ClipSize.Width > 0)
            canvas.ClipRoundRect(
                art.Rounded(
                    SKRect.Create(-part.ClipSize.Width / 2, -part.ClipSize.Height / 2, part.ClipSize.Width, part.ClipSize.Height),
                    part.ClipRadius
                ),
                antialias: true
            );
        var sprite = sprites[part.Index];
        if (this.frames[part.Index] is { } frames)
        {
            var number = (int)((time - part.From) * part.Rate);
            sprite =
                motion.Loops ? frames[number % frames.Length]
                : number < frames.Length ? frames[number]
                : null;
        }
        if (sprite != null)
        {
            paint.Color = SKColors.White.WithAlpha((byte)Math.Clamp(alpha * 255, 0, 255));
            paint.BlendMode = part.IsLight ? SKBlendMode.Overlay : SKBlendMode.SrcOver;
            var size = part.Size.Width > 0 ? part.Size : sprite.Size;
            sprite.Draw(canvas, SKRect.Create(-size.Width / 2, -size.Height / 2, size.Width, size.Height), paint);
        }
        foreach (var child in part.Parts)
            Draw(canvas, child, time, alpha);
        canvas.Restore();
    }

    /// <summary>Resolves the clip's sprites in advance, so that drawing only has to position them.</summary>
    void Dress()
    {
        var values = figure.Clips[Clip].Split('|');
        motion = book.Motion(values[0]);
        values[0] = book.Skin(figure, Skin);
        sprites = new Sprite?[motion.Count];
        frames = new Sprite[]?[motion.Count];
        foreach (var part in motion.Parts)
            Dress(part, values);
    }

    void Dress(FigurePart part, string[] values)
    {
        if (part.Slot != null && this.attached.TryGetValue(part.Slot, out var attached))
            sprites[part.Index] = attached == "" ? null : art.Get(attached);
        else if (part.Show != null && Filled(part.Show, values) is { } name)
            sprites[part.Index] = art.Get(name);
        if (part.Frames != null && Filled(part.Frames, values) is { } set)
        {
            var frames = new List<Sprite>();
            while (art.Has($"{set}_{frames.Count}"))
                frames.Add(art.Get($"{set}_{frames.Count}"));
            this.frames[part.Index] = frames.Count > 0 ? [.. frames] : [art.Get(set + "_0")];
        }
        foreach (var child in part.Parts)
            Dress(child, values);
    }

    /// <summary>Fills placeholders, {0} to {9}, in a name. Null when a value is missing or empty, which hides the part.</summary>
    static string? Filled(string name, string[] values)
    {
        for (var at = name.IndexOf('{'); at >= 0; at = name.IndexOf('{'))
        {
            var number = name[at + 1] - '0';
            if (number >= values.Length || values[number].Length == 0)
                return null;
            name = string.Concat(name.AsSpan(0, at), values[number], name.AsSpan(at + 3));
        }
        return name;
    }
}
