using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A discard on the 3D table: a tile borrowed from the pool.</summary>
public sealed class BaseRiverItem3D(BaseCard3D card, Bean_Card_RiverCardInfo info) : BaseRiverItem(info)
{
    public BaseCard3D Card => card;
    public override SceneObject Object => card.Object;

    /// <summary>The tile that an arm or a flight is still bringing here in place of this one.</summary>
    public BaseCard3D? Coming { get; set; }

    /// <summary>Where the player sees the discard.</summary>
    public Matrix4x4 Seen => (Coming ?? card).Transform.World;

    /// <summary>The tile has gone to a winner. Its place stays empty.</summary>
    public bool IsTaken { get; private set; }

    public void Take()
    {
        IsTaken = true;
        card.Object.SetActive(false);
        Coming?.Object.SetActive(false);
    }

    public override void SetSelect(bool value) => card.SetSelect(value);

    public override void Refresh() => card.SetMeshByCid(CardInfo.Cid);

    protected override void Release()
    {
        Coming?.Object.SetActive(false);
        CardManager.Instance.RecycleCard3D(card);
    }
}
