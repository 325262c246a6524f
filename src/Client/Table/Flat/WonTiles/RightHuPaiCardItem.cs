namespace Lumora.Client.Table;

/// <summary>A won tile of the right seat on the flat table.</summary>
public sealed class RightHuPaiCardItem : BaseHuPaiCardItem
{
    public override void Refresh()
    {
        SetSkinName("RightHuPaiCardItem");
        base.Refresh();
    }
}
