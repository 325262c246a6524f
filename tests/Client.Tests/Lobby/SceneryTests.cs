/*
 * Tests the moving lobby background in its two forms, NewHallBg moved by ShowMove and
 * NewHallBgGyro moved by the gyroscope, and the figure that stands in front of it. Templates are
 * placed under the Ground node of the current stage. Settings that a template reads while it is
 * built, such as the device model, the screen size or the season, are therefore made before Build.
 * The gyroscope is steered with the pointer, which the constructor puts in the middle of a 1280 by
 * 720 screen.
 */
using System.Numerics;
using Lumora.Engine.Art;

namespace Lumora.Client.Tests.Lobby;

/// <summary>How the lobby's background moves, by tilt and by gyroscope.</summary>
public sealed class SceneryTests : IDisposable
{
    readonly Game game = new();

    public SceneryTests() => game.Input.MoveTo(new(640, 360));

    public void Dispose() => game.Dispose();

    static Transform Ground => Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground")!;

    /// <summary>
    /// Relies on the template having the same name as its component. The short advance lets the
    /// first frames run; tests that look at the state before them instantiate the template
    /// themselves.
    /// </summary>
    T Build<T>()
        where T : Component
    {
        var scenery = Templates.Instantiate<T>(typeof(T).Name, Ground);
        game.Advance(0.1f);
        return scenery;
    }

    /// <summary>
    /// On a PC the layer moves 40 units against the tilt for each unit of it: 0.3 gives -12. The
    /// iPad moves a fifth of that and the iPhone a third. A tilt of 0.003 would give -0.12 but is
    /// ignored, and 5 would give -200 but stops at -40.
    /// </summary>
    [Theory]
    [InlineData("PC", 0.3f, -12)]
    [InlineData(" iPad7,5", 0.3f, -2.4f)]
    [InlineData("iPhone10,3", 0.3f, -4)]
    [InlineData("PC", 0.003f, 0)]
    [InlineData("PC", 5, -40)]
    public void A_tilt_moves_the_nearest_layer_within_its_overhang(string model, float tilt, float moved)
    {
        game.Host.System.Model = model;
        var background = Build<NewHallBg>();
        background.ShowMove(tilt, 0);
        Assert.Equal(moved, background.tagers[5].LocalPosition.X, 0.01f);
        // A newly built background takes up the position of the destroyed one, so the scenery does
        // not jump when the hall is opened again.
        background.Object.DestroyNow();
        Assert.Equal(moved, Build<NewHallBg>().tagers[5].LocalPosition.X, 0.01f);
    }

    [Fact]
    public void Covered_scenery_is_not_drawn_and_comes_back_the_same()
    {
        Build<NewHallBg>();
        game.Advance(1);
        // No time passes between the three pictures, so the animations cannot make them differ.
        var shown = Snapshot.Png(game.Stage);
        NewHallBg.SetCovered(true);
        Assert.NotEqual(shown, Snapshot.Png(game.Stage));
        NewHallBg.SetCovered(false);
        Assert.Equal(shown, Snapshot.Png(game.Stage));
    }

    [Fact]
    public void The_still_layers_have_their_pictures_before_the_first_frame() =>
        Assert.All(
            Templates.Instantiate<NewHallBg>("NewHallBg", Ground).tagers,
            layer => Assert.Equal("lobby", layer.Object.GetComponentsInChildren<Backdrop>()[0].Scene)
        );

    [Fact]
    public void The_animations_load_one_a_frame_into_their_layers()
    {
        var background = Templates.Instantiate<NewHallBg>("NewHallBg", Ground);
        Backdrop[] Loaded() => [.. background.Object.GetComponentsInChildren<Backdrop>().Where(part => part.Part == SceneryPart.Moving)];
        List<int> counts = [];
        for (var frame = 0; frame < 10; frame++)
        {
            // Counted before the frame runs, so the first entry is what exists right after
            // instantiation. The repeated 3, 5 and 7 are frames in which nothing was added.
            counts.Add(Loaded().Length);
            game.Frame();
        }
        Assert.Equal([1, 2, 3, 3, 4, 5, 5, 6, 7, 7], counts);
        Assert.Equal(
            ["Bg0", "Bg1", "Bg2", "Bg4", "Bg5", "NewHallBg", "NewHallBg"],
            Loaded().Select(part => part.Transform.Parent!.Object.Name)
        );
        Assert.All(Loaded(), part => Assert.Equal("lobby", part.Scene));
    }

