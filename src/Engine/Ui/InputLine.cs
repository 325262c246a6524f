/*
 * Paints editable text and translates between caret indices and points on screen. Show hands over
 * the text, caret and selection, and discards the shaped text only when its content or line mode
 * changed. LayOut rebuilds the shape, the drawable block and the caret stops on demand, so members
 * that read these call it first. The scroll offset is updated only while painting, so IndexAt and
 * CaretFoot work with the offset of the latest paint.
 */
using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>Draws a text field's text, caret and selection, scrolled to keep the caret visible.</summary>
sealed class InputLine : Graphic
{
    /// <summary>Line height as a multiple of the font size.</summary>
    const float LineSpacing = 1.4f;

    /// <summary>What stays free above the first and below the last of several lines.</summary>
    const float Margin = 4;

    const float SelectionAlpha = 0.6f,
        PlaceholderAlpha = 0.45f;

    /// <summary>
    /// Places where the caret can stand, filled by LayOut. At relies on ascending text indices, and
    /// the last stop marks the end of the text.
    /// </summary>
    readonly List<CaretStop> stops = [];
    string words = "",
        hint = "";
    int caret,
        anchor;
    bool isFocused,
        multiline,
        showsCaret;
    float size = 20,
        blinksSince;
    /// <summary>
    /// The size the block was built for; LayOut compares it with the current one to notice a
    /// resize.
    /// </summary>
    Vector2 scrolled,
        laidOutFor;
    Align align = Align.Left;
    TextShape? shape;
    TextBlock? block;

    public InputLine()
        : base(Text.FirstColour) => TakesPresses = false;

    public float FontSize
    {
        get => size;
        set
        {
            size = value;
            Forget();
        }
    }
    /// <summary>
    /// Alignment enters only through Start, so a change needs no new shaping, unlike a change of
    /// FontSize.
    /// </summary>
    public Align Align
    {
        get => align;
        set
        {
            align = value;
            Refresh();
        }
    }

    protected internal override bool Tinted => false;

    public void Show(string text, string placeholder, int caretAt, int anchorAt, bool focused, bool lines)
    {
        if (text != words || placeholder != hint || lines != multiline)
            Forget();
        words = text;
        hint = placeholder;
        caret = caretAt;
        anchor = anchorAt;
        isFocused = focused;
        multiline = lines;
        blinksSince = Stage.Clock.Time;
        showsCaret = focused;
        Refresh();
    }

    /// <summary>Blinks the caret once a second; typing restarts the cycle, so the caret stays visible.</summary>
    public void Blink()
    {
        if (!isFocused)
            return;
        // The caret shows in the first half of each second: 2.7 seconds after the last Show the
        // remainder is 0.7, so it is hidden.
        var now = (Stage.Clock.Time - blinksSince) % 1 < 0.5f;
        if (now == showsCaret)
            return;
        showsCaret = now;
        Refresh();
    }

    /// <summary>The caret's lower end, in UI coordinates.</summary>
    public Vector2 CaretFoot
    {
        get
        {
            LayOut();
            var (at, size) = (At(caret), Transform.Size);
            // Lines count downwards from the top while the transform's y runs upwards, hence the
            // subtraction. One line at font size 20 is 28 high; in a box of 40, Top is 6 and the
            // foot lies 40 - 6 - 28 = 6 above the lower edge.
            var foot = Transform.Corner + new Vector2(Start(size.X) + at.X, size.Y - Top(size.Y) - (at.Line + 1) * LineHeight);
            var world = Transform.ToWorld(new(foot, 0));
            return new(world.X, world.Y);
        }
    }

    public int IndexAt(Vector2 point)
    {
        LayOut();
        var at = Transform.ToFlat(point) - Transform.Corner;
        var (x, y) = (at.X - Start(Transform.Size.X), Transform.Size.Y - at.Y - Top(Transform.Size.Y));
        // A point above or below the text is clamped to the first or last line, so it still yields
        // an index.
        return Nearest(x, Math.Clamp((int)MathF.Floor(y / LineHeight), 0, stops[^1].Line));
    }

