using System.Numerics;
using Lumora.Desktop;
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>The running game in its window, in the lobby and at a table: what a frame takes, beside the same strokes without the engine.</summary>
static class BenchGame
{
    const int Frames = 120;
    const double DrawnLimit = 1.1;

    /// <summary>For each comparison at the table: all must be done while it is still the player's turn and nothing else moves.</summary>
    const int Moments = 60;

    /// <param name="whole">Also what the frames in the lobby and at the table take; without it only the way there.</param>
    public static void Run(bool whole)
    {
        var meter = new FrameMeter();
        using var game = BoxedGame.Open(inWindow: true, (1280, 720));
        game.Meter = meter;
        var driver = new Driver(game);
        driver.More["dress-announced"] = Scripts.DressSteps.SetAnnounced;

        Play("login");
        driver.Run("advance 1"); // the script ends when the lobby's scene is there, a moment before it shows
        TellLongest("on the way into the lobby");
        driver.Run("advance 15");
        TellLongest("while the first table is made ready");
        if (whole)
            TellLobby();
        meter.Take();

        Play("table");
        TellLongest("on the way to the table");
        if (!whole)
            return;
        meter.Take();
        TellTable(game, meter);
        var most = 0;
        for (var i = 0; i < 600; i++)
        {
            game.Frame(game.FrameTime);
            most = Math.Max(most, game.Window!.DrawCalls);
        }
        TellFrame("table in play", meter);
        BenchCommand.Tell("most draw calls at the table", $"{most}");

        void TellLobby()
        {
            Many(game);
            TellFrame("lobby", meter);
            Still(game, true);
            Many(game);
            TellFrame("lobby without its moving scenery", meter);
            Redrawn(game, meter);
            Still(game, false);
        }

        void TellLongest(string where)
        {
            BenchCommand.Tell($"longest frames {where}", meter.Slowest(4));
            BenchCommand.Tell($"busiest frames {where}", meter.Busiest(4));
            meter.Take();
        }

        // The login is played and measured by itself, so a script must not repeat it.
        void Play(string script) =>
            driver.Run(File.ReadAllText(Path.Combine(Scripts.ScriptRun.Folder, script + ".txt")).Replace("include login.txt", ""), script);
    }

    static void Many(BoxedGame game)
    {
        for (var i = 0; i < Frames; i++)
            game.Frame(game.FrameTime);
    }

    static void Still(BoxedGame game, bool still)
    {
        foreach (var backdrop in game.Stage.FindComponents<Backdrop>())
            backdrop.Moves = !still;
    }

    /// <summary>All that shows drawn anew, by the engine and as recorded strokes, by turns.</summary>
    static void Redrawn(BoxedGame game, FrameMeter meter)
    {
        using var strokes = Strokes(game.Stage);
        using var picture = game.Window!.NewPlain();
        var plain = new FrameMeter();
        meter.Take();
        for (var i = 0; i < Frames; i++)
        {
            plain.Measure(() => picture.Draw(null, strokes));
            game.Stage.MarkChanged();
            game.Frame(0);
        }
        var ratio = meter.RatioTo(plain);
        var (own, bare) = (meter.Take(), plain.Take());
        BenchCommand.Tell(
            "lobby, drawn anew",
            $"{own.Processor * 1e3:0.00} ms; bare {bare.Processor * 1e3:0.00} ms; ratio {ratio:0.00}; {own.Bytes} bytes"
        );
        Target.AtMost("drawn frame, lobby", ratio, DrawnLimit, "times bare");
    }

