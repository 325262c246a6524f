namespace Lumora.Client.Table;

/// <summary>The won tiles of the local seat on the flat table, from left to right.</summary>
public sealed class FrontHuPaiView : BaseHuPaiView
{
    protected override void Place(Transform tile, int place)
    {
        tile.LocalPosition = new(41.2f * place, 0, 0);
        if (tile.Object.GetComponent<FrontHuPaiCardItem>()!.showIndex >= MAX_LIE / 2)
            tile.SetAsFirst();
    }
}
