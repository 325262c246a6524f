using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Desktop.Render.Arms;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// Draws the 3D world: about ten draw calls for a strip of a full table, none while nothing changes.
/// Order of a frame: shadows; then for each strip the table, and the player's own tiles over a cleared depth.
/// </summary>
sealed unsafe class TableRenderer : IDisposable
{
    /// <summary>Pictures are drawn top row first, as Skia stores them, so that reading one back is a plain copy.</summary>
    static readonly Matrix4x4 TopRowFirst = Matrix4x4.CreateScale(1, -1, 1);

    /// <summary>The colour of a tile's back, per skin.</summary>
    static readonly Vector3[] BackColours =
    [
        new(.105f, .52f, .395f),
        new(.72f, .33f, .47f),
        new(.66f, .45f, .14f),
        new(.56f, .12f, .10f),
        new(.13f, .26f, .58f),
    ];

    readonly TableArt art;
    readonly ScreenPass screen = new();
    readonly SampleBuffer samples = new();
    readonly ArmRenderer arms = new();
    readonly DiceRenderer dice = new();
    readonly ShadowTools shadowTools;

    readonly Mesh tile = new(() => TableMeshes.Tile(1)),
        fineTile = new(() => TableMeshes.Tile(3)),
        marker = new(TableMeshes.Marker),
        rim = new(TableMeshes.Rim),
        underframe = new(() => TableMeshes.Underframe(DeskKind.Rosewood)),
        lotusRim = new(TableMeshes.LotusRim),
        lotusUnderframe = new(() => TableMeshes.Underframe(DeskKind.Lotus)),
        cloth = new(TableMeshes.Cloth),
        dashboard = new(TableMeshes.Dashboard),
        room = new(TableMeshes.Room),
        floorAround = new(TableMeshes.FloorAround),
        floorBelow = new(TableMeshes.FloorBelow);

    readonly ShaderProgram tileShader = new("tile.vs", "tile.fs"),
        ownTileShader = new("tile.vs", "owntile.fs"),
        clothShader = new("solid.vs", "cloth.fs"),
        woodShader = new("solid.vs", "wood.fs"),
        dashboardShader = new("solid.vs", "dashboard.fs"),
        roomShader = new("solid.vs", "room.fs"),
        floorShader = new("solid.vs", "floor.fs"),
        markerShader = new("solid.vs", "marker.fs"),
        groundShader = new("screen.vs", "ground.fs");

    readonly Texture tilePicture,
        roomPicture,
        lotusRoomPicture,
        felt,
        wood;

    readonly List<TileInstance> resting = [],
        moving = [],
        visible = [];

    /// <summary>Resources created on first use, in the order a table needs them.</summary>
    readonly IGpuResource[] resources;

    /// <summary>The picture being drawn.</summary>
    SolidPicture to = null!;
    SKSizeI size;

    /// <summary>The part of it that is being drawn.</summary>
    SKRectI strip;

    int made;

    public TableRenderer(TableArt art)
    {
        this.art = art;
        shadowTools = new(screen);
        tilePicture = art.TileFaces;
        roomPicture = art.RoomWall;
        lotusRoomPicture = art.LotusRoomWall;
        felt = art.FeltGrain;
        wood = art.WoodGrain;
        resources =
        [
            tilePicture,
            roomPicture,
            lotusRoomPicture,
            felt,
            wood,
            tileShader,
            ownTileShader,
            clothShader,
            woodShader,
            dashboardShader,
            roomShader,
            floorShader,
            markerShader,
            groundShader,
            shadowTools.Height,
            shadowTools.Blur,
            shadowTools.Bake,
            tile,
            fineTile,
            marker,
            rim,
            underframe,
            cloth,
            dashboard,
            room,
            floorAround,
            floorBelow,
            dice.Shader,
            dice.Mesh,
            .. arms.Resources,
        ];
    }

    public bool ArmsReady => arms.IsReady;

    /// <summary>Creates one resource, or part of one, in advance. False when all exist.</summary>
    public bool MakeOne()
    {
        if (made == resources.Length)
            return false;
        if (resources[made].MakeSome() && ++made == resources.Length)
            ShaderProgram.ReleaseCompiler();
        return true;
    }

    /// <summary>Draw calls of the last picture.</summary>
    public int Draws { get; private set; }

    public SolidPicture NewPicture() => new(shadowTools, art);

    /// <summary>Brings a picture up to date; costs next to nothing when the frame looks as before. True when it was drawn again.</summary>
    public bool Draw(SolidPicture picture, WorldFrame frame, int width, int height)
    {
        Draws = arms.Draws = 0;
        if (!picture.Begin(frame, width, height))
            return false;
        to = picture;
        size = new(width, height);
        Prepare();
        picture.Update(frame);
        DrawShadows(frame);
        DrawStrips(frame);
        picture.Finish(frame);
        Draws += arms.Draws;
        return true;
    }

    /// <summary>Frees the largest buffers while no 3D picture is shown. It clears the window, so call it before a frame is drawn.</summary>
    public void ReleaseBuffers()
    {
        shadowTools.Release();
        samples.Release();
    }

