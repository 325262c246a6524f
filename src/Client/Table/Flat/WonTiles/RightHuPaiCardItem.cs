namespace Lumora.Client.Table;

/// <summary>A won tile of the right seat.</summary>
public sealed class RightHuPaiCardItem : BaseHuPaiCardItem
{
    public override void Refresh()
    {
        SetSkinName("RightHuPaiCardItem");
        base.Refresh();
    }
}
