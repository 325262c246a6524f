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
    static void PutAboveLower(BaseWindow opened)
    {
        // They are in the order of the tree, so that those of lower layers count too.
        var highest = Stage
            .Current.FindComponents<BaseWindow>()
            .TakeWhile(window => window != opened)
            .Where(window => !window.IsClosing)
            .Select(window => Lifted(window.Object))
            .MaxBy(canvas => canvas?.SortKey);
        if (highest != null && !(Lifted(opened.Object)?.SortKey >= highest.SortKey))
            opened.Sort(true, highest.SortingOrder, highest.SortingLayer);

        static Canvas? Lifted(SceneObject window) => window.GetComponent<Canvas>() is { OverrideSorting: true } canvas ? canvas : null;
    }
}
