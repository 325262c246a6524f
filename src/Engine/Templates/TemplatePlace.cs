/*
 * Turns the position settings of a template element into the anchors, pivot, offset and size of a
 * Transform. Read looks the settings up once and resolves each axis separately through Side, so
 * width and height follow the same rules. A setting that cannot be parsed is added to the problems
 * and then counts as not given, so reading goes on. Apply later copies the stored result to a
 * transform. FreeWidth and FreeHeight tell TemplateNode which dimensions it may size from the
 * content.
 */
using System.Numerics;

namespace Lumora.Engine;

/// <summary>
/// An element's position in its parent. left, top, right and bottom are distances from the parent's edges, and two opposite ones stretch
/// it. Otherwise x and y (y up) are the pivot's offset from the anchor.
/// </summary>
sealed record TemplatePlace
{
    /// <summary>
    /// The setting names that Read looks up; the two are kept in step by hand.
    /// </summary>
    public static readonly string[] Words =
    [
        "width",
        "height",
        "x",
        "y",
        "z",
        "anchor",
        "pivot",
        "left",
        "right",
        "top",
        "bottom",
        "fill",
        "scale",
        "rotation",
    ];

    /// <summary>
    /// Record equality compares these private fields too, and TemplateNode.ApplyChanges relies on
    /// it to see whether a place has changed.
    /// </summary>
    Vector2 anchorMin = new(0.5f),
        anchorMax = new(0.5f),
        pivot = new(0.5f),
        position,
        sizeDelta;
    Vector3 scale = Vector3.One,
        rotation;
    float z;

    /// <summary>The template does not set this dimension, so the content may.</summary>
    public bool FreeWidth { get; private set; }
    public bool FreeHeight { get; private set; }

    public static TemplatePlace Read(TemplateElement element, TemplateProblems problems)
    {
        var place = new TemplatePlace();
        float? Number(string name) => Value<float?>(name, text => TemplateValues.Float(text));
        // Callers pass a nullable T, so a missing setting and an unreadable one both come back as
        // null and take the same defaults. Only a FormatException becomes a problem; other
        // exceptions pass through.
        T? Value<T>(string name, Func<string, T> read)
        {
            if (!element.Settings.TryGetValue(name, out var setting))
                return default;
            try
            {
                return read(setting.Value);
            }
            catch (FormatException e)
            {
                problems.Add(setting.At, $"{name}=\"{setting.Value}\"", e.Message);
                return default;
            }
        }

        // "true" or an empty value means margins of zero, while "false" gives null, the same as no
        // fill at all.
        var fill = Value<Art.Margins?>(
            "fill",
            text =>
                text is "true" or "" ? default(Art.Margins)
                : text == "false" ? null
                : TemplateValues.Margins(text)
        );
        var anchor = Value("anchor", Corner) ?? new(0.5f);
        var ownPivot = Value("pivot", Corner);
        var across = Side(
            Number("width"),
            Number("left"),
            Number("right"),
            fill?.Left,
            fill?.Right,
            Number("x") ?? 0,
            anchor.X,
            ownPivot?.X
        );
        var upright = Side(
            Number("height"),
            Number("bottom"),
            Number("top"),
            fill?.Bottom,
            fill?.Top,
            Number("y") ?? 0,
            anchor.Y,
            ownPivot?.Y
        );
        (place.anchorMin, place.anchorMax) = (new(across.Min, upright.Min), new(across.Max, upright.Max));
        place.pivot = new(across.Pivot, upright.Pivot);
        place.position = new(across.Position, upright.Position);
        place.sizeDelta = new(across.Size, upright.Size);
        (place.FreeWidth, place.FreeHeight) = (across.Free, upright.Free);
        place.z = Number("z") ?? 0;
        place.scale =
            Value<Vector3?>("scale", text => (Vector3)TemplateValues.Convert(TwoOrThree(text, "1"), typeof(Vector3))!) ?? Vector3.One;
        // A single number turns about z: "90" becomes (0, 0, 90). A space inside the text selects
        // the form with all three axes.
        place.rotation =
            Value<Vector3?>(
                "rotation",
                text =>
                    text.Trim().Contains(' ')
                        ? (Vector3)TemplateValues.Convert(text, typeof(Vector3))!
                        : new(0, 0, TemplateValues.Float(text))
            ) ?? Vector3.Zero;
        return place;
    }

