/*
 * Holds one row's data and calls DataChanged each time SetData runs, even with the same object.
 */
namespace Lumora.Client.Framework;

/// <summary>Base of a list row; subclasses draw the data.</summary>
public abstract class BaseScrollerListRender : Component
{
    public object? data { get; private set; }

    [SetByCode]
    public int itemIndex;

    public void SetData(object? value)
    {
        data = value;
        DataChanged();
    }

    public virtual void DataChanged() { }

    [CalledByPatches]
    public void SetObjectActive(SceneObject? go, bool flag, Action<bool>? changed = null)
    {
        // Without a real change the callback does not run.
        if (go == null || go.ActiveSelf == flag)
            return;
        go.SetActive(flag);
        changed?.Invoke(flag);
    }
}
