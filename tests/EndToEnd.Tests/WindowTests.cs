/*
 * Steps a real GameWindow by hand and judges what it shows by single pixels and by its counts of
 * pictures and draw calls. Put, Sheet and Image build small scenes; a SceneObject is given no
 * stage when it is made, so each test makes its Stage before the first object. Changes reach the
 * window through Step, and Photograph then reads the picture back. Where a pixel of the table is
 * wanted, a Lens with the camera's own pose says where to look.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;
using static Lumora.Desktop.Machine.X11;
using static Lumora.EndToEnd.Tests.Patience;

namespace Lumora.EndToEnd.Tests;

/// <summary>The real window with a real stage: 3D world below, flat world above.</summary>
public class WindowTests
{
    /// <summary>
    /// Position, turn and scale are local, and the one scale holds for all three axes.
    /// </summary>
    static SceneObject Put(string name, Vector3 at, Vector3 turn, float scale = 1, int layer = 0)
    {
        var made = new SceneObject(name) { Layer = layer };
        (made.Transform.LocalPosition, made.Transform.LocalRotation, made.Transform.LocalScale) = (at, turn, new(scale));
        return made;
    }

    /// <summary>
    /// The sheet lies flat over the picture, or in the 3D world if inWorld is set, where the caller
    /// still has to place and scale it.
    /// </summary>
    static Transform Sheet(string name, bool inWorld = false)
    {
        var canvas = new SceneObject(name).AddComponent<Canvas>();
        canvas.InWorld = inWorld;
        return canvas.Transform;
    }

    static void Image(Transform parent, Vector2 at, Vector2 size, Colour colour)
    {
        var image = new SceneObject("image", parent).AddComponent<Image>();
        (image.Colour, image.Transform.AnchoredPosition, image.Transform.SizeDelta) = (colour, at, size);
    }

    [Fact]
    public void A_stage_is_drawn_moves_and_comes_to_rest()
    {
        using var window = new GameWindow("test", (1280, 720));
        using var stage = new Stage(new DesktopMachine("test"));
        // The same pose is given to Lens.At below; if one changes, the other must follow or the
        // test looks at the wrong pixel.
        Put("camera", new(0, 2.22f, -2.29f), new(47.09f, 0, 0)).AddComponent<Camera>();
        Put("table", default, default).AddComponent<TableModel>();
        var dashboard = Put("dashboard", default, default).AddComponent<DashboardModel>();
        dashboard.Look = new DashboardLook("东南西北", 0, 8, 70);
        var tile = Put("tile", SampleTable.River(Seat.Front, 1), new(270, 0, 180), 1.3f, 11).AddComponent<TileModel>();
        tile.Card = 35;

        Transform sheet = Sheet("interface");
        // Places count from the middle of the sheet with y upwards: (-620, 340) is pixel (20, 20)
        // in a window of 1280 x 720, and the square covers 10 to 30.
        Image(sheet, new(-620, 340), new(20, 20), Colour.Red);

        // a sheet that lies on the cloth, its upper edge away from the player
        Transform board = Sheet("board", inWorld: true);
        (board.LocalPosition, board.LocalRotation, board.LocalScale) = (new(0, .001f, -.55f), new(90, 0, 0), new(.002f));
        var words = new SceneObject("words", board).AddComponent<Text>();
        (words.Value, words.FontSize, words.Colour, words.Transform.SizeDelta) = ("广东麻将 底分100", 40, Colour.White, new(400, 60));

        window.Photograph(stage).Dispose(); // waits until the first table is made
        for (int i = 0; i < 8; i++)
            window.Step(stage);
        using SKBitmap still = window.Photograph(stage);
        Assert.Equal(SKColors.Red, still.GetPixel(20, 20));
        // A point beside the middle of the tile, where its plain ivory is seen.
        Vector2 at = Lens.At(new(0, 2.22f, -2.29f), 47.09f, new(1280, 720))
            .ToPicture(SampleTable.River(Seat.Front, 1) + new Vector3(-.03f, .02f, -.05f));
        Assert.True(still.GetPixel((int)at.X, (int)at.Y).Red > 150, "the tile's ivory shows");
        // The whole scene must stay within ten draw calls.
        Assert.InRange(window.DrawCalls, 0, 10);

        using (SKImage shared = Snapshot.Screen(stage)) // what a player saves or shares shows the table too
        using (SKBitmap copy = SKBitmap.FromImage(shared))
            Assert.Equal(still.GetPixel((int)at.X, (int)at.Y), copy.GetPixel((int)at.X, (int)at.Y));

        int before = window.Pictures;
        // The allowance follows the clock and not the steps: if the 30 steps take half a second, 1
        // + 2 = 3 pictures are allowed.
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < 30; i++)
            window.Step(stage);
        // Nothing changed: no picture but the one every quarter of a second, however long the frames take.
        Assert.InRange(window.Pictures - before, 0, 1 + (int)(watch.Elapsed.TotalSeconds / .25));

        // Far enough to uncover the point measured before, which must now show something darker
        // than ivory.
        tile.Transform.LocalPosition += new Vector3(.2f, 0, 0);
        window.Step(stage);
        using SKBitmap moved = window.Photograph(stage);
        Assert.True(moved.GetPixel((int)at.X, (int)at.Y).Red < 100, "the tile has left its place");
    }

    [Fact]
    public void No_half_made_picture_is_shown_after_a_scene_change_or_a_resize()
    {
        using var window = new GameWindow("test", (1280, 720));
        using var stage = new Stage(new DesktopMachine("test"));
        // Stands for content that is still loading: the scene becomes current at once but is
        // complete only when this is true.
        var built = false;
        stage.Scenes.Register(
            "table",
            () =>
            {
                stage.Scenes.CompleteWhen(() => built);
                Put("camera", new(0, 2.22f, -2.29f), new(47.09f, 0, 0)).AddComponent<Camera>();
                Put("table", default, default).AddComponent<TableModel>();
            }
        );
        stage.Scenes.Load("table");
        Until(() => stage.Scenes.Current != "", () => window.Step(stage, .01f));
        // Counted after the scene has become current, so any picture in the next ten steps would
        // be a half-made one.
        var shown = window.Pictures;
        for (int i = 0; i < 10; i++)
            window.Step(stage, .01f);
        Assert.Equal(shown, window.Pictures);
        built = true;
        Until(() => window.Pictures > shown, () => window.Step(stage, .01f));
        Assert.InRange(window.DrawCalls, 1, 20); // the first picture has the table

        // The system resizes the window in its own time, so events are polled until the new width
        // has arrived. No step is made meanwhile, which would spoil the count.
        GameWindow.Resize(1600, 900);
        Until(() => Raylib_cs.Raylib.GetRenderWidth() == 1600, Raylib_cs.Raylib.PollInputEvents);
        shown = window.Pictures;
        window.Step(stage);
        // The first step after the resize must make a picture at once, and the draw calls below
        // show that it is not empty.
        Assert.Equal(shown + 1, window.Pictures);
        Assert.InRange(window.DrawCalls, 1, 20);
    }

    [Fact]
    public void The_last_picture_of_a_scene_fades_out_over_the_next()
    {
        using var window = new GameWindow("test", (640, 360));
        using var stage = new Stage(new DesktopMachine("test"));
        // The green channel tells the two scenes apart: 0 for red, 255 for white, and something
        // between while one fades into the other.
        foreach (var (name, colour) in new[] { ("red", Colour.Red), ("white", Colour.White) })
        {
            // 4000 x 4000 covers the window wherever its middle is, so each pixel belongs to the
            // scene.
            stage.Scenes.Register(name, () => Image(Sheet("interface"), default, new(4000, 4000), colour));
            stage.Scenes.Load(name);
            Until(() => stage.Scenes.Current == name && stage.Scenes.IsComplete, () => window.Step(stage, .02f));
            window.Step(stage, .02f);
        }
        Assert.InRange(Green(), 1, 200);
        // 30 steps of .02 make .6 seconds, after which nothing of the red may be left.
        for (int i = 0; i < 30; i++)
            window.Step(stage, .02f);
        Assert.Equal(255, Green());

        int Green()
        {
            using SKBitmap picture = window.Photograph(stage);
            return picture.GetPixel(320, 180).Green;
        }
    }

    [Fact]
    public void A_resized_window_shows_the_last_picture_at_its_new_size_until_the_next_is_made()
    {
        using var window = new GameWindow("test", (640, 360));
        using var stage = new Stage(new DesktopMachine("test"));
        Image(Sheet("interface"), default, new(4000, 4000), Colour.Red);
        Until(() => window.Pictures > 0, () => window.Step(stage));
        var steps = 0;
        // The handler runs inside Step, before the picture of the new size is made, so what it
        // sees on the screen is the old picture. It looks at the first and the last pixel of the
        // window: both are red only if that picture fills the new size.
        stage.InputStep += () =>
        {
            Vector2 at = Raylib_cs.Raylib.GetWindowPosition(),
                size = new(Raylib_cs.Raylib.GetRenderWidth(), Raylib_cs.Raylib.GetRenderHeight());
            // The display shows a picture when it likes. No other is made meanwhile.
            Until(() => (OnScreen(at), OnScreen(at + size - Vector2.One)) == (0xFF0000, 0xFF0000), () => Thread.Sleep(10));
            steps++;
        };
        // Once larger, then narrower but with another shape, so that stretching and shrinking are
        // both seen.
        foreach (var (width, height) in new[] { (960, 540), (480, 500) })
        {
            GameWindow.Resize(width, height);
            Until(() => Raylib_cs.Raylib.GetRenderWidth() == width, Raylib_cs.Raylib.PollInputEvents);
            window.Step(stage);
        }
        // The handler must have come to its end in both steps; without this count a handler that
        // never ran would go unnoticed.
        Assert.Equal(2, steps);
    }

    /// <summary>What the player sees, unlike a picture that is read back from the window.</summary>
    static uint OnScreen(Vector2 at)
    {
        var display = XOpenDisplay(0);
        // Takes a single pixel from the root window, which holds the whole screen, so the
        // coordinates are those of the screen and not of the window.
        var image = XGetImage(display, XDefaultRootWindow(display), (int)at.X, (int)at.Y, 1, 1, nuint.MaxValue, 2);
        // Keeps the lower 24 bits, so that red compares as 0xFF0000 whatever stands above them.
        var pixel = (uint)XGetPixel(image, 0, 0) & 0xFFFFFF;
        // Xlib has allocated the image for the caller, who must free it, and only after the pixel
        // has been read.
        XDestroyImage(image);
        XCloseDisplay(display);
        return pixel;
    }

    [DllImport(LibX11)]
    static extern nint XGetImage(nint display, nint of, int x, int y, uint width, uint height, nuint planes, int format);

    /// <summary>
    /// The result is an unsigned long in C, which is as wide as a pointer on Linux, hence nuint.
    /// </summary>
    [DllImport(LibX11)]
    static extern nuint XGetPixel(nint image, int x, int y);

    [DllImport(LibX11)]
    static extern int XDestroyImage(nint image);

    /// <summary>As after a restart in the middle of a round, where no lobby comes first.</summary>
    [Fact]
    public void A_table_appears_although_nothing_was_prepared_and_the_player_does_nothing()
    {
        using var window = new GameWindow("test", (1280, 720));
        using var stage = new Stage(new DesktopMachine("test"));
        Put("camera", new(0, 2.22f, -2.29f), new(47.09f, 0, 0)).AddComponent<Camera>();
        Put("table", default, default).AddComponent<TableModel>().Words = "推倒胡";
        // Only steps are made here, because Photograph would itself wait for the table and hide a
        // window that stays empty.
        Until(() => window.Pictures > 0, () => window.Step(stage));
    }

    [Fact]
    public void A_bundle_that_comes_after_the_table_was_made_changes_its_cloth_tiles_and_effects()
    {
        using var window = new GameWindow("test", (1280, 720));
        using var stage = new Stage(new DesktopMachine("test"));
        Put("camera", new(0, 2.22f, -2.29f), new(47.09f, 0, 0)).AddComponent<Camera>();
        var table = Put("table", default, default).AddComponent<TableModel>();
        Put("tile", SampleTable.River(Seat.Front, 1), new(270, 0, 180), 1.3f, 11).AddComponent<TileModel>().Card = 35;
        // Uses the pose of the camera above and the same point on the tile as the first test.
        var face = Lens.At(new(0, 2.22f, -2.29f), 47.09f, new(1280, 720))
            .ToPicture(SampleTable.River(Seat.Front, 1) + new Vector3(-.03f, .02f, -.05f));
        (bool Cloth, bool Tile, bool Effect) Changed()
        {
            // The effect is made anew for each look and destroyed afterwards, so that none from an
            // earlier look remains. Its spot (.25, .5) is pixel (320, 360) of 1280 x 720, the one
            // that is compared with yellow.
            var effect = Put("effect", default, default).AddComponent<EffectModel>();
            (effect.Clip, effect.Spot) = ("rain", new(.25f, .5f));
            window.Step(stage, .1f);
            using var picture = window.Photograph(stage);
            effect.Object.Destroy();
            // Cloth and tile are lit, so their colours are tested by limits; the effect has to be
            // exactly yellow.
            return (
                picture.GetPixel(900, 300) is { Red: > 120, Green: < 60 },
                picture.GetPixel((int)face.X, (int)face.Y) is { Blue: > 120, Red: < 80, Green: < 80 },
                picture.GetPixel(320, 360) == SKColors.Yellow
            );
        }
        // A picture of one colour only, so that any point of the replaced surface shows whether it
        // is in use.
        static (string, byte[]) Plain(string name, string colour) =>
            (name, Encoding.UTF8.GetBytes($"""<svg viewBox="0 0 90 120"><rect width="90" height="120" fill="{colour}"/></svg>"""));
        // The clip lasts 9, far longer than the step of .1 after which it is looked at.
        var rain = """{ "clips": { "rain": { "length": 9, "parts": { "pictures": { "show": "patch", "size": 1 } } } } }"""u8.ToArray();

        Assert.Equal((false, false, false), Changed());
        // First the files, then the names of what they replace. The cloth file is named after the
        // cloth that the table uses; another name would leave the table as it is.
        var changed = Bundle.Pack(
            [Plain($"cloth-{table.Cloth}.svg", "#FF0000"), Plain("35.svg", "#0000FF"), Plain("patch.svg", "#FFFF00"), ("rain.json", rain)],
            "table/cloth-*",
            "art/ink/35",
            "effect/rain"
        );
        BundleContent.Current.Use([Bundle.Open(changed, "changed")!]);
        Assert.Equal((true, true, true), Changed());
        // With an empty list the built-in look must return. It also clears Current, which is
        // shared, for the tests that follow.
        BundleContent.Current.Use([]);
        Assert.Equal((false, false, false), Changed());
    }

    [Fact]
    public void A_widget_looks_into_a_solid_world_of_its_own()
    {
        // No window is opened here: the stage has a headless host, and the camera takes its
        // picture.
        using var camera = new TableCamera();
        using var stage = new Stage(new HeadlessHost(WorldFiles.Root, Path.GetTempPath()));
        Transform sheet = Sheet("interface");
        Image(sheet, default, new(1280, 720), new Colour(.9f, .8f, .6f));

        // The middle of a view is x from the middle of the picture: View(-420, 320) covers 60 to
        // 380 across and 120 to 600 down.
        SolidView View(float x, float width)
        {
            var view = new SceneObject("view", sheet).AddComponent<SolidView>();
            (view.Transform.AnchoredPosition, view.Transform.SizeDelta) = (new(x, 0), new(width, 480));
            return view;
        }
        // The model is a child of the view, so its place is relative to the view and no Camera is
        // needed.
        SceneObject Below(SolidView view, Vector3 at, Vector3 turn, int layer = 0)
        {
            var made = new SceneObject("model", view.Transform) { Layer = layer };
            (made.Transform.LocalPosition, made.Transform.LocalRotation) = (at, turn);
            return made;
        }
        var tile = Below(View(-420, 320), new(0, 0, .4f), new(20, 180, -20), WorldLayer.OwnHand).AddComponent<TileModel>();
        tile.Card = 36;
        // Instead of moving a camera, the table is placed as the usual one sees it: from (0, 2.22,
        // -2.29), looking down by 47.09 degrees, its middle lies .165 up and 3.185 ahead.
        var table = Below(View(180, 800), new(0, .165f, 3.185f), new(-47.09f, 0, 0)).AddComponent<TableModel>();
        table.Cloth = "plum";

        stage.Frame(.016f);
        using SKBitmap picture = camera.Take(stage);
        // The first point lies in the table's view, the second in the tile's view but beside the
        // tile.
        SKColor cloth = picture.GetPixel(900, 420),
            behind = picture.GetPixel(80, 160);
        Assert.NotEqual(behind, picture.GetPixel(220, 360)); // the tile
        // The sheet behind has less blue than green, 153 to 204, so an empty view would fail here.
        Assert.True(cloth.Blue > cloth.Green + 20, "the plum cloth");
        // This is the sheet's colour times 255: .9, .8 and .6 give 230, 204 and 153.
        Assert.Equal(new SKColor(230, 204, 153), behind); // the widget is clear round the tile
        stage.EndFrame();
    }
}
