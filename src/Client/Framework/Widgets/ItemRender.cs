/*
 * Holds the item and index that a list cell shows, passes both to the listener on a click, and
 * shows the select mark when the chosen index equals itemIndex, so SetData must run before Select.
 */
namespace Lumora.Client.Framework;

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

    public void Select(int index)
    {
        selectIndex = index;
        select?.SetActive(index == itemIndex);
    }

    public void OnClick() => clickListener?.Invoke(itemData, itemIndex);
}
