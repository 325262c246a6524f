/*
 * Joins the meshes of one PersonModel with the four colours drawn with them. The three meshes
 * belong to this object and are released by Dispose, while Bones is the model's own Skeleton.
 */
using System.Numerics;

namespace Lumora.Desktop.Render.Arms;

/// <summary>One arm model, ready to be drawn.</summary>
sealed class Person(PersonModel model, Vector3 skin, Vector3 nail, Vector3 silk, Vector3 cuff) : IDisposable
{
    public Skeleton Bones { get; } = model.Bones;
    public Mesh Hand { get; } = new(() => model.Hand);
    public Mesh Sleeve { get; } = new(() => model.Sleeve);

    /// <summary>A rough hand with its sleeve, which only casts the shadow.</summary>
    public Mesh Shade { get; } = new(() => model.Shade);

    public Vector3 Skin { get; } = skin;
    public Vector3 Nail { get; } = nail;
    public Vector3 Silk { get; } = silk;
    public Vector3 Cuff { get; } = cuff;

    public static Person Woman(PersonModel model) => new(model, Rgb(0xF8D6BC), Rgb(0xCF5146), Rgb(0x8F4453), Rgb(0xF4E6D0));

    public static Person Man(PersonModel model) => new(model, Rgb(0xE6B58F), Rgb(0xF0C6AB), Rgb(0x30496A), Rgb(0xF1E6D2));

    /// <summary>
    /// Splits 0xRRGGBB into red, green and blue from 0 to 1: 0xF8D6BC gives (248, 214, 188) / 255,
    /// about (.97, .84, .74).
    /// </summary>
    static Vector3 Rgb(int colour) => new Vector3(colour >> 16 & 255, colour >> 8 & 255, colour & 255) / 255;

    public void Dispose()
    {
        Hand.Dispose();
        Sleeve.Dispose();
        Shade.Dispose();
    }
}
