using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Shows data in a recycling list whose cells carry an <see cref="ItemRender"/>, and tracks the selection.</summary>
public sealed class LoopScrollComponent : CellPool
{
    Action<object?, int>? selectAction;
    IList datas = Array.Empty<object>();

    public void SetData(IList data)
    {
        datas = data;
        Refill(data.Count);
    }

    /// <summary>Tells of each cell that is pressed; the cells then show which one is chosen.</summary>
    public void SetSelectListener(Action<object?, int>? cb) =>
        selectAction = (data, index) =>
        {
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
        render.SetClickListener(selectAction);
    }
}
