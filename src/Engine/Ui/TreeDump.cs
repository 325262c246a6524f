using System.Text.Json.Nodes;

namespace Lumora.Engine.Ui;

/// <summary>The tree of objects as data, for tests and tools.</summary>
public static class TreeDump
{
    /// <summary>
    /// Every object from here down: name, class, whether it is active, rectangle in design units from the upper left corner, text, sprite,
    /// colour.
    /// </summary>
    public static JsonObject Of(SceneObject o)
    {
        var t = o.Transform;
        var place = t.Position;
        var world = o.Stage.Single<FlatWorld>().Size;
        var corner = t.ToWorld(new(t.Corner.X, t.Corner.Y + t.Size.Y, 0));
        var node = new JsonObject
        {
            ["name"] = o.Name,
            ["class"] = string.Join(' ', o.Components.Select(c => c.GetType().Name)),
            ["active"] = o.Active,
            ["rect"] = new JsonArray(Round(corner.X + world.X / 2), Round(world.Y / 2 - corner.Y), Round(t.Size.X), Round(t.Size.Y)),
        };
        if (place.Z != 0)
            node["z"] = Round(place.Z);
        if (o.GetComponent<ICaptioned>() is { Caption: { Length: > 0 } words })
            node["text"] = words;
        if (o.GetComponent<Image>() is { } image && image.Sprite != "")
            node["sprite"] = image.Sprite;
        if (o.GetComponent<Graphic>() is { } graphic && graphic.Colour != Colour.White)
            node["colour"] = graphic.Colour.ToString();
        if (t.ChildCount == 0)
            return node;
        var children = new JsonArray();
        for (var i = 0; i < t.ChildCount; i++)
            children.Add(Of(t.Child(i).Object));
        node["children"] = children;
        return node;
    }

    public static JsonArray Of(Stage stage) => new([.. stage.Roots.Select(Of)]);

    static double Round(float value) => Math.Round(value, 2);
}
