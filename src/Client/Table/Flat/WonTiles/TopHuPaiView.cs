namespace Lumora.Client.Table;

/// <summary>The won tiles of the opposite seat on the flat table, from right to left.</summary>
public sealed class TopHuPaiView : BaseHuPaiView
{
    protected override void Place(Transform tile, int place) => tile.LocalPosition = new(-35 * place, 0, 0);
}
