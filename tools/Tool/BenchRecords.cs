using Google.Protobuf;
using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Lobby;
using Lumora.Client.Samples;
using Lumora.Engine.Testing;
using Protocol;
using static Lumora.Tool.BenchCommand;

namespace Lumora.Tool;

/// <summary>What a long list of records costs while it scrolls, and a jump in a long replay.</summary>
static class BenchRecords
{
    const int Matches = 1000,
        Turns = 83;

    public static int Run()
    {
        using var game = BoxedGame.Open(inWindow: false);
        var driver = new Driver(game);
        driver.Run(
            "wait 知道了 10\nclick 知道了\nadvance 1\nclick gameLegalToggle\nclick OfficialWeixinLogin\nwait NewHallScene 30\nadvance 3"
        );
        Scroll(game, driver);
        ReplayLoader.OpenPlain(LongRound().ToByteString());
        driver.Run("wait RecordWindow 20\nadvance 1");
        var player = App.WindowManager.GetWindow<RecordWindow>(WindowConst.Record)!;
        var jumps = Enumerable
            .Range(0, player.FrameCount + 1)
            .Select(frame =>
            {
                player.curFrame = frame;
                var seconds = SecondsOf(player.GotoAndStop);
                game.Frame(1 / 60f);
                return seconds * 1e3;
            })
            .ToArray();
        Tell($"a jump in a replay of {player.FrameCount} frames", $"{jumps.Average():0.0} ms, at most {jumps.Max():0.0} ms");
        return 0;
    }

    static void Scroll(BoxedGame game, Driver driver)
    {
        App.WindowManager.Open(WindowConst.HistoryRecord);
        RecordSamples.Page(0, Matches, Matches);
        // The window's own requests and time-outs are no cost of scrolling.
        driver.Run("advance 12");
        var view = App.WindowManager.GetWindow<HistoryRecordWindow>(WindowConst.HistoryRecord)!.Group;
        var (seconds, bytes) = Measure(() =>
        {
            view.scroll.Content.AnchoredPosition += new System.Numerics.Vector2(0, 40);
            game.Stage.Frame(1 / 60f);
            game.Stage.EndFrame();
        });
        var (_, resting) = Measure(() =>
        {
            game.Stage.Frame(1 / 60f);
            game.Stage.EndFrame();
        });
        Tell(
            $"scrolling {Matches} records",
            $"{view.comList0.GetItems().Count} rows, {seconds * 1e3:0.000} ms and {bytes:0} bytes a frame ({resting:0} at rest)"
        );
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
