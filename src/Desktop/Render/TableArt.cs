using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Generates the 3D table's textures on worker threads, in parallel, so that the first table does not wait for them.</summary>
/// <param name="detail">The share of their full width and height that the pictures get; see <see cref="DetailFor"/>.</param>
sealed class TableArt(TablePictures pictures, float detail)
{
    /// <summary>Full sizes in pixels: the picture of all tile faces, and that of a room's wall.</summary>
    const int FacesSize = 2048,
        WallWidth = 2100,
        WallHeight = 740;

    /// <summary>The largest window that counts as small, and the share of the full size that its pictures get.</summary>
    const int SmallWidth = 1366,
        SmallHeight = 768;
    const float SmallDetail = .625f;

    readonly Task<Mipmaps> tiles = Task.Run(() => Mipmaps.Of(Tiles(pictures, (int)(FacesSize * detail))));
    readonly Task<Mipmaps> room = Task.Run(() => Mipmaps.Of(Room(pictures, "room", detail)));
    readonly Task<Mipmaps> lotusRoom = Task.Run(() => Mipmaps.Of(Room(pictures, "room-lotus", detail)));
    readonly Task<Mipmaps> felt = Task.Run(() => Mipmaps.Of(Grain.Felt()));
    readonly Task<Mipmaps> wood = Task.Run(() => Mipmaps.Of(Grain.Wood()));

    public TablePictures Pictures { get; } = pictures;
    public float Detail { get; } = detail;

    public bool IsReady => tiles.IsCompleted && room.IsCompleted && lotusRoom.IsCompleted && felt.IsCompleted && wood.IsCompleted;

    public Texture TileFaces => Upload(tiles);
    public Texture RoomWall => Upload(room);
    public Texture LotusRoomWall => Upload(lotusRoom);
    public Texture FeltGrain => Upload(felt, repeat: true);
    public Texture WoodGrain => Upload(wood, repeat: true);

    /// <summary>
    /// Without a graphics card textures lie in the program's own memory, so a small window gets only the pixels that it can show.
    /// </summary>
    public static float DetailFor(int width, int height) => Gl.IsSoftware && width <= SmallWidth && height <= SmallHeight ? SmallDetail : 1;

    public int Pixels(int full) => (int)(full * Detail);

    static Texture Upload(Task<Mipmaps> making, bool repeat = false) => new(() => making.GetAwaiter().GetResult(), repeat);

    public static SKBitmap NewBitmap(int width, int height) =>
        new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    /// <summary>One byte a pixel, which a shader reads as red.</summary>
    public static SKBitmap NewGreyBitmap(int width, int height) => new(width, height, SKColorType.Gray8, SKAlphaType.Opaque);

    static SKBitmap Room(TablePictures pictures, string name, float detail)
    {
        SKBitmap bitmap = NewBitmap((int)(WallWidth * detail), (int)(WallHeight * detail));
        using var canvas = new SKCanvas(bitmap);
        Fill(canvas, pictures, name, bitmap.Info.Size);
        return bitmap;
    }

    /// <summary>Draws a vector texture stretched to that size.</summary>
    public static void Fill(SKCanvas canvas, TablePictures pictures, string name, SKSizeI size)
    {
        using SKPicture picture = pictures.Texture(name);
        SKRect frame = picture.CullRect;
        canvas.Clear(SKColors.Black);
        canvas.Save();
        canvas.Scale(size.Width / frame.Width, size.Height / frame.Height);
        canvas.Translate(-frame.Left, -frame.Top);
        canvas.DrawPicture(picture);
        canvas.Restore();
    }

    /// <summary>All faces in one picture: white ground with ink, which the shader multiplies on the tile.</summary>
    static SKBitmap Tiles(TablePictures pictures, int size)
    {
        float width = (float)size / TileFace.Columns,
            height = (float)size / TileFace.Rows;
        SKBitmap bitmap = NewBitmap(size, size);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);

        void Draw(int cell, string name)
        {
            using SKPicture picture = pictures.Face(name);
            canvas.Save();
            canvas.Translate(cell % TileFace.Columns * width, cell / TileFace.Columns * height);
            canvas.ClipRect(new SKRect(0, 0, width, height));
            canvas.Scale(width / TileFace.PictureWidth, height / TileFace.PictureHeight);
            canvas.DrawPicture(picture);
            canvas.Restore();
        }

        foreach (int card in TileFace.Cards)
            Draw(TileFace.Cell(card), $"{card}");
        foreach (TileSkin skin in Enum.GetValues<TileSkin>())
            Draw(TileFace.Back(skin), skin == TileSkin.Jade ? "back" : $"back-{skin.ToString().ToLowerInvariant()}");
        return bitmap;
    }
}
