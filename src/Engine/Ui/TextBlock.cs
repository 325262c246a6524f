using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// A text laid out in lines, ready to draw. It is refilled when the text changes, and holds Skia's text blobs by their handles:
/// a wrapper object for each would be garbage with every row that scrolls into view.
/// </summary>
sealed class TextBlock : IDisposable
{
    const string Skia = "libSkiaSharp";

    public readonly record struct Run(nint Blob, float X, float Y, int Line, SKColor? Colour)
    {
        public void Draw(SKCanvas canvas, float x, float y, SKPaint paint)
        {
            sk_canvas_draw_text_blob(canvas.Handle, Blob, x, y, paint.Handle);
            GC.KeepAlive(canvas);
            GC.KeepAlive(paint);
        }
    }

    ~TextBlock() => Clear();

    public List<Run> Runs { get; } = [];
    public List<float> Lines { get; } = [];
    public float Height { get; set; }

    /// <summary>Adds the builder's glyphs to the last line, and empties the builder.</summary>
    public void Add(SKTextBlobBuilder builder, float x, float baseline, SKColor? colour)
    {
        if (sk_textblob_builder_make(builder.Handle) is not 0 and var blob)
            Runs.Add(new(blob, x, baseline, Lines.Count - 1, colour));
        GC.KeepAlive(builder);
    }

    public void Clear()
    {
        foreach (var run in Runs)
            sk_textblob_unref(run.Blob);
        Runs.Clear();
        Lines.Clear();
    }

    public void Dispose()
    {
        Clear();
        GC.SuppressFinalize(this);
    }

    [DllImport(Skia, CallingConvention = CallingConvention.Cdecl)]
    static extern nint sk_textblob_builder_make(nint builder);

    [DllImport(Skia, CallingConvention = CallingConvention.Cdecl)]
    static extern void sk_textblob_unref(nint blob);

    [DllImport(Skia, CallingConvention = CallingConvention.Cdecl)]
    static extern void sk_canvas_draw_text_blob(nint canvas, nint blob, float x, float y, nint paint);
}