    public void Apply(Transform t)
    {
        t.AnchorMin = anchorMin;
        t.AnchorMax = anchorMax;
        t.Pivot = pivot;
        t.SizeDelta = sizeDelta;
        t.AnchoredPosition = position;
        // LocalPosition is read back after the anchored position is set, so that only its Z is
        // replaced.
        if (z != 0)
            t.LocalPosition = t.LocalPosition with { Z = z };
        if (scale != Vector3.One)
            t.LocalScale = scale;
        if (rotation != Vector3.Zero)
            t.LocalRotation = rotation;
    }

    /// <summary>
    /// Size is added to the distance between the anchors: it is the length itself when Min equals
    /// Max, and usually negative when the element is stretched.
    /// </summary>
    readonly record struct Span(float Min, float Max, float Pivot, float Position, float Size, bool Free);

    /// <summary>Resolves one axis; low is left or bottom, high is right or top.</summary>
    static Span Side(float? length, float? low, float? high, float? fillLow, float? fillHigh, float offset, float anchor, float? pivot)
    {
        // Fill only supplies edges that are missing while no length is given: with margins of 10
        // and left="30", low is 30 and high is 10. A given length switches fill off for this axis.
        if (length == null && low == null && high == null)
            (low, high) = (fillLow, fillHigh);
        else if (length == null)
            (low, high) = (low ?? fillLow, high ?? fillHigh);
        var size = length ?? 0;
        if (low != null && high != null && length == null)
        {
            // With low 10, high 30 and pivot 0.5 the position is 5 - 15 = -10 and the size -40. In
            // a parent 200 wide, that is 160 wide with its centre at 90, so it runs from 10 to
            // 170.
            var p = pivot ?? 0.5f;
            return new(0, 1, p, low.Value * (1 - p) - high.Value * p + offset, -low.Value - high.Value, false);
        }
        // An element that grows with its content keeps its anchored edge in place.
        var free = length == null;
        // Low wins over high when a length is given with both. Low 10 and length 100 with pivot
        // 0.5 put the pivot at 10 + 50 = 60.
        if (low != null)
        {
            var p = pivot ?? (free ? 0 : 0.5f);
            return new(0, 0, p, low.Value + p * size + offset, size, free);
        }
        // Mirrors the low side, measured back from the far edge: high 10 and length 100 with pivot
        // 0.5 give -10 - 50 = -60.
        if (high != null)
        {
            var p = pivot ?? (free ? 1 : 0.5f);
            return new(1, 1, p, -high.Value - (1 - p) * size + offset, size, free);
        }
        // The anchor setting only counts here, where no edge is known.
        return new(anchor, anchor, pivot ?? 0.5f, offset, size, free);
    }

    /// <summary>"top right", "left", "centre", or two numbers from 0 to 1 (x and y, from the lower left).</summary>
    static Vector2? Corner(string text)
    {
        // The first character decides between numbers and words, so the two forms cannot be mixed.
        if (text.Length > 0 && (char.IsDigit(text[0]) || text[0] is '.' or '-'))
            return (Vector2)TemplateValues.Convert(text, typeof(Vector2))!;
        // Each word moves one axis and the other stays in the middle: "top" gives (0.5, 1), "top
        // left" gives (0, 1).
        var at = new Vector2(0.5f);
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            switch (word)
            {
                case "left":
                    at.X = 0;
                    break;
                case "right":
                    at.X = 1;
                    break;
                case "bottom":
                    at.Y = 0;
                    break;
                case "top":
                    at.Y = 1;
                    break;
                case "centre" or "middle":
                    break;
                default:
                    // Value in Read catches this and reports it at the line of the setting.
                    throw new FormatException("write words of: top bottom left right centre, or two numbers from 0 to 1");
            }
        return at;
    }

    /// <summary>
    /// Keeps the z scale at 1 when only x and y are written: "2 3" becomes "2 3 1". Other counts of
    /// numbers are passed on unchanged.
    /// </summary>
    static string TwoOrThree(string text, string third) =>
        text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Length == 2 ? $"{text} {third}" : text;
}
