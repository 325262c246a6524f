using System.Numerics;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.Engine.World;

namespace Lumora.Tool.Twins;

/// <summary>One thing as the player sees it.</summary>
/// <param name="What">Its text, picture, colour and the like.</param>
/// <param name="Place">Points that tell where it is and how it is turned.</param>
/// <param name="Tolerance">Two places closer than this are the same.</param>
sealed record Look(string What, Vector3[] Place, float Tolerance)
{
    /// <summary>On the screen, and in the world, where a tile is 0.07 wide.</summary>
    const float OnScreen = 10,
        InWorld = .004f;

    /// <summary>What is more transparent cannot be seen.</summary>
    const float Invisible = .03f;

    public bool SharesPlaceWith(Look other)
    {
        if (Place.Length != other.Place.Length)
            return false;
        for (var i = 0; i < Place.Length; i++)
            if (Vector3.DistanceSquared(Place[i], other.Place[i]) > Tolerance * Tolerance)
                return false;
        return true;
    }

    public override string ToString() =>
        Place.Length == 0 ? What : FormattableString.Invariant($"{What} at {Place[0].X:0.##},{Place[0].Y:0.##},{Place[0].Z:0.##}");

    /// <param name="part">A component of an active object.</param>
    /// <param name="alpha">The opacity of all that it hangs under.</param>
    /// <returns>Null for what cannot be seen or pressed.</returns>
    public static Look? Of(Component part, float alpha) =>
        part switch
        {
            Graphic graphic => OfGraphic(graphic, alpha * graphic.Alpha),
            Button button => new(button.Interactable ? "can be pressed" : "cannot be pressed", [], 0),
            WorldModel model => OfModel(model),
            _ => null,
        };

    static Look? OfGraphic(Graphic graphic, float alpha)
    {
        var place = graphic.Transform;
        var (from, to) = (place.ToWorld(new(place.Corner, 0)), place.ToWorld(new(place.Corner + place.Size, 0)));
        var inWorld = place.Object.GetComponentInParents<Canvas>() is { InWorld: true };
        var isSeen = alpha >= Invisible && graphic is not Text { Plain: "" };
        if (!isSeen && !graphic.TakesPresses || from == to || !inWorld && IsOutside(from, to, graphic.World.Size / 2))
            return null;
        var what = isSeen
            ? FormattableString.Invariant($"{Content(graphic)} {graphic.Colour with { A = 1 }} {alpha:0.0}{(graphic.Grey ? " grey" : "")}")
            : "unseen";
        return new(what, [from, to], inWorld ? InWorld : OnScreen);
    }

    static string Content(Graphic graphic) =>
        graphic switch
        {
            Text text => text.Plain.Trim(),
            Image image => FormattableString.Invariant($"{image.Found?.Name} {image.Texture?.Width} {image.Amount:0.0}"),
            Figure figure => $"{figure.Source} {figure.Skin} {figure.Clip}",
            _ => graphic.GetType().Name,
        };

    static bool IsOutside(Vector3 from, Vector3 to, Vector2 edge) =>
        Math.Min(from.X, to.X) > edge.X
        || Math.Max(from.X, to.X) < -edge.X
        || Math.Min(from.Y, to.Y) > edge.Y
        || Math.Max(from.Y, to.Y) < -edge.Y;

    static Look? OfModel(WorldModel model)
    {
        const float arm = .1f; // long enough for a turn to count
        var what = model switch
        {
            TileModel tile => FormattableString.Invariant($"tile {tile.Card} {tile.Tint} {tile.Edge:0.0}"),
            DashboardModel board => board.Look.ToString(),
            EffectModel { Over: true } or Arm { Visible: false } => null,
            EffectModel effect => effect.Clip,
            _ => model.GetType().Name,
        };
        var at = model.Transform;
        return what == null
            ? null
            : new(
                what,
                [
                    at.Position,
                    at.Position + at.DirectionToWorld(Vector3.UnitX) * arm,
                    at.Position + at.DirectionToWorld(Vector3.UnitY) * arm,
                ],
                InWorld
            );
    }
}
