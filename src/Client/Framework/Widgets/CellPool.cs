namespace Lumora.Client.Framework;

/// <summary>Supplies the cells of a recycling list and keeps those that have left the view. Subclasses fill them.</summary>
public abstract class CellPool : BaseBehaviour, IItemSource, IDataSource
{
    public RecyclingList list = null!;
    public Template itemTemplate = null!;

    readonly Stack<Transform> pool = [];
    SceneObject? cycle;

    public SceneObject GetObject(int index)
    {
        if (!pool.TryPop(out var cell))
            return itemTemplate.Instantiate(list.Content);
        cell.Object.SetActive(true);
        return cell.Object;
    }

    public void ReturnObject(Transform cell)
    {
        cycle ??= new SceneObject("cycle", Transform);
        cell.Object.SetActive(false);
        cell.SetParent(cycle.Transform);
        pool.Push(cell);
    }

    public abstract void ProvideData(Transform cell, int index);

    /// <summary>Fills the list anew, from its first item.</summary>
    protected void Refill(int count)
    {
        (list.Count, list.ItemSource, list.DataSource) = (count, this, this);
        list.Refill();
    }
}
