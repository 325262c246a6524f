namespace Lumora.Client.Framework;

/// <summary>Lifts a window's canvas above the windows that it was opened over.</summary>
public static class WindowSorting
{
    public const string DefaultLayer = "Default",
        TopLayer = "UI";

    /// <summary>Turns the sorting override of the component's canvas on or off.</summary>
    public static Canvas Sort(this Component owner, bool lifted, int order, string layer = DefaultLayer)
    {
        var canvas = owner.Object.GetComponent<Canvas>() ?? owner.Object.AddComponent<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder, canvas.SortingLayer) = (lifted, order, layer);
        return canvas;
    }

    /// <summary>Like <see cref="Sort"/>, except at the 3D table, where windows stack in opening order.</summary>
    public static void SortOutsideTable(this Component owner, bool lifted, int order, string layer = DefaultLayer) =>
        GameUtils.HandeGameoverrideSorting(owner.Sort(lifted, order, layer));

    /// <summary>Lifts the small dialogs that ask how many to buy above the shop, which is itself lifted at a result.</summary>
    public static void SortAsPurchaseDialog(this Component owner)
    {
        const int overWindows = 9,
            overShop = 13;
        if (App.WindowManager.AnyShown(WindowConst.NewResult))
            owner.SortOutsideTable(true, overShop, TopLayer);
        else
            owner.SortOutsideTable(
                App.WindowManager.AnyShown(WindowConst.NewHallMainWindow, WindowConst.ShopWindow, WindowConst.Record),
                overWindows
            );
    }
}
