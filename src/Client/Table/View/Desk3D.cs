using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>Dresses the table model on its object: which desk stands in which room, its cloth, and the colour of the woven words.</summary>
public sealed class Desk3D : BaseBehaviour
{
    const string LotusCloth = "lotus";

    public TableModel Model => field ??= Object.GetComponent<TableModel>() ?? Object.AddComponent<TableModel>();

    /// <summary>The worn desk with the given cloth.</summary>
    public void SetDeskCloth(ClothData? data)
    {
        SetDeskClothInPreview(data?.id ?? ClothDefaultId.Desk, AdornManager.Instance.CurrentMahjongDeskType);
        Model.WordsColour = UserClothMgr.GetDeskTxtColor(data);
    }

    /// <summary>Only the default desk takes a cloth; the lotus desk has its own.</summary>
    public void SetDeskClothInPreview(int skinId, MahjongDeskType deskType)
    {
        Model.Kind = SkinAssets.Of(deskType).Kind;
        Model.Cloth = deskType == MahjongDeskType.Default ? SkinAssets.Cloth(UserClothMgr.GetDeskMatName(skinId)) : LotusCloth;
    }
}
