using Google.Protobuf;
using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Lobby;
using Lumora.Client.Samples;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Protocol;
using SkiaSharp;
using static Lumora.Tool.BenchCommand;

namespace Lumora.Tool;

/// <summary>What a long list of records costs while it scrolls, and a jump in a long replay.</summary>
static class BenchRecords
{
    const int Matches = 1000,
        Before = 60,
        DrawnASecond = 20,
        WarmUp = 250,
        Scrolled = 400,
        Turns = 83;

    /// <summary>Times the yardstick: 50 ms where that takes 4.5.</summary>
    const double LongestJump = 11;

    public static void Run()
    {
        using var game = BoxedGame.Open(inWindow: false);
        var server = CountingServer.Insert();
        var driver = new Driver(game);
        driver.Run(
            "wait 知道了 10\nclick 知道了\nadvance 1\nclick gameLegalToggle\nclick OfficialWeixinLogin\nwait NewHallScene 30\nadvance 3"
        );
        Scroll(game, server);
        ReplayLoader.OpenPlain(LongRound().ToByteString());
        driver.Run("wait RecordWindow 20\nadvance 1");
        var player = App.WindowManager.GetWindow<RecordWindow>(WindowConst.Record)!;
        using var yardstick = new Yardstick();
        var slowest = yardstick.Slowest(
            Enumerable.Range(0, player.FrameCount + 1),
            frame =>
            {
                player.curFrame = frame;
                var seconds = FrameMeter.OwnTimeOf(player.GotoAndStop);
                game.Frame(1 / 60f);
                return seconds;
            }
        );
        yardstick.Tell();
        Target.AtMost($"slowest jump in a replay of {player.FrameCount} frames", slowest[0].Ratio, LongestJump, Yardstick.Unit);
    }

    static void Scroll(BoxedGame game, CountingServer server)
    {
        App.WindowManager.Open(WindowConst.HistoryRecord);
        RecordSamples.Page(0, Matches, Matches);
        var view = App.WindowManager.GetWindow<HistoryRecordWindow>(WindowConst.HistoryRecord)!.Group;
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        var (canvas, world) = (surface.Canvas, game.Stage.Single<FlatWorld>());
        // No cost of scrolling: the window's own requests and time-outs, and the lobby behind it, with its marquee and figures. Those
        // are drawn too, since some of their pictures appear, and are made, only late in a clip.
        for (var i = 0; i < Before * DrawnASecond; i++)
        {
            game.Frame(1f / DrawnASecond);
            world.Draw(canvas);
        }
        var meter = game.Meter = new();
        // The first seconds make the pictures, those of a glinting button too; the rows that are measured have never been on screen.
        server.Allocated(WarmUp, Frame);
        var first = view.comList0.GetItems()[0].itemIndex;
        var (bytes, _) = server.Allocated(Scrolled, Frame);
        game.Meter = null;
        var passed = view.comList0.GetItems()[0].itemIndex - first;
        Tell($"a list of {Matches} records", $"{view.comList0.GetItems().Count} rows");
        const string Name = "allocated while scrolling, drawing included, messages aside";
        if (passed > 0)
            Target.AtMost($"{Name}, over {passed} records", bytes, 0, "bytes");
        else
            Console.WriteLine(Target.NotMeasured(Name));

        long Frame()
        {
            view.scroll.Content.AnchoredPosition += new System.Numerics.Vector2(0, 40);
            game.Frame(1 / 60f);
            var before = GC.GetAllocatedBytesForCurrentThread();
            world.Draw(canvas);
            return GC.GetAllocatedBytesForCurrentThread() - before + meter.Take().Bytes;
        }
    }

    /// <summary>Four players draw and discard until the wall is empty.</summary>
    static SRI LongRound()
    {
        var wall = new Queue<int>(
            Enumerable.Range(1, 37).Where(kind => kind % 10 != 0).SelectMany(kind => Enumerable.Range(kind * 4 + 1, 4))
        );
        var round = new SRI
        {
            Rb = new()
            {
                Cid = 2,
                Did = 1,
                Rn = 1,
                Tn = 1,
                On = wall.Count,
                Rmn = Turns + 1,
                Din = { 3, 4 },
            },
        };
        for (var wind = 1; wind <= 4; wind++)
        {
            round.Rb.Pl.Add(new SimP { Dw = wind, Uid = wind });
            round.Rb.Hif[wind] = new() { Sid = { Enumerable.Range(0, 13).Select(_ => wall.Dequeue()) } };
        }
        for (var turn = 0; wall.TryDequeue(out var tile); turn++)
        {
            round.Hi.Add(
                new SimHnd
                {
                    Up = turn % 4 + 1,
                    Ht = 1,
                    Hi = new()
                    {
                        Lt = 9,
                        Vl = tile,
                        Rc = wall.Count,
                    },
                }
            );
            round.Hi.Add(
                new SimHnd
                {
                    Up = turn % 4 + 1,
                    Ht = 1,
                    Hi = new() { Lt = 20, Vl = tile },
                }
            );
        }
        return round;
    }
}
