using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Shows data in a recycling list whose cells carry an <see cref="ItemRender"/>, and tracks the selection.</summary>
public sealed class LoopScrollComponent : CellPool
{
    Action<object?, int>? selectAction;
    IList datas = Array.Empty<object>();

    /// <summary>The chosen item; -1 for none.</summary>
    int selected = -1;

    public void SetData(IList data)
    {
        datas = data;
        selected = -1;
        Refill(data.Count);
    }

    /// <summary>Tells of each cell that is pressed; the cells then show which one is chosen.</summary>
    public void SetSelectListener(Action<object?, int>? cb) =>
        selectAction = (data, index) =>
        {
            selected = index;
            for (var i = 0; i < list.Content.ChildCount; i++)
                list.Content.Child(i).Object.GetComponent<ItemRender>()?.Select(index);
            cb?.Invoke(data, index);
        };

    [CalledByPatches]
    public void Select(int index) => selectAction?.Invoke(datas[index], index);

    public override void ProvideData(Transform cell, int index)
    {
        if (cell.Object.GetComponent<ItemRender>() is not { } render)
            return;
        render.SetData(datas[index], index);
        render.Select(selected); // the cell may have shown another item before
        render.SetClickListener(selectAction);
    }
}
