namespace Lumora.Client.Table;

/// <summary>A won tile of the opposite seat on the flat table.</summary>
public sealed class TopHuPaiCardItem : BaseHuPaiCardItem
{
    static readonly string[] looks = "v4 v4 v3 v3 v2 v2 v1 1 2 2 3 3 4 4 4 4".Split(' ');

    public override void Refresh()
    {
        SetSkinName("TopHuPaiCardItem" + looks[index / GetMaxLie() / 2 + 1]);
        base.Refresh();
    }
}
