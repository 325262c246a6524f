/*
 * Looks up the graphic under the pointer on each frame and remembers it in framed, which a click
 * then describes without searching again. Look must have supplied the reload and the tell callback
 * before the first click.
 */
using System.Numerics;
using Lumora.Engine;
using Lumora.Engine.Ui;

namespace Lumora.Tool;

/// <summary>Outlines the element under the pointer; a click prints its name and the template line that created it.</summary>
public sealed class Magnifier : Responder
{
    public Line outline = null!;

    TemplateReload reload = null!;
    Action<string> tell = null!;
    SceneObject? framed;

    internal void Look(TemplateReload reload, Action<string> tell) => (this.reload, this.tell) = (reload, tell);

    protected override void OnFrame()
    {
        var found = Under(Stage.Single<FlatWorld>().PointerPosition);
        // The outline is rebuilt only when another element is found.
        if (found == framed)
            return;
        framed = found;
        outline.Clear();
        if (found == null)
            return;
        var (corner, size) = (found.Transform.Corner, found.Transform.Size);
        // Each pair scales the size, and the first corner comes again to close the line: corner
        // (10, 20) and size (100, 50) give (10, 20), (110, 20), (110, 70), (10, 70), (10, 20). The
        // pattern with var p matches every time and only names the converted point.
        foreach (var side in (Vector2[])[new(0, 0), new(1, 0), new(1, 1), new(0, 1), new(0, 0)])
            outline.Add(
                outline.Transform.ToLocal(found.Transform.ToWorld(new(corner + size * side, 0))) is var p ? new(p.X, p.Y) : default
            );
    }

    protected override void Click(PointerEvent e)
    {
        if (framed is not { } o)
            return;
        // An element without a line of its own gets that of its direct parent; if neither has one,
        // it is reported as made by code.
        var line = reload.LineOf(o) ?? (o.Transform.Parent is { } parent ? reload.LineOf(parent.Object) : null);
        tell(
            $"{o.Transform.Path}   {string.Join(' ', o.Components.Select(c => c.GetType().Name))}   {o.Transform.Width:0} x {o.Transform.Height:0}   {line?.ToString() ?? "made by code"}"
        );
    }

    /// <summary>The last thing drawn there that is not this panel's own.</summary>
    SceneObject? Under(Vector2 point)
    {
        SceneObject? found = null;
        foreach (var root in Stage.Roots)
            if (root != Transform.Parent?.Parent?.Object && root.Name != "GalleryCanvas")
                Walk(root);
        return found;

        // Visits a parent before its children and siblings in order, and each hit replaces the one
        // before, so the last one wins. An inactive object rules out everything below it.
        void Walk(SceneObject o)
        {
            if (!o.Active)
                return;
            if (o.GetComponent<Graphic>() is { } and not Backdrop && o.Transform.Covers(o.Transform.ToFlat(point)))
                found = o;
            for (var i = 0; i < o.Transform.ChildCount; i++)
                Walk(o.Transform.Child(i).Object);
        }
    }
}
