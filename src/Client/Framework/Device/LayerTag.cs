/*
 * Gives each render layer one compile-time number, so that code can name a layer.
 */
namespace Lumora.Client.Framework;

/// <summary>Render layers of the scenes.</summary>
public static class LayerTag
{
    public const int UI = 5,
        PopUp = 8,
        ThreeDCanvas = 9,
        Hand = 10,
        Card = 11,
        WindowCamera = 12,
        Environment = 13,
        Effect = 14;
}
