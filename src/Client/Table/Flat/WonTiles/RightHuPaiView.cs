namespace Lumora.Client.Table;

/// <summary>The won tiles of the right seat on the flat table, from near to far.</summary>
public sealed class RightHuPaiView : BaseHuPaiView
{
    protected override void Place(Transform tile, int place)
    {
        var scale = 1 - 0.01f * place;
        (tile.LocalPosition, tile.LocalScale) = (new(-5 * place, 34 * place, 0), new(scale, scale, 1));
        tile.SetAsFirst();
    }
}
