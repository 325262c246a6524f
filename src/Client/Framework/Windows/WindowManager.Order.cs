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
        if (opened.Transform.Parent is not { } layer)
            return;
        var highest = Enumerable
            .Range(0, opened.Transform.SiblingIndex)
            .Select(place => layer.Child(place).Object)
            .Where(window => window.ActiveSelf && window.GetComponent<BaseWindow>() is { IsClosing: false })
            .Select(Lifted)
            .MaxBy(canvas => canvas?.SortKey);
        if (highest != null && !(Lifted(opened.Object)?.SortKey >= highest.SortKey))
            opened.Sort(true, highest.SortingOrder, highest.SortingLayer);

        static Canvas? Lifted(SceneObject window) => window.GetComponent<Canvas>() is { OverrideSorting: true } canvas ? canvas : null;
    }
}
