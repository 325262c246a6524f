namespace Lumora.Client.Table;

/// <summary>Tiles whose real kinds are still secret, such as the horses during a round. All get the same placeholder face.</summary>
public sealed class KiamaCard : BaseBehaviour
{
    public List<BaseCard3D> CardList { get; } = [];

    protected override void OnStart()
    {
        foreach (var card in CardList)
        {
            card.SetMeshByCid(TileKind.NineOfDots);
            card.MaskCard(false);
        }
    }
}