    /// <summary>Resets the GL state, which Skia and the window library may have changed.</summary>
    static void Prepare()
    {
        for (uint unit = 0; unit < 8; unit++)
            Gl.BindSampler(unit, 0); // a forgotten sampler would switch mipmaps off
        Gl.Disable(Gl.ScissorTest);
        Gl.Disable(Gl.StencilTest);
        Gl.Disable(Gl.Blend);
        Gl.BlendEquation(Gl.Add);
        Gl.Disable(Gl.SrgbFramebuffer);
        Gl.Enable(Gl.Multisample);
        Gl.ColorMask(1, 1, 1, 1);
        Gl.DepthMask(1);
        Gl.DepthFunc(Gl.LessEqual);
        Gl.FrontFace(Gl.Clockwise); // mirrored, since the top row comes first
        Gl.CullFace(Gl.Back);
    }

    void DrawShadows(WorldFrame frame)
    {
        resting.Clear();
        moving.Clear();
        foreach (ref readonly TileInstance tile in CollectionsMarshal.AsSpan(frame.Tiles))
            (tile.Moving > 0 ? moving : resting).Add(tile);
        arms.ToLight = KeyLight.Direction(frame.LightTilt);
        to.Shadows.Update(resting, moving, frame.Arms, tile, arms, arms.ToLight);
        Draws += to.Shadows.Draws;
    }

    void DrawStrips(WorldFrame frame)
    {
        SKRectI changed = to.Changed;
        samples.Reserve(size.Width, size.Height);
        for (int top = samples.TopOf(changed.Top); top < changed.Bottom; top += samples.Rows)
        {
            strip = new(changed.Left, Math.Max(top, changed.Top), changed.Right, Math.Min(top + samples.Rows, changed.Bottom));
            samples.Begin(strip, size);
            DrawTable(frame);
            DrawOwnTiles(frame);
            samples.Resolve(strip, to.Target!);
        }
        Gl.FrontFace(Gl.CounterClockwise);
    }

    void DrawTable(WorldFrame frame)
    {
        if (frame.Table != null || frame.Room != null)
            Gl.ClearColor(8 / 255f, 22 / 255f, 20 / 255f, 1); // the room's darkness
        else
            Gl.ClearColor(0, 0, 0, 0); // loose things in a widget stand before what lies behind it
        Gl.Clear(Gl.ColorBit | Gl.DepthBit);
        Gl.Enable(Gl.DepthTest);
        Gl.Enable(Gl.CullFaceMode);
        to.Shadows.Light.Bind(1);
        to.Shadows.Moving.Bind(3);

        Matrix4x4 view =
            frame.Lens(new(size.Width, size.Height)).ToClip() * Matrix4x4.CreateTranslation(frame.Shake.X, frame.Shake.Y, 0) * TopRowFirst;
        var frustum = new Frustum(view, strip, size);

        // Near things first: they hide much of what is drawn after them.
        UseTiles(tileShader, frame, view);
        DrawTiles(tile, frame.Tiles, frustum);
        if (frame.MarkersAreSolid)
            foreach (Matrix4x4 marker in frame.Markers)
                Solid(this.marker, markerShader, frame, view, marker, tilePicture);
        if (frame.Table is { } table)
            DrawFurniture(frame, view, table);
        if (frame.Table != null || frame.Room != null)
            DrawRoom(frame, view);
        foreach (ref readonly ArmInstance arm in CollectionsMarshal.AsSpan(frame.Arms))
            if (frustum.Shows(arm))
                arms.Draw(arm, view, frame.Camera.Translation, own: false);
    }

    void DrawTiles(Mesh mesh, List<TileInstance> tiles, in Frustum frustum)
    {
        visible.Clear();
        foreach (ref readonly TileInstance tile in CollectionsMarshal.AsSpan(tiles))
            if (frustum.Shows(tile))
                visible.Add(tile);
        if (visible.Count == 0)
            return;
        mesh.Draw(CollectionsMarshal.AsSpan(visible));
        Draws++;
    }

    void DrawFurniture(WorldFrame frame, in Matrix4x4 view, in Matrix4x4 table)
    {
        bool lotus = frame.Desk == DeskKind.Lotus;
        if (frame.Dice is { } dice)
        {
            this.dice.Place(dice);
            Solid(this.dice.Mesh, this.dice.Shader, frame, view, table, to.Dashboard);
        }
        else
            Solid(dashboard, dashboardShader, frame, view, table, to.Dashboard);
        Solid(lotus ? lotusRim : rim, woodShader, frame, view, table, wood);
        felt.Bind(2);
        Solid(cloth, clothShader, frame, view, table, to.Cloth);
        if (Shows(frame, Decorations.Underframe))
            Solid(lotus ? lotusUnderframe : underframe, woodShader, frame, view, table, wood);
    }

