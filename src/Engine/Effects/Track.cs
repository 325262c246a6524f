using System.Numerics;
using System.Text.Json;

namespace Lumora.Engine.Effects;

/// <summary>
/// The keyframes of one value. A key is [time, numbers or a name, ease]; the ease applies to the segment that ends at that key. Without
/// one the value is interpolated smoothly. A number, or a plain list of numbers, is constant.
/// </summary>
public sealed class Track
{
    readonly record struct Key(float Time, float[] Values, string? Name, Curve? Ease);

    readonly Key[] keys;

    internal Track(JsonElement json, IReadOnlyDictionary<string, Curve> eases)
    {
        if (json.ValueKind == JsonValueKind.Number)
            keys = [new Key(0, [json.GetSingle()], null, null)];
        else if (json[0].ValueKind == JsonValueKind.Number)
            keys = [new Key(0, [.. json.EnumerateArray().Select(v => v.GetSingle())], null, null)];
        else
            keys = [.. json.EnumerateArray().Select(key => Read(key, eases))];
    }

    static Key Read(JsonElement json, IReadOnlyDictionary<string, Curve> eases)
    {
        float time = json[0].GetSingle();
        var values = new List<float>();
        string? name = null;
        Curve? ease = null;
        for (int i = 1; i < json.GetArrayLength(); i++)
        {
            if (json[i].ValueKind == JsonValueKind.Number)
                values.Add(json[i].GetSingle());
            else if (i == 1)
                name = json[i].GetString();
            else
                ease = eases.TryGetValue(json[i].GetString()!, out Curve? found)
                    ? found
                    : throw new InvalidDataException($"there is no ease \"{json[i]}\"; those under \"eases\" count");
        }
        return new Key(time, [.. values], name, ease);
    }

    /// <summary>How many numbers a key holds.</summary>
    public int Width => keys[0].Values.Length;

    public int Count => keys.Length;

    public string Name(int key) => keys[key].Name ?? "";

    /// <summary>The keys before and after a time, and the eased progress between them.</summary>
    public (int From, int To, float Share) Around(float time)
    {
        var (from, to, share) = Between(time);
        if (from == to)
            return (from, to, 0);
        return (from, to, keys[to].Ease?.At(share) ?? share * share * (3 - 2 * share));
    }

    /// <summary>The keys before and after a time with linear progress, for recorded motion.</summary>
    public (int From, int To, float Share) Between(float time)
    {
        int i = 0;
        while (i + 1 < keys.Length && keys[i + 1].Time <= time)
            i++;
        if (i + 1 == keys.Length || time < keys[0].Time)
            return (i, i, 0);
        return (i, i + 1, (time - keys[i].Time) / (keys[i + 1].Time - keys[i].Time));
    }

    public float Value(int key, int index) => keys[key].Values[index];

    public float At(float time, int index = 0)
    {
        var (from, to, share) = Between(time);
        Key a = keys[from],
            b = keys[to];
        if (from == to)
            return a.Values[index];
        if (b.Ease != null)
            return float.Lerp(a.Values[index], b.Values[index], b.Ease.At(share));

        float span = b.Time - a.Time,
            x = share,
            x2 = x * x,
            x3 = x2 * x; // Hermite
        return (2 * x3 - 3 * x2 + 1) * a.Values[index]
            + (x3 - 2 * x2 + x) * span * Slope(from, index)
            + (3 * x2 - 2 * x3) * b.Values[index]
            + (x3 - x2) * span * Slope(to, index);
    }

    public Vector3 Vector(float time) => new(At(time, 0), At(time, 1), At(time, 2));

    /// <summary>The tangent at a key. Zero at the ends, beside eased keys and at extremes, so that the curve never overshoots.</summary>
    float Slope(int key, int index)
    {
        if (key == 0 || key == keys.Length - 1 || keys[key].Ease != null || keys[key + 1].Ease != null)
            return 0;
        Key before = keys[key - 1],
            here = keys[key],
            after = keys[key + 1];
        float left = (here.Values[index] - before.Values[index]) / (here.Time - before.Time);
        float right = (after.Values[index] - here.Values[index]) / (after.Time - here.Time);
        return left * right <= 0 ? 0 : 2 * left * right / (left + right);
    }
}
