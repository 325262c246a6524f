using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>A desk: its model with cloth and labels, its decorations, and the shade on the floor below it.</summary>
public sealed class Desk3D : BaseBehaviour
{
    public TableModel Model { get; private set; } = null!;
    public FloorShadeModel floor { get; private set; } = null!;

    /// <summary>Decorations that are switched off while a round is played.</summary>
    public List<SceneObject> OptimizeGO { get; } = [];

    /// <summary>The worn desk with the given cloth.</summary>
    public void SetDeskCloth(ClothData? data)
    {
        SetDeskClothInPreview(data?.id ?? ClothDefaultId.Desk, App.AdornManager.CurrentMahjongDeskType);
        Model.WordsColour = UserClothMgr.GetDeskTxtColor(data);
    }

    /// <summary>Only the default desk takes a cloth; the lotus desk has its own.</summary>
    public void SetDeskClothInPreview(int skinId, MahjongDeskType deskType)
    {
        if (deskType == MahjongDeskType.Default)
            Model.Cloth = SkinAssets.Cloth(UserClothMgr.GetDeskMatName(skinId));
    }

    protected override void OnCreate()
    {
        Model = Object.AddComponent<TableModel>();
        floor = new SceneObject("floor", Transform).AddComponent<FloorShadeModel>();
        OptimizeGO.Add(DecorationModel.Create(Decorations.Underframe, Transform));
    }
}
