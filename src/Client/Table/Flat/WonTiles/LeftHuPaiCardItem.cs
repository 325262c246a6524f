namespace Lumora.Client.Table;

/// <summary>A won tile of the left seat on the flat table.</summary>
public sealed class LeftHuPaiCardItem : BaseHuPaiCardItem
{
    public override void Refresh()
    {
        SetSkinName("LeftHuPaiCardItem");
        base.Refresh();
    }
}