    /// <summary>The caret index that many lines below (or above) another.</summary>
    public int IndexBeside(int index, int lines)
    {
        LayOut();
        var from = At(index);
        var line = from.Line + lines;
        return line < 0 ? 0
            : line > stops[^1].Line ? stops[^1].At
            : Nearest(from.X, line);
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        LayOut();
        var ink = paint.Color;
        var place = At(caret);
        // Must run before x and y are computed, since Start and Top read the offset it sets.
        ScrollToCaret(box, place);
        // The 2 extra units leave room for a caret at the right edge, which reaches 0.5 + 1.5
        // beyond its stop.
        canvas.ClipRect(SKRect.Inflate(box, 2, 0));
        float x = box.Left + Start(box.Width),
            y = box.Top + Top(box.Height);
        if (isFocused && anchor != caret)
        {
            paint.Color = Art.Tokens.Colour("jade-300").WithAlpha((byte)(ink.Alpha * SelectionAlpha));
            int from = Math.Min(anchor, caret),
                to = Math.Max(anchor, caret);
            // Fills the strip between each selected stop and the next one on the same line; a
            // line's last stop has no such neighbour and adds nothing. The text is drawn
            // afterwards, so it stays on top.
            for (var i = 0; i < stops.Count - 1; i++)
                if (stops[i].At >= from && stops[i].At < to && stops[i + 1].Line == stops[i].Line)
                    canvas.DrawRect(
                        x + stops[i].X,
                        y + stops[i].Line * LineHeight + LineHeight * 0.1f,
                        stops[i + 1].X - stops[i].X + 0.5f,
                        LineHeight * 0.8f,
                        paint
                    );
        }
        paint.Color = words == "" ? ink.WithAlpha((byte)(ink.Alpha * PlaceholderAlpha)) : ink;
        foreach (var run in block!.Runs)
            run.Draw(canvas, x + run.X, y + run.Y, paint);
        if (!isFocused || !showsCaret)
            return;
        paint.Color = ink;
        canvas.DrawRect(x + place.X + 0.5f, y + place.Line * LineHeight + LineHeight * 0.14f, 1.5f, LineHeight * 0.72f, paint);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        block?.Dispose();
        block = null;
    }

    float LineHeight => size * LineSpacing;

    float Start(float width)
    {
        // With no words the block holds the placeholder, whose width comes from the shape because
        // the only stop is at 0. Text wider than the box follows the scroll offset whatever the
        // alignment; otherwise text 80 wide in 200 starts at 120 for right and 60 for centre.
        var wide = words == "" ? shape!.Natural : stops[^1].X;
        return multiline || align == Align.Left || wide > width ? -scrolled.X
            : align == Align.Right ? width - wide
            : (width - wide) / 2;
    }

    float Top(float height) => multiline ? Margin - scrolled.Y : (height - LineHeight) / 2;

    void ScrollToCaret(SKRect box, CaretStop at)
    {
        if (!isFocused)
        {
            scrolled = Vector2.Zero;
            return;
        }
        var last = stops[^1];
        // Caret size and text height both include the two margins, so the last line can scroll
        // fully into view. Ten lines of 28 in a box of 148 scroll by 252 + 36 - 148 = 140, leaving
        // 4 free below.
        if (multiline)
            scrolled = new(
                0,
                ScrollWithin(
                    scrolled.Y,
                    at.Line * LineHeight,
                    LineHeight + 2 * Margin,
                    (last.Line + 1) * LineHeight + 2 * Margin,
                    box.Height
                )
            );
        else
            scrolled = new(ScrollWithin(scrolled.X, at.X, 0, last.X, box.Width), 0);
    }

    /// <summary>Scrolls no farther than needed to show the caret, and never leaves room behind the text's end while its start is hidden.</summary>
    static float ScrollWithin(float scrolled, float caret, float caretSize, float text, float room) =>
        Math.Clamp(scrolled, MathF.Max(0, caret + caretSize - room), MathF.Min(caret, MathF.Max(0, text - room)));

    /// <summary>
    /// Takes the first stop at or after the index; an index past the end gives the last stop.
    /// </summary>
    CaretStop At(int index)
    {
        foreach (var stop in stops)
            if (stop.At >= index)
                return stop;
        return stops[^1];
    }

    int Nearest(float x, int line)
    {
        var best = stops[^1];
        var distance = float.MaxValue;
        foreach (var stop in stops)
            if (stop.Line == line && MathF.Abs(stop.X - x) < distance)
            {
                best = stop;
                distance = MathF.Abs(stop.X - x);
            }
        return best.At;
    }

    void LayOut()
    {
        if (block != null && laidOutFor == Transform.Size)
            return;
        laidOutFor = Transform.Size;
        var widest = multiline && laidOutFor.X > 0 ? laidOutFor.X : float.MaxValue;
        // The shape survives a resize, which only breaks the lines anew; Forget clears it when
        // text or font size changes.
        shape ??= new TextShape(World.FontCache).Load(words == "" ? hint : words, new(FontKind.Regular, size, LineSpacing, 0, false));
        shape.Set(block ??= new(), widest, float.MaxValue, false);
        if (words == "")
        {
            stops.Clear();
            // The placeholder offers no caret positions, so a single stop at the start replaces
            // them and keeps stops[^1] valid.
            stops.Add(new(0, 0, 0));
        }
        else
            shape.Stops(widest, words.Length, stops);
    }

    void Forget()
    {
        shape = null;
        block?.Dispose();
        block = null;
        Refresh();
    }
}
