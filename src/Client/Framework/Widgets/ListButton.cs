namespace Lumora.Client.Framework;

/// <summary>Gets the entry that was picked.</summary>
public delegate void ListSelectDelegate(int index);

/// <summary>A drop-down list of texts. The press on an entry picks it and hides the list.</summary>
public sealed class ListButton : Component
{
    /// <summary>Space between the entries and the edge of the list.</summary>
    const float Edge = 10;

    /// <summary>The frame around the list, and the list itself.</summary>
    public SceneObject bg0 = null!,
        bg = null!;

    /// <summary>Lies behind the chosen entry.</summary>
    public SceneObject? selectBg;

    /// <summary>An entry: a <see cref="BaseButton"/> with the children "Text" and "Image".</summary>
    public Template listItemTemplate = null!;

    /// <summary>Colour of the entries in place of the room form's own.</summary>
    public string labelColor = "";

    readonly List<SceneObject> items = [];
    readonly List<Text> labels = [];
    float itemWidth,
        itemHeight;
    int fontSize;
    ListSelectDelegate? selectFunc;

    public int selectIndex { get; private set; }
    public IReadOnlyList<SceneObject> Items => items;

    public void Init(float itemWidth, float itemHeight, int fontSize)
    {
        (this.itemWidth, this.itemHeight, this.fontSize) = (itemWidth, itemHeight, fontSize);
        if (selectBg != null)
            App.DisplayUtils.SetRectSize(selectBg, itemWidth, itemHeight);
    }

    /// <summary>For one selection; set it again before each opening.</summary>
    public void SetSelectFun(ListSelectDelegate func) => selectFunc = func;

    [CalledByPatches]
    public void SetItemSize(float width, float height)
    {
        if (width > 0)
            itemWidth = width;
        if (height > 0)
            itemHeight = height;
    }

    public void SetItems(List<string> strs, int index)
    {
        while (items.Count < strs.Count)
            CreateItem();
        for (var i = 0; i < items.Count; i++)
        {
            items[i].SetActive(i < strs.Count);
            if (i >= strs.Count)
                continue;
            App.DisplayUtils.SetRectSize(items[i], itemWidth, itemHeight);
            items[i].Transform.AnchoredPosition = new(0, RowY(i));
            labels[i].Value = strs[i];
            App.DisplayUtils.SetRectWidth(Part(items[i], "Image"), itemWidth);
        }
        var height = itemHeight * strs.Count;
        App.DisplayUtils.SetRectSize(bg0, itemWidth + 2 * Edge, height + 2 * Edge);
        App.DisplayUtils.SetRectSize(bg, itemWidth, height);
        selectIndex = index;
        if (selectBg == null)
            return;
        App.DisplayUtils.SetRectSize(selectBg, itemWidth, itemHeight);
        selectBg.Transform.AnchoredPosition = new(0, RowY(index));
    }

    /// <summary>Positions the list below a control of the given height.</summary>
    public void FitPosForTop(float itemSize)
    {
        var place = Transform.LocalPosition;
        Transform.LocalPosition = new(place.X, place.Y - bg.Transform.Height * 0.5f - itemSize * 0.5f, 0);
    }

    [CalledByPatches]
    public void SetItemText(int index, string text)
    {
        if (index >= 0 && index < labels.Count)
            labels[index].Value = text;
    }

    public void OnTouchItem(int index)
    {
        var func = selectFunc;
        selectFunc = null;
        func?.Invoke(index);
    }

    void CreateItem()
    {
        var index = items.Count;
        var item = listItemTemplate.Instantiate(bg.Transform);
        items.Add(item);
        var label = Part(item, "Text").GetComponent<Text>()!;
        label.FontSize = fontSize;
        label.Colour = labelColor.Length > 0 ? App.DisplayUtils.GetColor(labelColor) : OfOption(chosen: false);
        Log.Debug($"font size is {fontSize}");
        labels.Add(label);
        var button = item.GetComponent<BaseButton>()!;
        button.targetScale = 1;
        button.m_OnDownEvent.AddListener(() =>
        {
            OnTouchItem(index);
            Object.SetActive(false);
        });
    }

    float RowY(int index) => -(index + 0.5f) * itemHeight;

    static SceneObject Part(SceneObject item, string name) =>
        item.Transform.Find(name)?.Object ?? throw new InvalidOperationException($"an entry of a list needs a child \"{name}\"");
}
