/*
 * Rebuilds the agreement at each opening: the old lines are removed first, so they do not pile up,
 * then each text gets its own LegalLine, the first as title.
 */
namespace Lumora.Client.Economy;

/// <summary>The recharge agreement as a window of its own.</summary>
public sealed class PayLegalWindow : BaseWindow
{
    public Transform scrollContent = null!;
    public Template itemPrefab = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        App.DisplayUtils.RemoveAllChild(scrollContent);
        foreach (var (index, words) in LegalTexts.Lines(GameLegelType.PayLegal).Index())
            itemPrefab.Instantiate<LegalLine>(scrollContent).Show(words, isTitle: index == 0);
        LegalTexts.Sort(this);
    }
}
