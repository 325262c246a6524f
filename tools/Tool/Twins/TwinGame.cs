using Lumora.Engine.Testing;
using Lumora.Tool.Monkey;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>One of two games that play the same script by the same chance. Only the second one is disturbed.</summary>
sealed class TwinGame
{
    const float LookEvery = .5f;

    /// <summary>A window that comes so many seconds after a press has most likely been opened by it.</summary>
    const float Answered = 1.5f;

    /// <summary>For so many seconds after a press he waits for what it brings: the game does not open that over something else.</summary>
    const float Waits = .5f;

    readonly Disturbance? disturbance;
    readonly float moment;
    readonly string? pictures;
    double began;

    TwinGame(Disturbance? disturbance, float moment, string? pictures) =>
        (this.disturbance, this.moment, this.pictures) = (disturbance, moment, pictures);

    /// <summary>The ways in which the script lets itself be disturbed, and the moments that it names for each, in seconds after "disturb".</summary>
    public IReadOnlyList<(Disturbance Way, List<float> Moments)> Ways { get; private set; } = [];

    /// <summary>What was seen at each "compare", and when, in seconds after "disturb".</summary>
    public List<(float At, Appearance Seen)> Compared { get; } = [];

    /// <summary>What could be pressed, again and again since "disturb" in a game that nothing disturbs.</summary>
    public List<(float At, HashSet<string> Pressable)> Offers { get; } = [];

    /// <summary>When windows came in that game, and when the press was that opened them; for others it is the same moment.</summary>
    public List<(string Window, float At, float Cause)> Arrivals { get; } = [];

    /// <summary>The step that could not be played, and why.</summary>
    public string? Stopped { get; private set; }

    /// <summary>Errors in the logs.</summary>
    public IReadOnlyList<string> Faults { get; private set; } = [];

    /// <summary>Plays a script to its end.</summary>
    /// <param name="script">The file.</param>
    /// <param name="disturbance">What happens to the game.</param>
    /// <param name="moment">When it happens, in seconds after "disturb".</param>
    /// <param name="pictures">How the names of the pictures begin, of each "compare" and of the end, and that of the log.</param>
    /// <param name="table">The pictures include the 3D world.</param>
    /// <param name="line">The delay and jitter of the line to the server, in milliseconds.</param>
    public static TwinGame Play(
        string script,
        Disturbance? disturbance = null,
        float moment = 0,
        string? pictures = null,
        bool table = false,
        (int, int) line = default
    )
    {
        var twin = new TwinGame(disturbance, moment, pictures);
        var console = Console.Out;
        Console.SetOut(TextWriter.Null); // the server's log
        try
        {
            using var game = BoxedGame.Open(inWindow: false, chance: loop => new SteadyChance(() => loop.Now), line: line);
            game.ShowsTable = table;
            twin.Play(game, script);
        }
        finally
        {
            Console.SetOut(console);
        }
        return twin;
    }

    void Play(BoxedGame game, string script)
    {
        // Also after a restart.
        game.Passed += _ =>
        {
            if (game.Stage.Random is not SteadyChance)
                game.Stage.Random = new SteadyChance(() => game.Stage.Clock.Milliseconds);
        };
        var run = new ScriptRun(game);
        run.Main.Steps<TwinSteps>().Game = this;
        try
        {
            run.Play(run.Main, File.ReadAllText(script), script);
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

    public void Begin(BoxedGame game, IReadOnlyList<(Disturbance, List<float>)> ways)
    {
        (Ways, began) = (ways, game.Played);
        if (disturbance != null)
            disturbance.Strike(game, moment);
        else
            NoteOffers(game);
    }

    void NoteOffers(BoxedGame game)
    {
        var (driver, next, pressed, open) = (new Driver(game), began, double.MinValue, new HashSet<string>());
        game.Passed += _ =>
        {
            if (game.Input.PrimaryHeld)
                pressed = game.Played;
            if (game.Played < next || !Disturbance.MayStrike(game))
                return;
            next = game.Played + LookEvery;
            var now = (float)(game.Played - began);
            game.AsCurrent(() =>
            {
                if (game.Played - pressed > Waits)
                    Offers.Add((now, [.. Pressable.All(driver).Select(each => each.Path)]));
                var windows = Sight.Windows.Select(window => window.Object.Name).ToHashSet();
                var cause = game.Played - pressed < Answered ? (float)(pressed - began) : now;
                Arrivals.AddRange(windows.Except(open).Select(window => (window, now, cause)));
                open = windows;
            });
        };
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

    /// <summary>What shows that the other game was disturbed, by object.</summary>
    public Dictionary<string, string> DifferencesTo(TwinGame disturbed)
    {
        var found = new Dictionary<string, string>();
        // What is compared earlier may still show the disturbance itself.
        var from = disturbed.moment + (disturbed.disturbance?.Rest ?? 0);
        foreach (var (i, (plain, other)) in Compared.Zip(disturbed.Compared).Index())
            if (plain.At >= from)
                foreach (var (name, difference) in plain.Seen.DifferencesTo(other.Seen))
                    found.TryAdd(name, $"{difference} (compare {i + 1})");
        if (disturbed.Stopped is { } reason)
            found[$"The script stops: {reason.Split(';', '\n')[0]}"] = "";
        foreach (var fault in disturbed.Faults.Except(Faults))
            found[fault.Split('\n')[0]] = "";
        return found;
    }
}
