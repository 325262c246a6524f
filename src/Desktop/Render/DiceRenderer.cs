using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>Draws the dashboard while its cover is open and the dice are thrown.</summary>
sealed class DiceRenderer : IDisposable
{
    readonly Mesh _ring = new(DiceMeshes.Ring), _well = new(DiceMeshes.Well), _floor = new(DiceMeshes.Floor), _die = new(DiceMeshes.Die);
    readonly Mesh[] _petals = [.. Enumerable.Range(0, 4).Select(quarter => new Mesh(() => DiceMeshes.Petal(quarter)))];

    /// <summary>Draws one mesh with the shader, the picture and the frame's common values set.</summary>
    public delegate void Draw(Mesh mesh, ShaderProgram shader, in Matrix4x4 place);

    public ShaderProgram WellShader { get; } = new("solid.vs", "well.fs");
    public ShaderProgram DieShader { get; } = new("solid.vs", "die.fs");

    public void DrawDice(in DiceLook dice, ShaderProgram dashboard, Draw draw)
    {
        Clip clip = ClipSet.Table[DiceLook.Clip];
        float sink = clip.Value("cover", "sink", dice.Time), slide = clip.Value("cover", "slide", dice.Time), floor = clip.Value("floor", "height", dice.Time);
        Matrix4x4 left = dice.LeftDie(clip), right = dice.RightDie(clip);

        draw(_ring, dashboard, Matrix4x4.Identity);
        if (slide < .999f)
        {
            var away = Matrix4x4.CreateTranslation(0, DiceMeshes.Top - .0005f - sink, -slide * DiceMeshes.Open);
            for (int quarter = 0; quarter < 4; quarter++) draw(_petals[quarter], dashboard, away * Matrix4x4.CreateRotationY(quarter * MathF.PI / 2));
        }
        WellShader.Use();
        WellShader.Set("floorHeight", floor);
        WellShader.Set("leftDie", left.Translation);
        WellShader.Set("rightDie", right.Translation);
        draw(_well, WellShader, Matrix4x4.Identity);
        draw(_floor, WellShader, Matrix4x4.CreateTranslation(0, floor, 0));
        draw(_die, DieShader, left);
        draw(_die, DieShader, right);
    }

    public void Dispose()
    {
        foreach (IDisposable part in new IDisposable[] { _ring, _well, _floor, _die, WellShader, DieShader }) part.Dispose();
        foreach (Mesh petal in _petals) petal.Dispose();
    }
}
