using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

/// <summary>Watches the tiles from frame to frame, as the player's eyes do: none may jump, appear out of nothing or vanish.</summary>
sealed class TileFilm(GameView3D view)
{
    /// <summary>Pixels that a tile may move in a frame of a sixtieth of a second.</summary>
    const float Step = 80;

    /// <summary>A tile whose middle is lower than this may be hidden by the cloth.</summary>
    const float InCloth = -0.02f;

    readonly record struct Sight(TileModel Tile, Vector2 At, bool Hidden);

    List<Sight>? before;

    /// <summary>What was wrong, with the time of the frame.</summary>
    public List<string> Jumps { get; } = [];

    /// <summary>The next frame does not follow the last one.</summary>
    public void Cut() => before = null;

    public void Look()
    {
        var now = view
            .Object.GetComponentsInChildren<TileModel>()
            .Where(tile => tile.Object.Layer is LayerTag.Card or LayerTag.Hand)
            .Select(See)
            .ToList();
        if (before != null)
        {
            var came = Unmatched(now, before);
            var left = Unmatched(before, now);
            // Another object may go on in the place of one that returned to the pool.
            foreach (var tile in Unpaired(came, left))
                Note(tile, "appeared");
            foreach (var tile in Unpaired(left, came))
                Note(tile, "vanished");
        }
        before = now;
    }

    /// <summary>The tiles that were not near there in the other frame.</summary>
    static List<Sight> Unmatched(List<Sight> some, List<Sight> others)
    {
        var known = others.ToDictionary(other => other.Tile, other => other.At);
        return [.. some.Where(one => !known.TryGetValue(one.Tile, out var at) || Vector2.Distance(at, one.At) > Step)];
    }

    static IEnumerable<Sight> Unpaired(List<Sight> some, List<Sight> others)
    {
        var free = others.ToList();
        foreach (var one in some.Where(one => !one.Hidden))
        {
            var near = free.Where(other => Vector2.Distance(other.At, one.At) <= Step).ToList();
            if (near.Count == 0)
                yield return one;
            else
                free.Remove(near.MinBy(other => Vector2.Distance(other.At, one.At)));
        }
    }

    void Note(Sight tile, string what) => Jumps.Add($"{view.Stage.Clock.Time:0.00} {tile.Tile.Transform.Path} {what} at {tile.At}");

    Sight See(TileModel tile)
    {
        var own = tile.Object.Layer == LayerTag.Hand;
        var place = tile.Transform.Position;
        var camera = own ? view.cameras.handCamera : view.cameras.mainCamera;
        return new(tile, camera.ScreenLens.ToPicture(place), !own && place.Y < InCloth);
    }
}