    /// <summary>All that is flat in the window now.</summary>
    static SKPicture Strokes(Stage stage)
    {
        var (width, height) = (stage.Host.Screen.Width, stage.Host.Screen.Height);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(width, height));
        WorldList.Of(stage).DrawOver(canvas, new(width, height));
        stage.Single<FlatWorld>().Draw(canvas);
        return recorder.EndRecording();
    }

    /// <summary>The table while it rests, while a tile moves, and while an arm lays it.</summary>
    static void TellTable(BoxedGame game, FrameMeter meter)
    {
        var tile = game
            .Stage.FindComponents<TileModel>()
            .Where(t => t.Object.Layer != WorldLayer.OwnHand)
            .MinBy(t => t.Transform.Position.Length())!;
        var place = tile.Transform.Position;
        Beside("table at rest", game, meter, _ => { });

        tile.Held = true;
        Beside("table, one tile in motion", game, meter, Move);
        TellSkin(game, meter, Move);

        var o = new SceneObject("arm") { Layer = tile.Object.Layer };
        (o.Transform.LocalPosition, o.Transform.LocalRotation) = (place, new(0, 90, 0));
        var arm = o.AddComponent<Arm>();
        arm.Play("ss001");
        arm.Stop();
        Beside(
            "table, an arm and its tile in motion",
            game,
            meter,
            i =>
            {
                Move(i);
                arm.Time = Arm.Length("ss001") * (i + 1) / (Moments + 1);
            }
        );
        o.Destroy();
        (tile.Held, tile.Transform.Position) = (false, place);

        void Move(int i) => tile.Transform.Position = place + new Vector3(0, .1f + .001f * i, 0);
    }

    /// <summary>The same frames with the default skin and with the lotus suit, by turns. The game's clock stands still meanwhile.</summary>
    static void TellSkin(BoxedGame game, FrameMeter meter, Action<int> move)
    {
        var table = game.Stage.FindComponents<TableModel>().First();
        var room = game.Stage.FindComponents<RoomModel>().First();
        var usual = (table.Kind, table.Cloth, table.Skin);
        double worn = 0,
            plain = 0;
        for (var turn = 0; turn < 3; turn++)
        {
            worn += Cost((DeskKind.Lotus, "lotus", TileSkin.Lotus));
            plain += Cost(usual);
        }
        BenchCommand.Tell("table in a worn skin", $"ratio {worn / plain:0.00} to the default skin");

        double Cost((DeskKind, string, TileSkin) skin)
        {
            (table.Kind, table.Cloth, table.Skin) = skin;
            room.Kind = table.Kind;
            for (var i = -2; i < Moments / 3; i++)
            {
                if (i == 0)
                    meter.Take(); // the first frames lay the cloth
                move(i);
                game.Frame(0);
            }
            return meter.Take().Processor;
        }
    }

    /// <summary>The game's own frames, the same solid world drawn by its renderer alone, and that with the strokes of all that is flat; by turns.</summary>
    static void Beside(string what, BoxedGame game, FrameMeter meter, Action<int> move)
    {
        using var strokes = Strokes(game.Stage);
        using PlainPicture bare = game.Window!.NewPlain(),
            covered = game.Window.NewPlain();
        FrameMeter world = new(),
            all = new();
        for (var i = -1; i < Moments; i++)
        {
            if (i == 0)
                foreach (var one in new[] { meter, world, all })
                    one.Take(); // the first pictures are drawn whole
            move(i);
            game.Frame(game.FrameTime);
            var solid = WorldList.Of(game.Stage).Gather(game.Stage)!;
            world.Measure(() => bare.Draw(solid));
            all.Measure(() => covered.Draw(solid, strokes));
        }
        var (toAlone, toAll) = (meter.RatioTo(world), meter.RatioTo(all));
        var (own, alone, flat) = (meter.Take(), world.Take().Processor, all.Take().Processor);
        BenchCommand.Tell(
            what,
            $"{own.Processor * 1e3:0.00} ms of the processor, {own.Bytes} bytes; the solid world alone {alone * 1e3:0.00} ms, with all that is flat over it {flat * 1e3:0.00} ms; "
                + $"ratios {toAlone:0.00} and {toAll:0.00}"
        );
        Target.AtMost($"drawn frame, {what}", toAll, DrawnLimit, "times bare");
    }

    static void TellFrame(string what, FrameMeter meter)
    {
        var (processor, bytes, mean, longest) = meter.Take();
        BenchCommand.Tell(
            $"{what}, a frame",
            $"{processor * 1e3:0.00} ms of the processor, {bytes} bytes (mean {mean:0}), longest {longest * 1e3:0} ms"
        );
    }
}
