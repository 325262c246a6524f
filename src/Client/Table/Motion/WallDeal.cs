using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Deals from the wall's break, four tiles at a time to each seat in turn, and counts the wall down as they leave.</summary>
public sealed class WallDeal : BaseBehaviour
{
    const int Group = 4;

    /// <summary>Seconds that a tile flies, that pass between two groups of one seat, and by which each next seat is later.</summary>
    const float Flight = 0.36f,
        Pace = 0.27f,
        NextSeat = 0.05f;

    /// <summary>How far a tile's way bends upwards to clear the walls.</summary>
    public static readonly Vector3 AboveTheWalls = new(0, 0.16f, 0);

    /// <summary>The dealt tiles that still show in the wall, in the order in which they are drawn.</summary>
    readonly Queue<SceneObject> wall = [];

    /// <summary>Tiles that stay in the wall.</summary>
    int rest;

    internal DeskCameraController Cameras { get; set; } = null!;

    /// <summary>Begins a deal: these parts of the wall leave it as the hands fetch their tiles.</summary>
    public void Begin(IEnumerable<SceneObject> tiles, int remaining)
    {
        rest = remaining;
        foreach (var tile in tiles)
        {
            tile.SetActive(true);
            wall.Enqueue(tile);
        }
        Count();
    }

    /// <summary>Takes what was dealt out of the wall.</summary>
    public void End()
    {
        ClearSequences();
        while (wall.TryDequeue(out var tile))
            tile.SetActive(false);
    }

    /// <summary>Brings a seat its tiles, which stand in its hand already.</summary>
    public Sequence Bring(Direction seat, IReadOnlyList<BaseCard3D> tiles)
    {
        var deal = Stage.Tweens.Sequence();
        var own = seat == Direction.Front;
        for (var i = 0; i < tiles.Count; i++)
        {
            var tile = tiles[i];
            var stands = tile.Transform.World;
            deal.Join(
                TileTravel.Later(
                    tile,
                    () =>
                        Take() is not { } taken ? stands
                        : own ? Cameras.TableToHand(taken)
                        : taken,
                    Flight,
                    i / Group * Pace + Turn(seat) * NextSeat,
                    own ? default : AboveTheWalls
                )
            );
        }
        if (own)
            Sound(tiles.Count);
        return deal;
    }

    void Sound(int tiles)
    {
        var sounds = Stage.Tweens.Sequence().AppendInterval(Turn(Direction.Front) * NextSeat);
        for (var i = 0; i < tiles; i += Group)
            sounds.AppendCallback(() => App.AudioManager.PlaySound(AudioPath.Playcard)).AppendInterval(Pace);
        AddSequence(sounds);
    }

    /// <summary>How many others are dealt to before that seat, counted from the dealer.</summary>
    static int Turn(Direction seat)
    {
        var dealer = Model is { roundInfo: { } round } model ? model.GetPlayerRelativeDirection(round.DealerUid) : Direction.Front;
        return ((int)seat - (int)dealer + 4) % 4;
    }

    /// <summary>Takes the next tile out of the wall; returns its place, or null when none is left.</summary>
    public Matrix4x4? Take()
    {
        if (!wall.TryDequeue(out var taken))
            return null;
        // The lower tile of a stack leaves with the whole stack.
        var place = (taken.Transform.Find(BaseCardWall.Lower) ?? taken.Transform).World;
        taken.SetActive(false);
        Count();
        return place;
    }

    void Count() => View?.ShowWallCount(rest + wall.Count);
}
