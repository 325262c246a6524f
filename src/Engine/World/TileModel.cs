using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>A 3D tile, oriented by its object: the face looks along z, and its top edge points along y.</summary>
public sealed class TileModel : WorldModel
{
    int card;
    SKColor tint = SKColors.White;
    float edge;
    Matrix4x4 last;

    /// <summary>The card's number; 0 shows an empty face.</summary>
    public int Card
    {
        get => card;
        set => Set(ref card, value);
    }

    /// <summary>Colours the ivory and only darkens the ink. White changes nothing.</summary>
    public SKColor Tint
    {
        get => tint;
        set => Set(ref tint, value);
    }

    /// <summary>0 to 1: a gold edge round the face.</summary>
    public float Edge
    {
        get => edge;
        set => Set(ref edge, value);
    }

    /// <summary>The tile is in the air, so it casts a dynamic shadow even in a frame in which it does not move.</summary>
    public bool Held { get; set; }

    /// <summary>0 to 1: how far a tile of the local hand is from its row, and so from the ground that is drawn behind that.</summary>
    public float Away { get; set; }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        Matrix4x4 place = group.Place(Transform);
        var tile = new TileInstance
        {
            Place = place,
            Tint = (uint)(tint.Red | tint.Green << 8 | tint.Blue << 16 | 0xFF << 24),
            Cell = TileFace.Cell(card),
            Edge = edge,
        };
        if (Object.Layer == WorldLayer.OwnHand)
        {
            tile.Place = place * group.OwnView;
            tile.Moving = Away;
            frame.OwnTiles.Add(tile);
            return;
        }
        // A tile that has not moved since the last frame is at rest, and its shadow is baked.
        if (Held || place != last)
            tile.Moving = 1;
        if (place != last)
        {
            last = place;
            group.Unsettled = true;
        }
        frame.Tiles.Add(tile);
    }
}
