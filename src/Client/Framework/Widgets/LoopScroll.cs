/*
 * Feeds a RecyclingList as both its item source and its data source. SetData stores the data and
 * refills the list; GetObject hands out cells, ProvideData fills them and ReturnObject takes them
 * back into a pool for reuse. A cell's click and Select both run selectAction. Call
 * SetSelectListener before SetData, because a cell takes the listener when it is filled.
 */
using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Supplies the cells and data of a recycling list and tracks the selection.</summary>
public sealed class LoopScrollComponent : BaseBehaviour, IItemSource, IDataSource
{
    public RecyclingList list = null!;

    /// <summary>A cell; it carries an <see cref="ItemRender"/>.</summary>
    public Template itemTemplate = null!;

    readonly Stack<Transform> pool = [];
    SceneObject? cycle;
    Action<object?, int>? selectAction;
    IList datas = Array.Empty<object>();

    public void SetData(IList data)
    {
        datas = data;
        (list.Count, list.ItemSource, list.DataSource) = (data.Count, this, this);
        list.Refill();
    }

    /// <summary>
    /// Wraps the callback so that the cells update their marks before it runs; with a null callback
    /// they are still marked.
    /// </summary>
    public void SetSelectListener(Action<object?, int>? cb) =>
        selectAction = (data, index) =>
        {
            for (var i = 0; i < list.Content.ChildCount; i++)
                list.Content.Child(i).Object.GetComponent<ItemRender>()?.Select(index);
            cb?.Invoke(data, index);
        };

    /// <summary>
    /// Does nothing until SetSelectListener has been called; after that the index must lie within
    /// datas.
    /// </summary>
    [CalledByPatches]
    public void Select(int index) => selectAction?.Invoke(datas[index], index);

    public SceneObject GetObject(int index)
    {
        if (!pool.TryPop(out var cell))
            return itemTemplate.Instantiate(list.Content);
        cell.Object.SetActive(true);
        return cell.Object;
    }

    public void ReturnObject(Transform cell)
    {
        // The holder is made on the first return. Moving spare cells into it takes them out of
        // list.Content, whose children the selection loop visits.
        cycle ??= new SceneObject("cycle", Transform);
        cell.Object.SetActive(false);
        cell.SetParent(cycle.Transform);
        pool.Push(cell);
    }

    public void ProvideData(Transform cell, int index)
    {
        if (cell.Object.GetComponent<ItemRender>() is not { } render)
            return;
        render.SetData(datas[index], index);
        render.SetClickListener(selectAction);
    }
}

/// <summary>A cell of a <see cref="LoopScrollComponent"/>.</summary>
public class ItemRender : BaseBehaviour
{
    public SceneObject? select;

    Action<object?, int>? clickListener;

    public object? itemData { get; private set; }
    public int itemIndex { get; private set; }
    public int selectIndex { get; private set; } = -1;

    public virtual void SetData(object? data, int index) => (itemData, itemIndex) = (data, index);

    public void SetClickListener(Action<object?, int>? listener) => clickListener = listener;

    /// <summary>
    /// Compares with the index from the latest SetData: Select(3) shows the mark on the cell that
    /// holds item 3 and hides it on one that holds item 4.
    /// </summary>
    public void Select(int index)
    {
        selectIndex = index;
        select?.SetActive(index == itemIndex);
    }

    public void OnClick() => clickListener?.Invoke(itemData, itemIndex);
}
