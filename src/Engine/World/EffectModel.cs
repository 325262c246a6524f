using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// Plays an effect clip at its object's position and rotation. It restarts each time the object is activated, and draws nothing after the
/// clip ends.
/// </summary>
public sealed class EffectModel : WorldModel, IDrawnOver, IEffect
{
    /// <summary>How far the light of an effect falls that tiles hide, in table units.</summary>
    const float LightReaches = 0.45f;

    Clip? clip;
    string name = "";

    /// <summary>A clip of clips.json.</summary>
    public string Clip
    {
        get => name;
        set
        {
            name = value;
            clip = Stage.Single<BundleContent>().Clips.Find(value);
            if (clip == null)
                Stage.Log.Error($"clips.json has no effect \"{value}\"");
            Time = 0;
        }
    }

    public float Speed { get; set; } = 1;
    public float Time { get; set; }

    /// <summary>The origin of 2D parts, as a fraction of the screen's size; the centre by default.</summary>
    public Vector2 Spot { get; set; } = new(.5f);

    /// <summary>Scales the whole effect about <see cref="Spot"/>.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>1 is the clip's own.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>The positions from which coins fly to <see cref="Spot"/>, as fractions of the screen's size.</summary>
    public IReadOnlyList<Vector2> Sources { get; set; } = [];

    /// <summary>Replacements for the clip's texts, by part name.</summary>
    public IReadOnlyDictionary<string, string>? Words { get; set; }

    public bool Over => clip == null || !clip.Loops && Time > clip.Length + clip.Wait;

    public void Restart() => Time = 0;

    protected override void OnEnable()
    {
        base.OnEnable();
        Time = 0;
    }

    protected override void OnFrame()
    {
        if (Over)
            return;
        Time += Stage.Clock.DeltaTime * Speed;
        if (clip!.Loops)
            Time %= clip.Length;
        Stage.MarkChanged();
    }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        if (clip == null || Over)
            return;
        // A frame's shake is a fraction of half the picture, with y up.
        frame.Shake += EffectPainter.Shake(clip, Time) * new Vector2(2, -2) / WorldList.Design;
    }

    SKPath TilesAround(Vector3 place, in Lens lens, ModelGroup group) =>
        Object.Layer == WorldLayer.OwnHand // whose tiles are placed relative to their camera
            ? TileOutline.Around(
                Vector3.Transform(place, group.OwnView),
                LightReaches,
                group.Frame.OwnTiles,
                lens with
                {
                    View = Matrix4x4.Identity,
                }
            )
            : TileOutline.Around(place, LightReaches, group.Frame.Tiles, lens);

    // A separate method, because the closure would otherwise be allocated even when there are no sources.
    Vector2[] On(Vector2 size) => [.. Sources.Select(source => source * size)];

    void IDrawnOver.Draw(SKCanvas canvas, in Lens lens, ModelGroup group)
    {
        if (clip == null || Over)
            return;
        Matrix4x4 place = group.Place(Transform);
        Vector2 size = lens.Size;
        var painter = Stage.Single<EffectPainter>();
        painter.Art = Stage.Single<FlatWorld>().Art;
        using SKPath? tiles = clip.ShinesBehind ? TilesAround(place.Translation, lens, group) : null;
        bool follows = clip.Hangs || group.FromWorld != null; // else it lies on the cloth, from which heights count
        int saved = canvas.Save();
        canvas.Scale(Zoom, Zoom, Spot.X * size.X, Spot.Y * size.Y);
        painter.Draw(
            canvas,
            clip,
            Time,
            new EffectPlace(lens)
            {
                At = follows ? place.Translation : place.Translation with { Y = 0 },
                Scale = follows ? new Vector3(place.M11, place.M12, place.M13).Length() : 1,
                Yaw = MathF.Atan2(place.M31, place.M33) * (180 / MathF.PI),
                Opacity = Opacity,
                Spot = Spot * size,
                Sources = Sources.Count == 0 ? [] : On(size),
                Tiles = tiles,
                Words = Words,
            }
        );
        canvas.RestoreToCount(saved);
    }
}
