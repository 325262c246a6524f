using Lumora.Engine;
using Lumora.Engine.Testing;

namespace Lumora.Tool;

/// <summary>Plays one match after the other, each from the lobby through two rounds and back, and says what the game holds after each: nothing may grow.</summary>
static class BenchMatches
{
    const int Matches = 3;

    /// <summary>The first round is won at once; in the second the player looks on and the server plays for him.</summary>
    const string Match = """
        server {"lever":"deal","hands":["123456789m 11s 777p","147m 258p 369s 1234z"],"draws":""}
        server {"lever":"seat","room":10201}
        wait ZiMoBtn 60
        advance 1
        click ZiMoBtn
        wait NewResultWindow 30
        advance 4
        click btnReplay
        gone NewResultWindow 20
        wait NewResultWindow 900
        advance 4
        click btnLeave
        advance 0.5
        """;

    /// <summary>Rounds in a row may have filled the task's chest.</summary>
    const string EmptyChest = "领取并返回";

    public static void Run()
    {
        using var game = BoxedGame.Open(inWindow: false);
        var driver = new Driver(game);
        driver.More["dress-announced"] = Scripts.DressSteps.SetAnnounced;
        driver.Run(File.ReadAllText(Path.Combine(Game.Assets, "..", "tools", "scripts", "login.txt")), "login");
        driver.Run("advance 5");
        Tell("before the first match", game);
        for (var i = 1; i <= Matches; i++)
        {
            driver.Run(Match, "match");
            if (driver.Find(EmptyChest) != null)
                driver.Run($"click {EmptyChest}");
            driver.Run("wait NewHallScene 20\nadvance 15");
            Tell($"after match {i}", game);
        }
    }

    static void Tell(string when, BoxedGame game)
    {
        game.Log.Lines.Clear(); // the list is the script's, not the game's
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        BenchCommand.Tell(when, $"{GC.GetTotalMemory(false) / 1048576.0:0.00} MB of objects, {Count(game.Stage.Roots)} on the stage");
    }

    static int Count(IEnumerable<SceneObject> objects) =>
        objects.Sum(o => 1 + Enumerable.Range(0, o.Transform.ChildCount).Sum(i => Count([o.Transform.Child(i).Object])));
}
