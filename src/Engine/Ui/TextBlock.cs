using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A text in lines, as the graphics card takes it.</summary>
sealed class TextBlock : IDisposable
{
    public readonly record struct Run(SKTextBlob Blob, float X, float Y, int Line, SKColor? Colour);

    public List<Run> Runs { get; } = [];
    public List<float> Lines { get; } = [];
    public float Height { get; set; }

    public void Dispose()
    {
        foreach (var run in Runs)
            run.Blob.Dispose();
    }
}
