using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>
/// A list laid out as a column, row or grid. A virtual list creates only the visible rows and refills them while scrolling. Rows are
/// reused, never destroyed.
/// </summary>
public sealed class ScrollerList : Component
{
    readonly List<BaseScrollerListRender> renders = [];
    readonly List<object?> cacheDatas = [];

    /// <summary>The content's size in the template, and that of one row.</summary>
    Vector2 minSize,
        itemSize;

    /// <summary>The first row that a virtual list shows; -1 when it must be filled anew.</summary>
    int lastStart = -1;

    /// <summary>The content, which grows with the data; without one the object itself.</summary>
    public Transform? rect;
    public ScrollerListLayout layoutType;
    public Template renderTemplate = null!;

    /// <summary>The view around the content; a virtual list needs it.</summary>
    public ScrollView? scrollRect;
    public bool useVirtualLayout;

    /// <summary>The columns of a grid. With a <see cref="rowCount"/> above 0 the list leaves its cells where they are.</summary>
    public int colCount,
        rowCount;
    public float gap;

    /// <summary>If 1 or more, the content is sized to this many rows.</summary>
    public int showListCount;

    /// <summary>For a slanted column: a row's horizontal offset depends on its height in the view.</summary>
    public float scaleK,
        kDeltaPos;

    Transform Content => rect ?? Transform;

    public IReadOnlyList<BaseScrollerListRender> GetItems() => renders;

    protected override void OnCreate()
    {
        minSize = Content.Size;
        if (!useVirtualLayout)
            return;
        if (scrollRect != null)
        {
            scrollRect.OnMoved.AddListener(UpdateScroller);
            this.WhenResized(Refill);
        }
        else if (Log.IsShowDebug())
            GameUtils.ToastTips("虚拟列表没有设置scrollRect,虚拟列表失效");
    }

    /// <summary>A view that has grown with the screen needs more rows.</summary>
    void Refill()
    {
        if (cacheDatas.Count == 0)
            return;
        lastStart = -1;
        UpdateScroller(default);
    }

    public void SetData<T>(IReadOnlyList<T> datas)
    {
        cacheDatas.Clear();
        foreach (var data in datas)
            cacheDatas.Add(data);
        lastStart = -1;
        var rows = showListCount >= 1 ? showListCount : datas.Count;
        if (itemSize == Vector2.Zero && rows > 0) // the first row is made now, to be measured
            CreateRender().Object.SetActive(false);
        if (layoutType == ScrollerListLayout.Horizontal)
            Content.Width = MathF.Max(minSize.X, Step * rows);
        if (layoutType == ScrollerListLayout.Vectical)
            Content.Height = MathF.Max(minSize.Y, Step * rows);
        if (useVirtualLayout && scrollRect != null)
        {
            UpdateScroller(default);
            return;
        }
        foreach (var render in renders)
            render.Object.SetActive(false);
        for (var i = 0; i < datas.Count; i++)
            Show(i, i);
        PlaceAll(datas.Count);
    }

    /// <summary>Shows the rows that lie in the view.</summary>
    /// <param name="pos">Not used: the view knows how far it has been scrolled.</param>
    public void UpdateScroller(Vector2 pos)
    {
        if (scrollRect == null)
            return;
        var (place, view) = (scrollRect.Content.AnchoredPosition, scrollRect.Transform.Size);
        // Two more than fit: the first and the last may each show in part.
        var (start, count) = layoutType switch
        {
            ScrollerListLayout.Vectical => (MathF.Floor(place.Y / Step), MathF.Round(view.Y / Step) + 2),
            ScrollerListLayout.Horizontal => (MathF.Floor(-place.X / Step), MathF.Round(view.X / Step) + 2),
            _ => (0, 0),
        };
        var first = Math.Max(0, (int)start);
        if (first != lastStart)
        {
            var scrolled = lastStart >= 0;
            if (scrolled)
                RotateRows(first - lastStart);
            lastStart = first;
            var shown = Math.Clamp(cacheDatas.Count - first, 0, (int)count);
            for (var i = shown; i < renders.Count; i++)
                renders[i].Object.SetActive(false);
            for (var i = 0; i < shown; i++)
                if (!scrolled || i >= renders.Count || !renders[i].Object.ActiveSelf || renders[i].itemIndex != first + i)
                    Place(Show(i, first + i), first + i);
        }
        UpdateScaleK();
    }

    public void UpdateScaleK()
    {
        if (layoutType != ScrollerListLayout.Vectical || scaleK == 0 || scrollRect == null)
            return;
        foreach (var render in renders)
        {
            var row = render.Transform;
            var inView = scrollRect.Transform.ToLocal(row.Position).Y;
            row.AnchoredPosition = row.AnchoredPosition with { X = inView * scaleK + kDeltaPos };
        }
    }

    /// <summary>Visible rows keep their data; rows that scrolled out move to the other end and are refilled.</summary>
    void RotateRows(int by)
    {
        if (renders.Count == 0)
            return;
        // Upwards the last rows become the first, which is the same as moving all others behind them.
        var moves = (by % renders.Count + renders.Count) % renders.Count;
        for (var i = 0; i < moves; i++)
        {
            var first = renders[0];
            renders.RemoveAt(0);
            renders.Add(first);
        }
    }

    float Step => (layoutType == ScrollerListLayout.Horizontal ? itemSize.X : itemSize.Y) + gap;

    BaseScrollerListRender Show(int row, int index)
    {
        var render = row < renders.Count ? renders[row] : CreateRender();
        render.Object.SetActive(true);
        render.itemIndex = index;
        render.SetData(cacheDatas[index]);
        return render;
    }

    BaseScrollerListRender CreateRender()
    {
        var render = renderTemplate.Instantiate<BaseScrollerListRender>(Content);
        // Positions are relative to the content's top left corner, whatever its anchor.
        render.Transform.AnchorMin = render.Transform.AnchorMax = new(0, 1);
        if (itemSize == Vector2.Zero)
            itemSize = render.Transform.Size;
        renders.Add(render);
        return render;
    }

    void PlaceAll(int count)
    {
        if (layoutType == ScrollerListLayout.Tile)
        {
            if (rowCount > 0 || colCount < 1)
                return;
            Content.Height = MathF.Max(minSize.Y, Step * ((count + colCount - 1) / colCount));
        }
        for (var i = 0; i < renders.Count; i++)
            Place(renders[i], i);
    }

    void Place(BaseScrollerListRender render, int index) =>
        render.Transform.AnchoredPosition = layoutType switch
        {
            ScrollerListLayout.Vectical => new(Content.Width * 0.5f, -(index + 0.5f) * Step),
            ScrollerListLayout.Horizontal => new((index + 0.5f) * Step, -Content.Height * 0.5f),
            _ => new(Content.Width / colCount * (index % colCount + 0.5f), -Step * (index / colCount + 0.5f)),
        };
}
