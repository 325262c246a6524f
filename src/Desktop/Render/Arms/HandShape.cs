using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render.Arms;

/// <summary>Measures of a hand. Wrist to tip of the middle finger is 1; fingers point to -z, the palm looks down, the thumb is on +x.</summary>
/// <param name="Palm">Widens and thickens the palm; 1 leaves it.</param>
/// <param name="Wrist">Widens the wrist in the same way.</param>
/// <param name="Knuckle">How far the knuckles stand out; 0 for none.</param>
/// <param name="Digits">The thumb and the fingers.</param>
sealed record HandShape(float Palm, float Wrist, float Knuckle, Digit[] Digits)
{
    static Vector3 Fan(float degrees) => new(MathF.Sin(Space.Radians(degrees)), 0, -MathF.Cos(Space.Radians(degrees)));

    public static readonly HandShape Woman = new(
        1,
        1,
        0,
        [
            new(
                new(.078f, -.030f, -.105f),
                Vector3.Normalize(new(.60f, -.30f, -.74f)),
                Vector3.Normalize(new(-.62f, -.70f, -.25f)),
                [.205f, .160f, .125f],
                [.058f, .046f, .042f, .030f],
                [0, 6, 10]
            ),
            new(new(.122f, .010f, -.470f), Fan(6), -Vector3.UnitY, [.222f, .135f, .105f], [.0455f, .0400f, .0350f, .0250f], [12, 16, 9]),
            new(new(.041f, .018f, -.492f), Fan(1), -Vector3.UnitY, [.245f, .152f, .110f], [.0460f, .0405f, .0355f, .0255f], [13, 17, 9]),
            new(new(-.042f, .012f, -.470f), Fan(-5), -Vector3.UnitY, [.225f, .145f, .107f], [.0440f, .0385f, .0340f, .0245f], [14, 18, 9]),
            new(
                new(-.117f, -.006f, -.425f),
                Fan(-12),
                -Vector3.UnitY,
                [.170f, .105f, .095f],
                [.0400f, .0340f, .0300f, .0215f],
                [15, 18, 9]
            ),
        ]
    );

    public static readonly HandShape Man = new(1.12f, 1.18f, .0010f, [.. Woman.Digits.Select(Broader)]);

    static Digit Broader(Digit digit, int number)
    {
        float[] spread = [0, 3, 1, -2, -5],
            thicker = [1.12f, 1.16f, 1.20f, 1.32f];
        return digit with
        {
            Root = digit.Root * new Vector3(1.22f, 1, 1),
            Along = Vector3.TransformNormal(digit.Along, Matrix4x4.CreateRotationY(-Space.Radians(spread[number]))),
            Length = [.. digit.Length.Select(length => length * .95f)],
            Radius = [.. digit.Radius.Select((radius, i) => radius * thicker[i])],
        };
    }
}
