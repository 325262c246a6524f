namespace Lumora.Client.Table;

/// <summary>A won tile of the opposite seat on the flat table.</summary>
public sealed class TopHuPaiCardItem : BaseHuPaiCardItem
{
    public override void Refresh()
    {
        SetSkinName("TopHuPaiCardItemv4");
        base.Refresh();
    }
}
