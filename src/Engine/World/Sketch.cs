/*
 * Paints a WorldFrame onto a 2D canvas without a depth buffer, so whatever is drawn later covers
 * what came before. Draw lays down the table or the room, then the tiles from far to near, then
 * the markers, and last the player's own tiles through a second lens. Flat pictures are laid into
 * the scene with a matrix from the lens, while tile sides are projected corner by corner. Pictures
 * are cached in the instance until the current bundle's table pictures change, and both tile
 * passes share one sorting list, so an instance can serve only one Draw at a time.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// A 2D fallback renderer for the 3D scene, used by tests and screenshot tools without a GPU. It shows every tile in place with its face,
/// but no lighting, shadows or arms.
/// </summary>
public sealed class Sketch
{
    const float WallWidth = 21;

    /// <summary>Of a tile's six sides, two for each axis, those across its z axis.</summary>
    const int FaceSide = 4,
        BackSide = 5;

    static readonly Vector3 WallCorner = new(-9, 5.5f, 7);
    static readonly SKColor Ivory = new(0xF6, 0xEC, 0xD6),
        IvorySide = new(0xD9, 0xCC, 0xB0),
        Ink = new(0, 0, 0, 60);
    /// <summary>
    /// Indexed by the number of the TileSkin, so the order must follow that enum, and a skin
    /// without an entry here would throw.
    /// </summary>
    static readonly SKColor[] Backs =
    [
        new(0x2A, 0xA0, 0x80),
        new(0xC9, 0x6C, 0x8E),
        new(0xBE, 0x8E, 0x38),
        new(0xA8, 0x30, 0x2C),
        new(0x33, 0x57, 0xA6),
    ];

    /// <summary>
    /// Keyed by atlas cell; null records that a cell has no picture.
    /// </summary>
    readonly Dictionary<int, SKPicture?> faces = [];
    readonly Dictionary<string, SKPicture> cloths = [];
    readonly Dictionary<DeskKind, SKPicture> walls = [];
    readonly List<(float Far, TileInstance Tile)> sorted = [];
    DashboardPicture? dashboard;
    TablePictures pictures = TablePictures.BuiltIn;

    public void Draw(SKCanvas canvas, WorldFrame frame, Vector2 size)
    {
        // TablePictures is immutable, so comparing references is enough to notice new content.
        // Everything cached below was made from the old pictures and has to go with them.
        if (pictures != BundleContent.Current.Table)
        {
            dashboard?.Dispose();
            pictures = BundleContent.Current.Table;
            dashboard = null;
            faces.Clear();
            cloths.Clear();
            walls.Clear();
        }
        Lens lens = frame.Lens(size);
        // A table takes precedence: when the frame has both, the room is not drawn.
        if (frame.Table is { } table)
            DrawTable(canvas, frame, lens, table);
        else if (frame.Room is { } room)
            DrawRoom(canvas, room, lens);
        DrawTiles(canvas, frame, frame.Tiles, lens);
        using var smooth = new SKPaint { IsAntialias = true };
        if (!frame.MarkersAreSolid)
            foreach (Matrix4x4 marker in frame.Markers)
                MarkerShape.Draw(canvas, lens, marker, smooth);
        // The places of these tiles already include the view matrix, hence the identity view here;
        // the frame's own lens would apply the camera twice.
        DrawTiles(canvas, frame, frame.OwnTiles, Lens.From(Matrix4x4.Identity, size, frame.OwnFieldOfView));
    }

    void DrawRoom(SKCanvas canvas, DeskKind room, in Lens lens)
    {
        canvas.DrawColor(new SKColor(8, 22, 20));
        if (!walls.TryGetValue(room, out SKPicture? wall))
            walls[room] = wall = pictures.Texture(room == DeskKind.Lotus ? "room-lotus" : "room");
        canvas.Save();
        canvas.Concat(lens.Flatten(Space.Place(WallCorner, default, WallWidth / wall.CullRect.Width)));
        canvas.DrawPicture(wall);
        canvas.Restore();
    }

    void DrawTable(SKCanvas canvas, WorldFrame frame, in Lens lens, in Matrix4x4 table)
    {
        canvas.Clear(new SKColor(0x2A, 0x1A, 0x12));
        // The quarter turn about x lays the picture plane flat, so the rim's 2760 by 2360 becomes
        // 2.76 by 2.36 units on the table.
        Matrix4x4 level = Space.Place(default, new(90, 0, 0), .001f) * table; // drawn in thousandths of a table unit
        if (!cloths.TryGetValue(frame.Cloth, out SKPicture? cloth))
            cloths[frame.Cloth] = cloth = pictures.Texture($"cloth-{frame.Cloth}");
        using var rim = new SKPaint { IsAntialias = true, Color = new SKColor(0x5A, 0x34, 0x22) };
        canvas.Save();
        canvas.Concat(lens.Flatten(level));
        // The table's wooden edge, which the cloth leaves free.
        canvas.DrawRoundRect(new SKRect(-1380, -1180, 1380, 1180), 180, 180, rim);
        // Puts the middle of the cloth at the table's origin, whatever the picture's size. It must
        // follow the rim, which is already centred.
        canvas.Translate(-cloth.CullRect.MidX, -cloth.CullRect.MidY);
        canvas.DrawPicture(cloth);
        canvas.Restore();

        dashboard ??= new DashboardPicture(pictures);
        canvas.Save();
        canvas.Concat(lens.Flatten(Space.Place(new(0, .017f, 0), new(90, 0, 0), .001f) * table));
        canvas.DrawBitmap(
            dashboard.Draw(frame.Dashboard),
            new SKRect(-215, -215, 215, 215),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        canvas.Restore();
    }

    void DrawTiles(SKCanvas canvas, WorldFrame frame, List<TileInstance> tiles, in Lens lens)
    {
        sorted.Clear();
        // In view space the camera is the origin, so the length of the transformed centre is the
        // tile's distance from the eye.
        foreach (ref readonly TileInstance tile in CollectionsMarshal.AsSpan(tiles))
            sorted.Add((Vector3.Transform(tile.Place.Translation, lens.View).Length(), tile));
        sorted.Sort(static (a, b) => b.Far.CompareTo(a.Far)); // back to front
        // The translation of the inverted view is the eye's position, which the test for hidden
        // sides needs.
        Matrix4x4.Invert(lens.View, out Matrix4x4 camera);
        foreach (var (_, tile) in sorted)
            DrawTile(canvas, tile, Backs[(int)frame.Skin], lens, camera.Translation);
    }

    /// <summary>
    /// A tile is a convex box, so the sides that face the eye don't overlap and can be drawn in any
    /// order.
    /// </summary>
    void DrawTile(SKCanvas canvas, in TileInstance tile, SKColor back, in Lens lens, Vector3 eye)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int side = 0; side < 6; side++)
        {
            // Even sides point along the positive axis and odd ones along the negative. Side 4
            // gives axis 2 with u = 0 and v = 1: the face, looking along +z.
            int axis = side / 2,
                u = (axis + 1) % 3,
                v = (axis + 2) % 3;
            Vector3 normal = default,
                middle = default;
            normal[axis] = side % 2 == 0 ? 1 : -1;
            middle[axis] = normal[axis] * TileShape.Half[axis];
            // Skips a side that is turned away from the eye or seen exactly edge-on.
            if (Vector3.Dot(Vector3.TransformNormal(normal, tile.Place), eye - Vector3.Transform(middle, tile.Place)) <= 0)
                continue;

            var corners = new SKPoint[4];
            for (int i = 0; i < 4; i++)
            {
                Vector3 corner = middle;
                // The corners go round the edge: (-,-), (+,-), (+,+), (-,+). Any other pairing of
                // signs could make the outline cross itself.
                corner[u] = TileShape.Half[u] * (i is 0 or 3 ? -1 : 1);
                corner[v] = TileShape.Half[v] * (i < 2 ? -1 : 1);
                Vector2 at = lens.ToPicture(Vector3.Transform(corner, tile.Place));
                corners[i] = new(at.X, at.Y);
            }
            using var builder = new SKPathBuilder();
            builder.AddPoly(corners);
            using SKPath path = builder.Detach();
            paint.Color = Tinted(
                side == FaceSide ? Ivory
                    : side == BackSide ? back
                    : IvorySide,
                tile.Tint
            );
            canvas.DrawPath(path, paint);
            paint.Style = SKPaintStyle.Stroke;
            paint.Color = Ink;
            canvas.DrawPath(path, paint);
            paint.Style = SKPaintStyle.Fill;
            if (side == FaceSide)
                DrawFace(canvas, tile, lens);
        }
    }

    void DrawFace(SKCanvas canvas, in TileInstance tile, in Lens lens)
    {
        int cell = (int)tile.Cell;
        // Cell 9, for example, holds card 11 and reads the face named 11. The blank cell, 42, lies
        // just past the 42 cards and gets null.
        if (!faces.TryGetValue(cell, out SKPicture? face))
            faces[cell] = face = cell < TileFace.Cards.Length ? pictures.Face($"{TileFace.Cards[cell]}") : null;
        if (face == null)
            return;
        canvas.Save();
        // seen from in front, a tile's right is its -x
        canvas.Concat(lens.Flatten(Matrix4x4.CreateScale(-1, 1, 1) * Matrix4x4.CreateTranslation(0, 0, TileShape.Half.Z) * tile.Place));
        // Read these calls from the last up: the picture is centred on its own middle, shrunk from
        // 90 by 120 to the tile's size, then placed on the front side.
        canvas.Scale(TileShape.Size.X / TileFace.PictureWidth, TileShape.Size.Y / TileFace.PictureHeight);
        canvas.Translate(-TileFace.PictureWidth / 2, -TileFace.PictureHeight / 2);
        canvas.DrawPicture(face);
        canvas.Restore();
    }

    /// <summary>
    /// Multiplies each channel by the tint's, red in the lowest byte: 246 with a tint of 128 gives
    /// 123. The tint's top byte is ignored and the result is opaque.
    /// </summary>
    static SKColor Tinted(SKColor colour, uint tint) =>
        new(
            (byte)(colour.Red * (tint & 255) / 255),
            (byte)(colour.Green * (tint >> 8 & 255) / 255),
            (byte)(colour.Blue * (tint >> 16 & 255) / 255)
        );
}
