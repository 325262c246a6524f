namespace Lumora.Client.Framework;

/// <summary>Decides which window covers which.</summary>
public sealed partial class WindowManager
{
    /// <summary>Puts a window with a priority directly below the lowest one of a higher priority.</summary>
    void CheckShowIndex(string key, SceneObject window)
    {
        var priority = WindowConst.GetWindowShowPriority(key);
        if (priority == 0)
            return;
        var root = GetRoot(key);
        var lowest = int.MaxValue;
        foreach (var other in openViews)
            if (WindowConst.GetWindowShowPriority(other) > priority && GetRoot(other) == root && GetWindowObject(other) is { } above)
                lowest = Math.Min(lowest, above.Transform.SiblingIndex);
        if (lowest != int.MaxValue)
            window.Transform.SiblingIndex = lowest;
    }

    /// <summary>
    /// Some windows lift their canvas, and would cover what is opened over them later. So each window from this one on is lifted as
    /// high as the highest below it.
    /// </summary>
    static void PutAboveLower(SceneObject opened)
    {
        if (opened.Transform.Parent is not { } layer)
            return;
        Canvas? highest = null;
        for (var i = 0; i < layer.ChildCount; i++)
        {
            var window = layer.Child(i).Object;
            if (!window.ActiveSelf || window.GetComponent<BaseWindow>() is not { IsClosing: false })
                continue;
            var own = window.GetComponent<Canvas>() is { OverrideSorting: true } lifted ? lifted : null;
            if (i >= opened.Transform.SiblingIndex && highest?.SortKey > (own?.SortKey ?? 0))
            {
                own = window.GetComponent<Canvas>() ?? window.AddComponent<Canvas>();
                (own.OverrideSorting, own.SortingOrder, own.SortingLayer) = (true, highest.SortingOrder, highest.SortingLayer);
            }
            if (own?.SortKey > (highest?.SortKey ?? 0))
                highest = own;
        }
    }
}
