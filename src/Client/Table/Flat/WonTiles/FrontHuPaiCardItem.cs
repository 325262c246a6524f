namespace Lumora.Client.Table;

/// <summary>A won tile of the local seat on the flat table.</summary>
public sealed class FrontHuPaiCardItem : BaseHuPaiCardItem
{
    /// <summary>Its place in the drawing order, from the template; a reversed row counts from the other end.</summary>
    public int showIndex;

    public override void SetCardInfo(Bean_Card_RiverCardInfo cardInfo, int index, bool reverse)
    {
        if (reverse)
            showIndex = BaseHuPaiView.MAX_LIE - 1 - showIndex;
        base.SetCardInfo(cardInfo, index, reverse);
    }

    public override void Refresh()
    {
        SetSkinName("FrontHuPaiCardItemv7");
        base.Refresh();
    }
}
