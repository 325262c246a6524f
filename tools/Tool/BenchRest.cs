using Lumora.Tool.Scripts;

namespace Lumora.Tool;

/// <summary>What the game allocates while the player does nothing, in the lobby and at a table where it is the player's turn.</summary>
static class BenchRest
{
    const int Seconds = 60;

    /// <summary>A friend room, where nobody hurries the dealer.</summary>
    const string ToTable = """
        server {"lever":"ask","message":{"ReqCmd":"stage.home.create","Req_Stage_HomeCreate":{"homeType":2,"category":2,"basicRule":{"roundNum":4,"playerNum":4}}}}
        include friends/deal.txt
        wait readyBtn 90
        advance 6
        click readyBtn
        wait ZiMoBtn 60
        """;

    public static void Run()
    {
        using var game = BoxedGame.Open(inWindow: false);
        var server = CountingServer.Insert();
        var run = new ScriptRun(game);
        run.Include(run.Main, "login");
        Tell("lobby");
        run.Main.Driver.Run(ToTable);
        Tell("table");

        void Tell(string where)
        {
            run.Main.Driver.Run($"advance {Seconds}"); // until what opens by itself has come and gone
            var meter = game.Meter = new();
            var first = server.Messages;
            var (silent, withMessages) = server.Allocated(
                (int)(Seconds / game.FrameTime),
                () =>
                {
                    game.Frame(game.FrameTime);
                    return meter.Take().Bytes;
                }
            );
            game.Meter = null;
            BenchCommand.Tell(
                $"messages at rest, {where}, in {Seconds} s",
                $"{server.Messages - first}, which allocate {withMessages} bytes"
            );
            Target.AtMost($"allocated at rest, {where}, in {Seconds} s, messages aside", silent, 0, "bytes");
        }
    }
}
