namespace Lumora.Client.Economy;

/// <summary>The skin shop's grid of single items; it recycles its cells.</summary>
public sealed class NewSkinList : Component, IItemSource, IDataSource
{
    const float CellHeight = 176;

    public RecyclingList list = null!;
    public Template itemTemplate = null!;
    public Transform parking = null!;

    readonly Stack<Transform> parked = [];
    List<UserClothItemData> items = [];
    NewSkinWindow attachment = null!;

    public void SetData(List<UserClothItemData> shown, ClothType type, NewSkinWindow window)
    {
        (items, attachment) = (shown, window);
        var columnNum = type is ClothType.Frame or ClothType.Bubble ? 3 : 2;
        list.Columns = columnNum;
        list.CellSize = new((list.Transform.Width - list.Gap * (columnNum - 1)) / columnNum, CellHeight);
        (list.Count, list.ItemSource, list.DataSource) = (items.Count, this, this);
        list.Refill();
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
        foreach (var row in list.Content.Object.GetComponentsInChildren<NewSkinRender>())
            row.Select(item);
    }

    public SceneObject GetObject(int index)
    {
        if (!parked.TryPop(out var row))
            return itemTemplate.Instantiate(list.Content);
        row.Object.SetActive(true);
        return row.Object;
    }

    public void ReturnObject(Transform row)
    {
        row.Object.SetActive(false);
        row.SetParent(parking);
        parked.Push(row);
    }

    public void ProvideData(Transform row, int index)
    {
        row.SizeDelta = list.CellSize;
        row.Object.GetComponent<NewSkinRender>()!.SetData(items[index], attachment);
    }
}