    void DrawRoom(WorldFrame frame, in Matrix4x4 view)
    {
        bool lotus = (frame.Room ?? frame.Desk) == DeskKind.Lotus;
        Texture wall = lotus ? lotusRoomPicture : roomPicture;
        if (Shows(frame, Decorations.Wall))
            Solid(room, roomShader, frame, view, Matrix4x4.Identity, wall);
        wood.Bind(2);
        floorShader.Use();
        floorShader.Set("moonlit", lotus ? 1f : 0f);
        floorShader.Set("furnished", frame.Table != null ? 1f : 0f);
        floorShader.Set("deskShade", frame.FloorShade);
        Solid(floorAround, floorShader, frame, view, Matrix4x4.Identity, wall);
        if (Shows(frame, Decorations.FloorBelowDesk))
            Solid(floorBelow, floorShader, frame, view, Matrix4x4.Identity, wall);
    }

    // Not HasFlag, which allocates in a debug build.
    static bool Shows(WorldFrame frame, Decorations part) => (frame.Decorations & part) != 0;

    /// <summary>0 for a camera at the player's seat, 1 for one that stands back in the room and sees the furniture from the side.</summary>
    // It tells them by how steeply the camera looks down: the height of its forward axis.
    static float Away(WorldFrame frame) => Math.Clamp((frame.Camera.M32 + .70f) / .59f, 0, 1);

    static void Use(ShaderProgram shader, WorldFrame frame, in Matrix4x4 view, Texture picture)
    {
        shader.Use();
        shader.Set("view", view);
        shader.Set("eye", frame.Camera.Translation);
        shader.Set("KEY", KeyLight.Direction(frame.LightTilt));
        shader.Set("exposure", float.Lerp(1, 1.35f, Away(frame))); // from afar the lamp alone would leave the table dull
        picture.Bind(0);
    }

    void UseTiles(ShaderProgram shader, WorldFrame frame, in Matrix4x4 view)
    {
        Use(shader, frame, view, tilePicture);
        shader.Set("backCell", (float)TileFace.Back(frame.Skin));
        shader.Set("backing", BackColours[(int)frame.Skin]);
    }

    void Solid(Mesh mesh, ShaderProgram shader, WorldFrame frame, in Matrix4x4 view, in Matrix4x4 place, Texture picture)
    {
        Use(shader, frame, view, picture);
        shader.Set("place", place);
        if (frame.Table is { } table)
            shader.Set("turn", new Vector2(table.M11, -table.M13)); // cosine and sine
        mesh.Draw();
        Draws++;
    }

    void DrawOwnTiles(WorldFrame frame)
    {
        if (frame.OwnTiles.Count == 0 && frame.OwnArms.Count == 0)
            return;
        var lens = Space.Perspective(frame.OwnFieldOfView, (float)size.Width / size.Height);
        if (frame.Table != null)
            DrawGround(frame, lens);
        Matrix4x4 view = lens * TopRowFirst;
        var frustum = new Frustum(view, strip, size);
        Gl.Clear(Gl.DepthBit);
        Gl.Enable(Gl.DepthTest);
        Gl.Enable(Gl.CullFaceMode);
        UseTiles(ownTileShader, frame, view);
        ownTileShader.Set("eye", Vector3.Zero);
        DrawTiles(fineTile, frame.OwnTiles, frustum);
        foreach (ref readonly ArmInstance arm in CollectionsMarshal.AsSpan(frame.OwnArms))
            if (frustum.Shows(arm))
                arms.Draw(arm, view, Vector3.Zero, own: true);
    }

    /// <summary>Draws a soft shadow under the local hand, which would otherwise seem to float.</summary>
    void DrawGround(WorldFrame frame, in Matrix4x4 view)
    {
        // Rows of the strip, counted from its top.
        int origin = samples.TopOf(strip.Top),
            rows = strip.Bottom - origin,
            bottom = size.Height - origin;
        var ground = HandGround.Below(CollectionsMarshal.AsSpan(frame.OwnTiles), view, size, bottom);
        int firstRow = (int)MathF.Max(ground.Top - ground.Feather, 0);
        if (ground.Top - ground.Feather >= rows || ground.IsEmpty)
            return;
        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.CullFaceMode);
        Gl.Enable(Gl.Blend);
        Gl.BlendFunc(Gl.SourceAlpha, Gl.OneMinusSourceAlpha);
        groundShader.Use();
        groundShader.Set("box", new Vector4(ground.Left, ground.Top, ground.Right, bottom));
        groundShader.Set("feather", ground.Feather);
        groundShader.Set("strength", ground.Strength);
        Gl.Viewport(0, firstRow, size.Width, rows - firstRow);
        screen.Draw();
        Gl.Viewport(0, -origin, size.Width, size.Height);
        Gl.Disable(Gl.Blend);
        Draws++;
    }

    public void Dispose()
    {
        screen.Dispose();
        samples.Dispose();
        arms.Dispose();
        lotusRim.Dispose();
        lotusUnderframe.Dispose();
        shadowTools.Dispose();
        foreach (IGpuResource resource in resources)
            resource.Dispose();
    }
}
