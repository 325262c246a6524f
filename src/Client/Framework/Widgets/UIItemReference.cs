/*
 * Wraps the template's objects in entries on first use, then finds, adds or removes entries by
 * transform or reference.
 */
namespace Lumora.Client.Framework;

/// <summary>An ordered list of template objects, for views that are not components.</summary>
public sealed class UIItemReference : Component
{
    List<UIItemVariable>? list;

    /// <summary>Set by the template.</summary>
    public List<SceneObject> items = [];

    /// <summary>
    /// Built once from items; later changes to items do not show here, and GetItem and RemoveItem
    /// leave items untouched.
    /// </summary>
    public List<UIItemVariable> itemVarList => list ??= [.. items.Select(item => new UIItemVariable(item.Transform))];

    [CalledByPatches]
    public bool IsExistItem(Transform t) => itemVarList.Exists(item => item.Target == t);

    [CalledByPatches]
    public UIItemVariable GetItem(Transform t)
    {
        if (itemVarList.Find(item => item.Target == t) is { } known)
            return known;
        // An unknown transform is appended, so asking again returns the same entry.
        var made = new UIItemVariable(t);
        itemVarList.Add(made);
        return made;
    }

    [CalledByPatches]
    public void RemoveItem(UIItemVariable item) => itemVarList.Remove(item);
}
