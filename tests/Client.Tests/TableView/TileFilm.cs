using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

/// <summary>Watches the tiles from frame to frame, as the player's eyes do: none may jump, appear out of nothing or vanish.</summary>
sealed class TileFilm(GameView3D view)
{
    /// <summary>Pixels that a tile may move in a frame of a sixtieth of a second, beside going on as fast as before.</summary>
    const float Step = 100;

    /// <summary>A tile whose middle is lower than this may be hidden by the cloth.</summary>
    const float InCloth = -0.02f;

    /// <param name="Tile">What is seen.</param>
    /// <param name="At">Where, in pixels.</param>
    /// <param name="Next">Where it will be if it goes on like that.</param>
    /// <param name="Hidden">By the cloth.</param>
    readonly record struct Sight(TileModel Tile, Vector2 At, Vector2 Next, bool Hidden)
    {
        public bool Becomes(Sight later) => Vector2.Distance(At, later.At) <= Step || Vector2.Distance(Next, later.At) <= Step;

        /// <summary>One tile takes over from another there, as from an arm's copy.</summary>
        public bool Covers(Sight other) => Tile != other.Tile && Vector2.Distance(At, other.At) < 10;
    }

    Dictionary<TileModel, Sight>? before;

    /// <summary>What was wrong, with the time of the frame.</summary>
    public List<string> Jumps { get; } = [];

    /// <summary>The next frame does not follow the last one.</summary>
    public void Cut() => before = null;

    public void Look()
    {
        var now = view
            .Object.GetComponentsInChildren<TileModel>()
            .Where(tile => tile.Object.Layer is LayerTag.Card or LayerTag.Hand)
            .ToDictionary(tile => tile, See);
        if (before != null)
        {
            Sight[] came = [.. now.Values.Where(tile => !(before.TryGetValue(tile.Tile, out var earlier) && earlier.Becomes(tile)))],
                left = [.. before.Values.Where(tile => !(now.TryGetValue(tile.Tile, out var later) && tile.Becomes(later)))],
                all = [.. before.Values, .. now.Values, .. HorsesInWindow()];
            // Another object may go on in the place of one that returned to the pool.
            foreach (var tile in Unpaired(came, left).Where(tile => !all.Any(tile.Covers)))
                Note(tile, "appeared");
            foreach (var tile in Unpaired(left, came).Where(tile => !all.Any(tile.Covers)))
                Note(tile, "vanished");
        }
        before = now;
    }

    static IEnumerable<Sight> Unpaired(Sight[] some, Sight[] others)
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

    /// <summary>The window that turns the horses over takes them from the table.</summary>
    static IEnumerable<Sight> HorsesInWindow()
    {
        if (App.WindowManager.GetWindow<KaimaView>(WindowConst.Kaima)?.myCamera is not { } camera)
            return [];
        var screen = camera.Stage.Host.Screen;
        var lens = Lens.From(camera.Transform.World, new(screen.Width, screen.Height), camera.FieldOfView);
        return camera
            .Object.GetComponentsInChildren<TileModel>()
            .Select(tile => (tile, At: lens.ToPicture(tile.Transform.Position)))
            .Select(seen => new Sight(seen.tile, seen.At, seen.At, false));
    }

    Sight See(TileModel tile)
    {
        var own = tile.Object.Layer == LayerTag.Hand;
        var place = tile.Transform.Position;
        var camera = own ? view.cameras.handCamera : view.cameras.mainCamera;
        var at = camera.ScreenLens.ToPicture(place);
        var way = before != null && before.TryGetValue(tile, out var earlier) ? at - earlier.At : default;
        return new(tile, at, at + way, !own && place.Y < InCloth);
    }
}
