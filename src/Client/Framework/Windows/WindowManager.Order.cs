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

    /// <summary>Some windows lift their canvas, and would cover what opens over them later: that is lifted as high as they are.</summary>
    static void PutAboveLower(SceneObject opened)
    {
        if (opened.Transform.Parent is not { } layer)
            return;
        Canvas? highest = null;
        for (var i = 0; i < opened.Transform.SiblingIndex; i++)
            if (
                layer.Child(i).Object is { ActiveSelf: true } window
                && window.GetComponent<BaseWindow>() is { IsClosing: false }
                && window.GetComponent<Canvas>() is { OverrideSorting: true } lifted
                && !(highest?.SortKey > lifted.SortKey)
            )
                highest = lifted;
        if (highest == null)
            return;
        var own = opened.GetComponent<Canvas>() ?? opened.AddComponent<Canvas>();
        if (!own.OverrideSorting || own.SortKey < highest.SortKey)
            (own.OverrideSorting, own.SortingOrder, own.SortingLayer) = (true, highest.SortingOrder, highest.SortingLayer);
    }
}
