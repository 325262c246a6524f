/*
 * Lays out the single items of one kind in a grid whose column count depends on the kind. SetData
 * sizes the cells before Refill, because ProvideData copies that size to each row it fills.
 * Scrolling is decided afterwards from the content's height, and again on a resize.
 */
namespace Lumora.Client.Economy;

/// <summary>The skin shop's grid of single items.</summary>
public sealed class NewSkinList : CellPool
{
    const float CellHeight = 176;

    List<UserClothItemData> items = [];
    NewSkinWindow attachment = null!;

    public void SetData(List<UserClothItemData> shown, ClothType type, NewSkinWindow window)
    {
        items = shown;
        attachment = window;
        var columnNum = type is ClothType.Frame or ClothType.Bubble ? 3 : 2;
        list.Columns = columnNum;
        // The gaps lie only between columns: a width of 600 with gaps of 12 and 3 columns gives
        // (600 - 24) / 3 = 192 per cell.
        list.CellSize = new((list.Transform.Width - list.Gap * (columnNum - 1)) / columnNum, CellHeight);
        Refill(items.Count);
        FitScrolling();
    }

    protected override void OnCreate() => this.WhenResized(FitScrolling);

    /// <summary>A grid that fits its view does not scroll.</summary>
    void FitScrolling()
    {
        var scrolls = list.Content.Height > list.Transform.Height;
        if (!scrolls)
            list.Content.AnchoredPosition = list.Content.AnchoredPosition with { Y = 0 };
        list.Vertical = scrolls;
    }

    public void SelectItem(UserClothItemData item)
    {
        // This reaches only the cells that exist now; one filled later takes its mark from the
        // window's curItem in SetData.
        foreach (var row in list.Content.Object.GetComponentsInChildren<NewSkinRender>())
            row.Select(item);
    }

    public override void ProvideData(Transform row, int index)
    {
        row.SizeDelta = list.CellSize;
        row.Object.GetComponent<NewSkinRender>()!.SetData(items[index], attachment);
    }
}
