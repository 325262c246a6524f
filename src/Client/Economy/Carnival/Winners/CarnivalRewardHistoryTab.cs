/*
 * Passes a press to the history window above it in the hierarchy, which then calls SetSelect on
 * its tabs, so the tab does not mark itself.
 */
namespace Lumora.Client.Economy;

/// <summary>A side tab of the prize history.</summary>
public sealed class CarnivalRewardHistoryTab : Component
{
    public SceneObject TabBg = null!;
    public Text TapTxt = null!;
    /// <summary>
    /// Must equal the tab's position in LeftTabList, because SelectTab compares the two.
    /// </summary>
    public int index;

    public void SetSelect(bool selected)
    {
        TabBg.SetActive(selected);
        TapTxt.Colour = OfTab(selected);
    }

    void onTab()
    {
        Object.GetComponentInParents<CarnivalRewardHistoryWindow>()?.SelectTab(index);
        Statistic.CarnivalClick(index == 0 ? Statistic.CarnivalButton.WinnersTab : Statistic.CarnivalButton.OwnPrizesTab);
    }
}
