using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>
/// The dashboard while its cover is open and the dice are thrown. Ring, petals, well and dice are one mesh, drawn in one call like
/// the closed dashboard: each vertex names its part, and each part has its own transform.
/// </summary>
sealed class DiceRenderer
{
    readonly Vector4[] places = new Vector4[DiceMeshes.Parts * 3];

    public Mesh Mesh { get; } = new(DiceMeshes.All);
    public ShaderProgram Shader { get; } = new("dice.vs", "dice.fs");

    /// <summary>Puts everything where it is at that moment of the throw.</summary>
    public void Place(in DiceLook dice)
    {
        Clip clip = ClipSet.Table[DiceLook.Clip];
        float sink = clip.Value("cover", "sink", dice.Time),
            slide = clip.Value("cover", "slide", dice.Time),
            floor = clip.Value("floor", "height", dice.Time);
        var away = Matrix4x4.CreateTranslation(0, DiceMeshes.Top - .0005f - sink, -slide * DiceMeshes.Open);

        Place(DiceMeshes.Still, Matrix4x4.Identity);
        for (int quarter = 0; quarter < 4; quarter++)
            Place(DiceMeshes.FirstPetal + quarter, away * Matrix4x4.CreateRotationY(quarter * MathF.PI / 2));
        Place(DiceMeshes.Ground, Matrix4x4.CreateTranslation(0, floor, 0));
        Place(DiceMeshes.LeftDie, dice.LeftDie(clip));
        Place(DiceMeshes.RightDie, dice.RightDie(clip));
        Shader.Use();
        Shader.Set("places", places);
    }

    void Place(int part, in Matrix4x4 at) => ShaderProgram.WriteRows(at, places.AsSpan(part * 3));
}
