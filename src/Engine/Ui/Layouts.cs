namespace Lumora.Engine.Ui;

/// <summary>Measures and places what was marked, from the leaves up, until nothing changes.</summary>
public static class Layouts
{
    /// <summary>Puts this tree in order within the call, so that sizes and places can be read at once.</summary>
    public static void LayoutNow(this Transform t)
    {
        // A group that gives a text its width learns its height in the next round.
        for (var round = 0; t.LayoutMarked && round < 8; round++)
            Settle(t);
    }

    static void Settle(Transform t)
    {
        t.LayoutMarked = false;
        for (var i = 0; i < t.ChildCount; i++)
            if (t.Child(i).LayoutMarked)
                Settle(t.Child(i));
        var o = t.Object;
        if (o.Destroyed)
            return;
        if (o.GetComponent<Fit>() is { Enabled: true } fit)
            fit.Apply();
        if (o.GetComponent<LayoutGroup>() is { Enabled: true } group)
            group.Arrange();
    }
}
