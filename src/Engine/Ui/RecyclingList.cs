using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>
/// A virtualised list: a scroll view that keeps cells only for the visible items. Cells form a column, a row when
/// the view scrolls horizontally, or a grid.
/// </summary>
public class RecyclingList : ScrollView
{
    readonly SortedDictionary<int, Transform> cells = [];
    readonly List<int> gone = [];
    int columns = 1;

    public IItemSource? ItemSource { get; set; }
    public IDataSource? DataSource { get; set; }

    /// <summary>The number of items. Call <see cref="Refill"/> after changing it.</summary>
    public int Count { get; set; }

    public int Columns
    {
        get => columns;
        set => columns = Math.Max(1, value);
    }
    public float Gap { get; set; } = 8;

    /// <summary>Size of a cell; zero uses the size of the first cell supplied.</summary>
    public Vector2 CellSize { get; set; }

    /// <summary>Returns all cells and rebuilds the list, starting at the given index.</summary>
    public void Refill(int from = 0)
    {
        foreach (var shown in cells.Values)
            ItemSource?.ReturnObject(shown);
        cells.Clear();
        StopMovement();
        if (Count > 0 && CellSize == Vector2.Zero && ItemSource != null)
        {
            var first = ItemSource.GetObject(0);
            CellSize = first.Transform.Size;
            ItemSource.ReturnObject(first.Transform);
        }
        var content = Content;
        var lines = (Count + columns - 1) / columns;
        var length = MathF.Max(0, lines * Step - Gap);
        if (Horizontal)
        {
            content.Width = length;
            content.AnchoredPosition = content.AnchoredPosition with { X = -from / columns * Step };
        }
        else
        {
            content.Height = length;
            content.AnchoredPosition = content.AnchoredPosition with { Y = from / columns * Step };
        }
        ShowCells();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnMoved.AddListener(ShowCells);
    }

    float Step => (Horizontal ? CellSize.X : CellSize.Y) + Gap;

    void ShowCells()
    {
        if (ItemSource == null || Step <= 0)
            return;
        var place = Content.LocalPosition;
        var view = Transform.Corner;
        // How far the content has scrolled past the start of the view.
        var passed = Horizontal
            ? view.X - (place.X + Content.Corner.X)
            : place.Y + Content.Corner.Y + Content.Size.Y - view.Y - Transform.Size.Y;
        var room = Horizontal ? Transform.Size.X : Transform.Size.Y;
        var first = Math.Max(0, (int)MathF.Floor(passed / Step)) * columns;
        var end = Math.Min(Count, ((int)MathF.Floor((passed + room) / Step) + 1) * columns);
        gone.Clear();
        foreach (var index in cells.Keys)
            if (index < first || index >= end)
                gone.Add(index);
        foreach (var index in gone)
        {
            ItemSource.ReturnObject(cells[index]);
            cells.Remove(index);
        }
        for (var index = first; index < end; index++)
        {
            if (cells.ContainsKey(index))
                continue;
            var shown = ItemSource.GetObject(index).Transform;
            shown.SetParent(Content);
            Place(shown, index);
            cells[index] = shown;
            DataSource?.ProvideData(shown, index);
        }
    }

    void Place(Transform shown, int index)
    {
        var (line, column) = (index / columns, index % columns);
        var corner = Horizontal
            ? new Vector2(line * Step, column * (CellSize.Y + Gap))
            : new Vector2((Content.Size.X - columns * (CellSize.X + Gap) + Gap) / 2 + column * (CellSize.X + Gap), line * Step);
        shown.AnchorMin = shown.AnchorMax = new(0, 1);
        shown.AnchoredPosition = new(corner.X + CellSize.X * shown.Pivot.X, -corner.Y - CellSize.Y * (1 - shown.Pivot.Y));
    }
}
