namespace Lumora.Client.Table;

/// <summary>The won tiles of the left seat on the flat table, from far to near.</summary>
public sealed class LeftHuPaiView : BaseHuPaiView
{
    protected override void Place(Transform tile, int place)
    {
        var scale = 1 - 0.01f * (MAX_LIE - place);
        (tile.LocalPosition, tile.LocalScale) = (new(-5 * place, -34 * place, 0), new(scale, scale, 1));
    }
}
