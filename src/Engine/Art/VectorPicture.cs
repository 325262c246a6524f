/*
 * Turns an SVG document into an SKPicture by walking its elements and replaying them on a
 * recording canvas. Read loads the XML, indexes the elements that have an id, and starts Children
 * at the root; Draw then handles what concerns an element as a whole (transform, clip, opacity,
 * blur) and Content what lies inside it, going back to Children for a group and to Draw for a use.
 * Shapes end in Outline, which gives the path, and Fill, which paints it. Style travels down as an
 * Ink value, so a change made for one element reaches its descendants but not its siblings.
 */
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// Reads the subset of SVG that the game's art uses (shapes, groups, use, gradients, clips and one blur), about thirty times faster than
/// a full SVG reader. Anything else in a file is reported as an error.
/// </summary>
public sealed class VectorPicture
{
    /// <summary>
    /// Serves only the error message in Outline, whose branches decide what is really read; keep
    /// the two in step.
    /// </summary>
    const string Shapes = "path rect circle ellipse";

    /// <summary>Larger than any picture, for a recorder that needs bounds before they are known.</summary>
    static readonly SKRect Everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);

    /// <summary>
    /// Filled by the constructor before anything is drawn, so a reference may point to an element
    /// further down. If an id occurs twice, the first element keeps it.
    /// </summary>
    readonly Dictionary<string, XElement> named = [];
    /// <summary>
    /// When null, class attributes have no effect and the picture keeps the colours written in it.
    /// </summary>
    readonly IconColours? colours;

    VectorPicture(XElement root, IconColours? colours)
    {
        this.colours = colours;
        foreach (var e in root.Descendants())
            if (e.Attribute("id") is { } id)
                named.TryAdd(id.Value, e);
    }

    public static SKPicture Read(string file, IconColours? colours = null) => Read(file, () => XElement.Load(file), colours);

    public static SKPicture Read(CarriedFile file, IconColours? colours = null) =>
        Read(file.Name, () => XElement.Parse(file.Text), colours);

    /// <summary>
    /// Loading is passed in as a function so that it runs inside the try, and broken XML is
    /// reported with the file's name too.
    /// </summary>
    static SKPicture Read(string file, Func<XElement> load, IconColours? colours)
    {
        try
        {
            var root = load();
            // Left, top, width and height. With "10 20 100 50" the picture measures 100 by 50, and
            // the translation below brings the point 10, 20 to its corner.
            var box = Numbers((string?)root.Attribute("viewBox") ?? throw new InvalidDataException("has no viewBox"));
            var picture = new VectorPicture(root, colours);
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(new(0, 0, box[2], box[3]));
            canvas.Translate(-box[0], -box[1]);
            picture.Children(canvas, root, Ink.Default);
            return recorder.EndRecording();
        }
        catch (Exception e) when (e is InvalidDataException or System.Xml.XmlException or FormatException)
        {
            throw new InvalidDataException($"{Path.GetFileName(file)}: {e.Message}", e);
        }
    }

    /// <summary>The style properties that an element's children inherit.</summary>
    readonly record struct Ink(
        string Fill,
        string Stroke,
        float FillAlpha,
        float StrokeAlpha,
        float Width,
        SKStrokeCap Cap,
        SKStrokeJoin Join,
        bool EvenOdd,
        string? Dash
    )
    {
        /// <summary>
        /// The initial values of SVG: a shape that names no style is filled black and has no
        /// stroke.
        /// </summary>
        public static readonly Ink Default = new("#000", "none", 1, 1, 1, SKStrokeCap.Butt, SKStrokeJoin.Miter, false, null);
    }

    void Children(SKCanvas canvas, XElement parent, Ink ink)
    {
        foreach (var e in parent.Elements())
            Draw(canvas, e, ink);
    }

    void Draw(SKCanvas canvas, XElement e, Ink ink)
    {
        var kind = e.Name.LocalName;
        // Definitions paint nothing where they stand; they take effect only when Named finds them
        // for a reference.
        if (kind is "defs" or "linearGradient" or "radialGradient" or "filter" or "clipPath" or "title" or "desc")
            return;
        ink = Inherit(e, ink);
        // Kept out of Ink because opacity is not inherited: it fades the finished element as one,
        // so overlapping children do not show through each other.
        var opacity = Number(e, "opacity", 1);
        var deviation = (string?)e.Attribute("filter") is { } filter ? Deviation(Named(filter)) : 0;
        var before = canvas.Save();
        // Comes before the clip, so that the clip path is placed in the element's own, transformed
        // coordinates.
        if ((string?)e.Attribute("transform") is { } transform)
            canvas.Concat(Matrix(transform));
        if ((string?)e.Attribute("clip-path") is { } clip)
        {
            using var path = ClipOf(Named(clip));
            canvas.ClipPath(path, antialias: true);
        }
        // Skia keeps every blurred layer it has drawn, up to 128 MB of them, so a single shape is blurred by its paint instead.
        var blurredLayer = deviation > 0 && kind is ("g" or "use");
        // A lone shape with a blur but full opacity needs no layer. If it is also translucent, the
        // layer only fades it and its paint still blurs it.
        if (opacity < 1 || blurredLayer)
        {
            // Recorded first to learn its bounds: a layer without them is as large as the whole picture.
            using var recorder = new SKPictureRecorder();
            // The R-tree makes Skia trim CullRect to what was drawn; without it, CullRect would
            // stay as large as Everywhere. Transform and clip are already set on the outer canvas,
            // so they are not repeated here.
            Content(recorder.BeginRecording(Everywhere, useRTree: true), e, ink, deviation);
            using var content = recorder.EndRecording();
            // Only the alpha of this colour matters: an opacity of 0.5 gives 128.
            using var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(opacity * 255)) };
            using var blur = blurredLayer ? SKImageFilter.CreateBlur(deviation, deviation) : null;
            layer.ImageFilter = blur;
            canvas.SaveLayer(content.CullRect, layer);
            canvas.DrawPicture(content);
        }
        else
            Content(canvas, e, ink, deviation);
        // Undoes the transform, the clip and, if there is one, the layer in a single step. The
        // layer is blended into the picture only now.
        canvas.RestoreToCount(before);
    }

    void Content(SKCanvas canvas, XElement e, Ink ink, float deviation)
    {
        switch (e.Name.LocalName)
        {
            case "g":
                Children(canvas, e, ink);
                break;
            case "use":
                canvas.Translate(Number(e, "x"), Number(e, "y"));
                // Compares the local name, so that both href and xlink:href are found. The target
                // goes through Draw, not Content, so its own transform, clip and opacity count as
                // well.
                Draw(canvas, Named((string?)e.Attributes().First(a => a.Name.LocalName == "href") ?? ""), ink);
                break;
            default:
                // Every element that is neither skipped by Draw nor a group or use arrives here,
                // so Outline is where an unknown one is rejected.
                using (var path = Outline(e))
                using (var blur = deviation > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, deviation) : null)
                    Fill(canvas, path, ink, blur);
                break;
        }
    }

    Ink Inherit(XElement e, Ink ink)
    {
        foreach (var a in e.Attributes())
            switch (a.Name.LocalName)
            {
                case "fill":
                    ink = ink with { Fill = a.Value };
                    break;
                case "stroke":
                    ink = ink with { Stroke = a.Value };
                    break;
                case "fill-opacity":
                    ink = ink with { FillAlpha = Number(a.Value) };
                    break;
                case "stroke-opacity":
                    ink = ink with { StrokeAlpha = Number(a.Value) };
                    break;
                case "stroke-width":
                    ink = ink with { Width = Number(a.Value) };
                    break;
                case "stroke-linecap":
                    ink = ink with { Cap = Enum.Parse<SKStrokeCap>(a.Value, ignoreCase: true) };
                    break;
                case "stroke-linejoin":
                    ink = ink with { Join = Enum.Parse<SKStrokeJoin>(a.Value, ignoreCase: true) };
                    break;
                case "stroke-dasharray":
                    ink = ink with { Dash = a.Value };
                    break;
                case "fill-rule":
                    ink = ink with { EvenOdd = a.Value == "evenodd" };
                    break;
            }
        // Runs after the attributes, so a role wins over a fill or stroke on the same element.
        // "line" and "solid" take the first colour, "trace" and "fill" the accent.
        if (this.colours is { } colours && (string?)e.Attribute("class") is { } role)
            ink = role switch
            {
                "line" => ink with { Stroke = Hex(colours.Line), StrokeAlpha = colours.Line.Alpha / 255f },
                "solid" => ink with { Fill = Hex(colours.Line), FillAlpha = colours.Line.Alpha / 255f },
                "fill" => ink with { Fill = Hex(colours.Accent), FillAlpha = colours.Accent.Alpha / 255f },
                "trace" => ink with { Stroke = Hex(colours.Accent), StrokeAlpha = colours.Accent.Alpha / 255f },
                _ => ink,
            };
        return ink;

        // Leaves out the alpha, which travels separately in FillAlpha or StrokeAlpha; Colour puts
        // the two together again.
        static string Hex(SKColor c) => $"#{c.Red:X2}{c.Green:X2}{c.Blue:X2}";
    }

    void Fill(SKCanvas canvas, SKPath path, Ink ink, SKMaskFilter? blur)
    {
        // The bounds of the bare geometry, without the stroke's width. Gradients of both the fill
        // and the stroke span this box.
        var box = path.TightBounds;
        if (ink.Fill != "none")
        {
            path.FillType = ink.EvenOdd ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
            using var paint = Paint(ink.Fill, ink.FillAlpha, box);
            paint.MaskFilter = blur;
            canvas.DrawPath(path, paint);
        }
        // The stroke follows the fill because its inner half must cover the fill's edge.
        if (ink.Stroke == "none" || ink.Width <= 0)
            return;
        using var line = Paint(ink.Stroke, ink.StrokeAlpha, box);
        line.Style = SKPaintStyle.Stroke;
        line.StrokeWidth = ink.Width;
        line.StrokeCap = ink.Cap;
        line.StrokeJoin = ink.Join;
        // CreateDash accepts only an even count of lengths, dash and gap in turn: write "4 4", not
        // "4".
        if (ink.Dash != null)
            line.PathEffect = SKPathEffect.CreateDash(Numbers(ink.Dash), 0);
        line.MaskFilter = blur;
        canvas.DrawPath(path, line);
    }

    /// <summary>
    /// Gives a paint with a plain colour or a gradient; the caller disposes of it.
    /// </summary>
    SKPaint Paint(string colour, float alpha, SKRect box)
    {
        var paint = new SKPaint { IsAntialias = true };
        if (!colour.StartsWith("url(", StringComparison.Ordinal))
        {
            paint.Color = Colour(colour, alpha);
            return paint;
        }
        var e = Named(colour);
        var spans = (string?)e.Attribute("gradientUnits") != "userSpaceOnUse";
        // A horizontal or vertical line has a box without height or width, and scaling the
        // gradient by zero would leave it no extent.
        if (spans && (box.Width == 0 || box.Height == 0))
            throw new InvalidDataException($"a straight line gives {colour} no box to span: name a plain colour");
        var stops = e.Elements().ToList();
        SKColor[] colours = [.. stops.Select(s => Colour((string)s.Attribute("stop-color")!, Number(s, "stop-opacity", 1)))];
        float[] offsets = [.. stops.Select(s => Number(s, "offset"))];
        // Maps fractions of the box to coordinates: in a box 40 wide that starts at 10, x1 = 0
        // lands on 10 and x2 = 1 on 50.
        var matrix = spans ? SKMatrix.CreateScaleTranslation(box.Width, box.Height, box.Left, box.Top) : SKMatrix.Identity;
        // With a shader, Skia takes only the alpha from the paint's colour. It multiplies the
        // opacity of each stop.
        paint.Color = SKColors.White.WithAlpha((byte)MathF.Round(alpha * 255));
        paint.Shader =
            e.Name.LocalName == "linearGradient"
                ? SKShader.CreateLinearGradient(
                    new(Number(e, "x1"), Number(e, "y1")),
                    new(Number(e, "x2", 1), Number(e, "y2")),
                    colours,
                    offsets,
                    SKShaderTileMode.Clamp,
                    matrix
                )
                : SKShader.CreateRadialGradient(
                    new(Number(e, "cx", 0.5f), Number(e, "cy", 0.5f)),
                    Number(e, "r", 0.5f),
                    colours,
                    offsets,
                    SKShaderTileMode.Clamp,
                    matrix
                );
        return paint;
    }

    /// <summary>
    /// The filter must hold exactly one element, since a chain of effects has no counterpart in a
    /// single blur.
    /// </summary>
    static float Deviation(XElement filter)
    {
        var blur = filter.Elements().Single();
        if (blur.Name.LocalName != "feGaussianBlur")
            throw new InvalidDataException($"<{blur.Name.LocalName}> is not read");
        return Number(blur, "stdDeviation");
    }

    /// <summary>
    /// The clip must hold exactly one element, a shape or a use that refers to one. The caller
    /// disposes of the path.
    /// </summary>
    SKPath ClipOf(XElement clip)
    {
        var e = clip.Elements().Single();
        if (e.Name.LocalName == "use")
            e = Named((string?)e.Attributes().First(a => a.Name.LocalName == "href") ?? "");
        var path = Outline(e);
        if ((string?)e.Attribute("clip-rule") == "evenodd")
            path.FillType = SKPathFillType.EvenOdd;
        return path;
    }

    static SKPath Outline(XElement e)
    {
        if (e.Name.LocalName == "path")
            return SKPath.ParseSvgPathData((string?)e.Attribute("d") ?? "") ?? throw new InvalidDataException("a path cannot be read");
        using var path = new SKPathBuilder();
        float x = Number(e, "cx"),
            y = Number(e, "cy"),
            rx = Number(e, "rx");
        switch (e.Name.LocalName)
        {
            case "circle":
                path.AddCircle(x, y, Number(e, "r"));
                break;
            case "ellipse":
                path.AddOval(new SKRect(x - rx, y - Number(e, "ry"), x + rx, y + Number(e, "ry")));
                break;
            case "rect":
                var box = SKRect.Create(Number(e, "x"), Number(e, "y"), Number(e, "width"), Number(e, "height"));
                // Must be worked out before rx is cut, because a missing ry takes the rx as
                // written. A box of 10 by 40 with rx 8 gets ry 8 and rx 5.
                float ry = MathF.Min(Number(e, "ry", rx), box.Height / 2);
                rx = MathF.Min(rx, box.Width / 2);
                if (rx > 0)
                    path.AddRoundRect(new SKRoundRect(box, rx, ry));
                else
                    path.AddRect(box);
                break;
            default:
                throw new InvalidDataException($"<{e.Name.LocalName}> is not read; shapes are {Shapes}");
        }
        return path.Detach();
    }

    /// <summary>"#id" or "url(#id)".</summary>
    XElement Named(string reference)
    {
        var id = reference.Replace("url(", "").Trim('#', ')');
        return named.TryGetValue(id, out var e) ? e : throw new InvalidDataException($"#{id} is missing");
    }

    static SKMatrix Matrix(string transform)
    {
        var all = SKMatrix.Identity;
        foreach (var step in transform.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var open = step.IndexOf('(');
            var n = Numbers(step[(open + 1)..]);
            // PreConcat makes the last step in the text act first on a point, as SVG demands:
            // "translate(10) scale(2)" takes x = 3 to 6 and then to 16.
            all = all.PreConcat(
                step[..open].Trim(' ', ',') switch
                {
                    "translate" => SKMatrix.CreateTranslation(n[0], n.Length > 1 ? n[1] : 0),
                    "scale" => SKMatrix.CreateScale(n[0], n.Length > 1 ? n[1] : n[0]),
                    "rotate" => n.Length > 2 ? SKMatrix.CreateRotationDegrees(n[0], n[1], n[2]) : SKMatrix.CreateRotationDegrees(n[0]),
                    var name => throw new InvalidDataException($"the transform {name} is not read"),
                }
            );
        }
        return all;
    }

    /// <summary>
    /// Reads hex colours only, so a name such as "red" is an error. The given alpha replaces any
    /// that the text contains.
    /// </summary>
    static SKColor Colour(string text, float alpha) =>
        SKColor.TryParse(text, out var c)
            ? c.WithAlpha((byte)MathF.Round(alpha * 255))
            : throw new InvalidDataException($"\"{text}\" is no colour");

    /// <summary>
    /// The fallback is for a missing attribute only; one with a unit or a percent sign, such as
    /// "50%", fails to parse and is reported.
    /// </summary>
    static float Number(XElement e, string name, float otherwise = 0) => e.Attribute(name) is { } a ? Number(a.Value) : otherwise;

    /// <summary>
    /// The invariant culture keeps "0.5" readable on a system that writes decimals with a comma.
    /// </summary>
    static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    static float[] Numbers(string text) => [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Number)];
}
