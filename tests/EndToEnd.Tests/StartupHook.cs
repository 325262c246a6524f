using System.Collections.Concurrent;
using System.Numerics;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.Desktop;
using Lumora.Engine;
using Lumora.Engine.Ui;

/// <summary>
/// The probe of <see cref="Lumora.EndToEnd.Tests.RunningProgram"/>, loaded into the real program by DOTNET_STARTUP_HOOKS, which
/// requires this name and no namespace. It answers queries from standard input and changes nothing.
/// </summary>
static class StartupHook
{
    public const string AnswerMark = "answer:";

    public static void Initialize()
    {
        var questions = new ConcurrentQueue<string>();
        new Thread(() =>
        {
            while (Console.ReadLine() is { } line)
                questions.Enqueue(line);
            // The test is gone.
            Environment.Exit(1);
        })
        {
            IsBackground = true,
        }.Start();
        GameWindow.Running += stage =>
            stage.InputStep += () =>
            {
                while (questions.TryDequeue(out var question))
                    Console.WriteLine(AnswerMark + Answer(stage, question));
            };
    }

    static string Answer(Stage stage, string question) =>
        question.Split(' ', 2) switch
        {
            ["has", var name] => Find(stage, name).Any() ? "yes" : "",
            ["where", var name] => Where(stage, name),
            ["texts"] => string.Join(' ', stage.Roots.SelectMany(Tree).Select(found => found.GetComponent<Text>()?.Plain).OfType<string>())
                .ReplaceLineEndings(" "),
            _ => Seat(),
        };

    static IEnumerable<SceneObject> Find(Stage stage, string name) =>
        stage.Roots.SelectMany(Tree).Where(found => found.Name == name || found.GetComponent<Text>()?.Plain == name);

    static IEnumerable<SceneObject> Tree(SceneObject root) =>
        root.Active
            ? Enumerable.Range(0, root.Transform.ChildCount).SelectMany(i => Tree(root.Transform.Child(i).Object)).Prepend(root)
            : [];

    /// <summary>The pixel, from the window's upper left corner, at which a click reaches the object; empty while it is covered.</summary>
    static string Where(Stage stage, string name)
    {
        var world = stage.Single<FlatWorld>();
        foreach (var target in Find(stage, name))
        {
            var middle = target.Transform.ToWorld(new(target.Transform.Corner + target.Transform.Size / 2, 0));
            var point = new Vector2(middle.X, middle.Y);
            if (
                world.HitTest(point) is { } hit
                && (Tree(target).Contains(hit) || target.GetComponent<Text>() != null && Tree(hit).Contains(target))
            )
                return $"{(int)world.ToPixels(point).X} {stage.Host.Screen.Height - (int)world.ToPixels(point).Y}";
        }
        return "";
    }

    /// <summary>The room, the player and the wind of the player's seat; empty until a round has begun.</summary>
    static string Seat() =>
        App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game) is { homeInfo: { } room } table
        && table.GetPartnerInfo(GameContext.Uid) is { } own
            ? $"{room.HomeId} {own.Uid} {own.DoorWind} {table.GetPlayerNums()}"
            : "";
}
