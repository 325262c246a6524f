namespace Lumora.Client.Table;

/// <summary>A meld of the local seat; windows draw their melds with it too. Template: "parts/meld".</summary>
public class FrontFuuroItem : BaseFuuroItem
{
    static readonly (float Kong, float Other)[] markX = [(82, 82), (83, 81), (82, 80), (79, 79)];

    public override void Refresh()
    {
        SetSkinName(showInResult ? "FrontFuuroItem0" : SkinOfPlace("FrontFuuroItem"));
        base.Refresh();
    }

    protected override void InitDirectionMarkPos()
    {
        if (directionMark != null && index >= 0 && index < markX.Length)
            directionMark.Transform.AnchoredPosition = tile3.ActiveSelf ? new(markX[index].Kong, 25) : new(markX[index].Other, 42);
    }
}