    [Theory]
    [InlineData(1024, 768, 4 / 3f)]
    [InlineData(1560, 720, 1)]
    public void The_layers_cover_a_resized_screen_at_the_end_of_their_way(int width, int height, float scale)
    {
        var background = Build<NewHallBg>();
        game.Resize(width, height);
        game.Frame();
        background.ShowMove(50, 50);
        foreach (var layer in background.tagers)
        {
            Assert.Equal(scale, layer.LocalScale.Y, 0.001f);
            // A positive tilt moves the layers to the negative side, so the upper right corner is
            // the first that could leave a gap. At the far end of the way it must still meet the
            // corner of the background.
            var corner = layer.AnchoredPosition + layer.Size * scale / 2;
            Assert.True(Vector2.Distance(background.Transform.Size / 2, corner) < 0.1f, $"{layer.Object.Name} ends at {corner}");
        }
    }

    [Theory]
    [InlineData(1280, 720, false, "RoleSpine", -300)]
    [InlineData(1280, 720, true, "NewRoleSpine", -280)]
    [InlineData(1024, 768, true, "NewRoleSpine", -320)]
    public void The_figure_stands_by_season_and_screen(int width, int height, bool newYear, string source, float y)
    {
        game.Resize(width, height);
        if (newYear)
            SpecialConfigMgr.Instance.SetNewYear(Json.Parse("""{"channel": "official", "order": 1, "endTime": 4102444800, "gray": 9}""")!);
        var node = Build<NewHallView>().roleSpineNode;
        game.Advance(1);
        var figure = Assert.Single(node.Object.GetComponentsInChildren<Figure>());
        Assert.Equal((source, y), (figure.Source, figure.Transform.LocalPosition.Y));
    }

    /// <summary>
    /// Taken as angles, x of 0.02 is about 1.1 degrees, too little to start a movement. The step to
    /// 0.13 adds about 6.3 and starts one. Going back to 0.11 is again about 1.1 degrees, but
    /// counts because a movement is under way. The last half degree, to 0.1, ends it.
    /// </summary>
    [Fact]
    public void A_small_turn_keeps_a_movement_going_but_starts_none()
    {
        var gyro = Build<NewHallBgGyro>().mManager;
        EGyroType Turn(float x, float z = -1)
        {
            gyro.Read(new(x, 0, z));
            return gyro.LandscapeEGyroType;
        }
        Turn(0);
        Turn(0);
        Assert.Equal(EGyroType.NoRotate, Turn(0.02f));
        Assert.Equal(EGyroType.ToRight, Turn(0.13f));
        Assert.Equal(6, gyro.LandscapeGyroDifference);
        Assert.Equal(EGyroType.ToLeft, Turn(0.11f));
        Assert.Equal(EGyroType.NoRotate, Turn(0.1f));
        // Over the edge and on, face down: the same turn now lessens x.
        Assert.Equal(EGyroType.ToRight, Turn(0.9f, 0.1f));
        Assert.Equal(EGyroType.ToRight, Turn(0.8f, 0.3f));
    }

    [Fact]
    public void The_layers_follow_the_gyroscope_and_return_after_a_second_of_rest()
    {
        var layers = Build<NewHallBgGyro>().tagers;
        game.Input.MoveTo(new(0, 360));
        game.Advance(5);
        game.Input.MoveTo(new(1280, 360));
        game.Advance(0.9f);
        // Both layers are at the end of their way, 6 for the farthest and 40 for the nearest. The
        // 0.9 seconds stay just below the second of rest; 0.4 more and the way back has begun.
        Assert.Equal((new Vector2(6, 0), new Vector2(40, 0)), (layers[0].AnchoredPosition, layers[5].AnchoredPosition));
        game.Advance(0.4f);
        Assert.InRange(layers[5].AnchoredPosition.X, 1, 39);
        game.Advance(3);
        Assert.All(layers, layer => Assert.Equal(Vector2.Zero, layer.AnchoredPosition));
    }
}
