using System.Collections.Concurrent;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.Desktop;
using Lumora.EndToEnd.Tests;
using Lumora.Engine;
using Lumora.Engine.Ui;

/// <summary>
/// The probe of <see cref="RunningProgram"/>, loaded into the real program by DOTNET_STARTUP_HOOKS, which requires this name and no
/// namespace. It answers queries from standard input, and tells the display's pointer when to click; it changes nothing by itself.
/// </summary>
static class StartupHook
{
    public const string AnswerMark = "answer:";

    public static void Initialize()
    {
        // Windows would use an encoding without most Chinese characters.
        Console.SetIn(new StreamReader(Console.OpenStandardInput()));
        Console.SetOut(new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true });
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
        PointerClick? click = null;
        GameWindow.Running += stage =>
        {
            if (click != null)
                Tell(click.StageEnded());
            click = null;
            stage.InputStep += () =>
            {
                if (click?.Step() is { } outcome)
                {
                    click = null;
                    Tell(outcome);
                }
                while (click == null && questions.TryDequeue(out var question))
                    if (question.Split(' ', 3) is [PointerClick.Alone or PointerClick.UnderPopUps, var window, var name])
                        click = new(stage, window, name, question.StartsWith(PointerClick.UnderPopUps, StringComparison.Ordinal));
                    else
                        Tell(Answer(stage, question));
            };
        };
    }

    static void Tell(string answer) => Console.WriteLine(AnswerMark + answer);

    static string Answer(Stage stage, string question) =>
        question.Split(' ', 2) switch
        {
            ["has", var name] => Find(stage, name).Any() ? "yes" : "",
            ["texts"] => string.Join(' ', stage.Roots.SelectMany(Tree).Select(found => found.GetComponent<Text>()?.Plain).OfType<string>())
                .ReplaceLineEndings(" "),
            _ => Seat(),
        };

    public static IEnumerable<SceneObject> Find(Stage stage, string name) =>
        stage.Roots.SelectMany(Tree).Where(found => found.Name == name || found.GetComponent<Text>()?.Plain == name);

    static IEnumerable<SceneObject> Tree(SceneObject root) =>
        root.Active
            ? Enumerable.Range(0, root.Transform.ChildCount).SelectMany(i => Tree(root.Transform.Child(i).Object)).Prepend(root)
            : [];

    /// <summary>The room, the player and the wind of the player's seat; empty until a round has begun.</summary>
    static string Seat() =>
        App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game) is { homeInfo: { } room } table
        && table.GetPartnerInfo(GameContext.Uid) is { } own
            ? $"{room.HomeId} {own.Uid} {own.DoorWind} {table.GetPlayerNums()}"
            : "";
}
