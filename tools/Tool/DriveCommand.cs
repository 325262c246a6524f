using System.Diagnostics;
using Lumora.Engine;
using Lumora.Engine.Testing;

namespace Lumora.Tool;

/// <summary>Plays a script on the real game.</summary>
static class DriveCommand
{
    public static int Run(Options options)
    {
        var file = options.Word("which script: ./tool drive play.txt");
        var (inWindow, showsTable, listens) = (options.Flag("window"), options.Flag("table"), options.Flag("listen"));
        var size = options.Size();
        options.End();
        var script = file == "-" ? Console.In.ReadToEnd() : File.ReadAllText(file);
        var watch = Stopwatch.StartNew();
        using var game = BoxedGame.Open(inWindow, size);
        game.ShowsTable = showsTable;
        if (listens && !inWindow)
            game.Listener = new(game, Console.WriteLine);
        if (!inWindow)
            game.Resize(size.Width, size.Height);
        try
        {
            new TableGuest(game).Driver.Run(script, file, Console.WriteLine);
        }
        catch (DriveException e)
        {
            Console.Error.WriteLine(e.Message);
            Tell(game);
            return 1;
        }
        Tell(game);
        Console.WriteLine($"{game.Played:0.0} s of the game in {watch.Elapsed.TotalSeconds:0.0} s");
        return game.Log.Errors.Any() ? 1 : 0;
    }

    static void Tell(DrivenGame game)
    {
        foreach (var (level, text) in game.Log.Lines)
            if (level >= LogLevel.Warning)
                Console.Error.WriteLine($"{level}: {text}");
    }
}
