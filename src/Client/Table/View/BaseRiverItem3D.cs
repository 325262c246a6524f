namespace Lumora.Client.Table;

/// <summary>A discard on the 3D table: a tile borrowed from the pool.</summary>
public sealed class BaseRiverItem3D(BaseCard3D card, Bean_Card_RiverCardInfo info) : BaseRiverItem(info)
{
    public BaseCard3D Card => card;
    public override SceneObject Object => card.Object;

    public override void SetSelect(bool value) => card.SetSelect(value);

    public override void Refresh() => card.SetMeshByCid(CardInfo.Cid);

    protected override void Release() => CardManager.Instance.RecycleCard3D(card);
}
