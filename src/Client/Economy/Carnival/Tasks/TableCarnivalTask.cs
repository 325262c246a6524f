using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>The entry to the carnival's tasks at the table, which only coin matches have.</summary>
public sealed class TableCarnivalTask : OverlayElement
{
    public CarnivalTaskIcon carnivalTaskIcon = null!;

    public override void Open() => carnivalTaskIcon.SetHasIcon(IsCoinMatch);

    public void ShowTips()
    {
        if (IsCoinMatch)
            carnivalTaskIcon.ShowTips();
    }
}
