namespace Lumora.Engine.Ui;

/// <summary>The layout pass: measures and positions dirty objects, from the leaves up, until nothing changes.</summary>
public static class Layouts
{
    /// <summary>Lays this tree out immediately, so that sizes and positions can be read at once.</summary>
    public static void LayoutNow(this Transform t)
    {
        // Several passes may be needed: a group that sets a text's width learns its height in the next pass.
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
