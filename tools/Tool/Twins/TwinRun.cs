using Lumora.Engine.Testing;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>One game from its start to the end of a road, undisturbed or disturbed once.</summary>
sealed class TwinRun
{
    readonly Disturbance? disturbance;
    readonly float seconds;
    readonly string? pictures;
    double began;

    /// <param name="road">A script with the steps "disturb" and "compare".</param>
    /// <param name="seconds">When the disturbance comes, after "disturb".</param>
    /// <param name="pictures">The first part of the names of the pictures, of each "compare" and of the end, and of the log.</param>
    /// <param name="table">The pictures include the 3D world.</param>
    public TwinRun(string road, Disturbance? disturbance = null, float seconds = 0, string? pictures = null, bool table = false)
    {
        (this.disturbance, this.seconds, this.pictures) = (disturbance, seconds, pictures);
        var console = Console.Out;
        Console.SetOut(TextWriter.Null); // the server's log
        try
        {
            using var game = BoxedGame.Open(inWindow: false, chance: loop => new SteadyChance(() => loop.Now));
            (game.Steady, game.ShowsTable) = (true, table);
            game.Passed += _ =>
            {
                if (game.Stage.Random is not SteadyChance)
                    game.Stage.Random = new SteadyChance(() => game.Stage.Clock.Milliseconds);
            };
            var run = new ScriptRun(game);
            run.Main.Steps<TwinSteps>().Twin = this;
            try
            {
                run.Play(run.Main, File.ReadAllText(road), road);
            }
            catch (DriveException e)
            {
                Stopped = e.Message;
            }
            Faults = [.. run.Faults()];
            Photograph(game, "end");
            if (pictures != null)
                File.WriteAllLines($"{pictures}.log", game.Log.Lines.Select(line => line.Text));
        }
        finally
        {
            Console.SetOut(console);
        }
    }

    /// <summary>The kinds of disturbance that the road names.</summary>
    public IReadOnlyList<Disturbance> Kinds { get; private set; } = [];

    /// <summary>The moment that the road itself names, if any.</summary>
    public float? Moment { get; private set; }

    /// <summary>What was seen at each "compare", with its seconds after "disturb".</summary>
    public List<(float At, Appearance Seen)> Compared { get; } = [];

    /// <summary>The step that could not be played, and why.</summary>
    public string? Stopped { get; }

    /// <summary>Errors in the logs.</summary>
    public IReadOnlyList<string> Faults { get; } = [];

    public void Begin(BoxedGame game, IReadOnlyList<Disturbance> kinds, float? moment)
    {
        (Kinds, Moment, began) = (kinds, moment, game.Played);
        disturbance?.Strike(game, seconds);
    }

    public void Compare(BoxedGame game, Appearance seen)
    {
        Compared.Add(((float)(game.Played - began), seen));
        Photograph(game, $"{Compared.Count}");
    }

    void Photograph(BoxedGame game, string name)
    {
        if (pictures != null)
            File.WriteAllBytes($"{pictures}-{name}.png", game.Picture());
    }
}
