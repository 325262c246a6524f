using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>The entry to the carnival's tasks at the table, which only coin matches have.</summary>
public sealed class TableCarnivalTask : OverlayElement
{
    const float TipTime = 4;

    public CarnivalTaskIcon carnivalTaskIcon = null!;
    public SceneObject carnivalTip = null!;
    public Text carnivalTipText = null!;

    public override void Open() => carnivalTaskIcon.SetHasIcon(IsCoinMatch);

    public void ShowTips()
    {
        if (!IsCoinMatch || carnivalTaskIcon.GetCurrentTips() is not { Length: > 0 } text)
            return;
        carnivalTipText.Value = text;
        Announce(carnivalTip, TipTime, holds: () => carnivalTaskIcon.content.ActiveSelf);
    }
}
