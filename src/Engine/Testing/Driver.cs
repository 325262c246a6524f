using System.Globalization;
using System.Numerics;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Testing;

/// <summary>
/// Plays a script, one step per line. Clicks are real pointer events, so anything on top of the target intercepts them. A name matches an
/// active object's name or displayed text; "A/B" is a B anywhere below an A. Coordinates are design units from the upper left corner.
/// </summary>
public sealed partial class Driver(DrivenGame game)
{
    /// <summary>Seconds of the game for which a step waits by default.</summary>
    const float Patience = 5;

    /// <summary>Seconds of the game for what is still on its way: a text that counts up, an object that slides in.</summary>
    const float SettlingTime = 1;

    /// <summary>Seconds of the game after which a player has read whatever he may press.</summary>
    const float ReadingTime = 2;

    /// <summary>Sleeps of one millisecond while a step waits.</summary>
    const int MostRests = 5000;

    /// <summary>How many texts a hint quotes from the screen.</summary>
    const int MostWords = 30;

    /// <summary>Additional steps, by their first word.</summary>
    public Dictionary<string, Action<string>> More { get; } = [];

    /// <summary>The list of steps, for the help page.</summary>
    public const string Steps = """
        wait NAME [SECONDS]      until an active object of that name, or a text with these words, stands there;
                                 A/B is a B below an A, A#2 the second A beside each other
        gone NAME [SECONDS]      until there is none
        click NAME | click X,Y   through whatever lies on top
        type NAME TEXT           writes TEXT into a field, in place of what stands there
        drag NAME DX,DY          right and down
        press NAME | press X,Y   and holds on, until "release"
        move DX,DY               what is pressed: right and down
        release
        key NAME                 Escape, Enter, …
        advance SECONDS          lets time pass
        expect NAME TEXT         the shown text contains TEXT
        picture FILE             of the screen
        size WIDTHxHEIGHT        of the screen, in pixels
        tree FILE                all objects as JSON
        server JSON              pulls a lever of the local server, see below: {"lever": "delay", "path": "login/game-login", "ms": 500}
        focus lost | gained      of the window
        window minimised | restored
        restart                  ends the game and starts it again
        """;

    float FrameTime => game.FrameTime;
    Stage Stage => game.Stage;
    FlatWorld World => Stage.Single<FlatWorld>();

    /// <summary>Runs all steps; the first that fails throws with its line. Empty lines and those after # are skipped.</summary>
    public void Run(string script, string file = "script", Action<string>? tell = null)
    {
        var number = 0;
        foreach (var line in script.Split('\n'))
        {
            number++;
            var step = line.Trim();
            if (step == "" || step[0] == '#')
                continue;
            tell?.Invoke(step);
            try
            {
                Do(step);
            }
            catch (Exception e)
                when (e is StepException or ArgumentException or NotSupportedException or IOException or System.Text.Json.JsonException)
            {
                throw new DriveException(file, number, step, e.Message);
            }
        }
    }

    /// <summary>Runs one step as a part of another; <see cref="Run"/> reports its failure with the outer line.</summary>
    public void Do(string step)
    {
        var (verb, rest) = Cut(step);
        switch (verb)
        {
            case "wait":
                Wait(rest, there: true);
                break;
            case "gone":
                Wait(rest, there: false);
                break;
            case "click":
                Press(rest);
                Release();
                break;
            case "type":
                Type(rest);
                break;
            case "drag":
                Drag(rest);
                break;
            case "press":
                Press(rest);
                Advance(FrameTime);
                break;
            case "move":
                Move(rest);
                Advance(FrameTime);
                break;
            case "release":
                Release();
                break;
            case "key":
                Key(rest);
                break;
            case "advance":
                Advance(Number(rest));
                break;
            case "expect":
                Expect(rest);
                break;
            case "picture":
                File.WriteAllBytes(Prepared(rest), game.Picture());
                break;
            case "size":
                Size(rest);
                break;
            case "tree":
                File.WriteAllText(
                    Prepared(rest),
                    TreeDump
                        .Of(Stage)
                        .ToJsonString(
                            new() { WriteIndented = true, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }
                        )
                );
                break;
            case "server":
                game.PullLever(rest);
                Advance(FrameTime);
                break;
            case "focus":
                game.Focus(
                    rest switch
                    {
                        "lost" => false,
                        "gained" => true,
                        _ => throw new StepException("write lost or gained"),
                    }
                );
                Advance(FrameTime);
                break;
            case "window":
                game.Minimise(
                    rest switch
                    {
                        "minimised" => true,
                        "restored" => false,
                        _ => throw new StepException("write minimised or restored"),
                    }
                );
                Advance(FrameTime);
                break;
            case "restart":
                game.Restart();
                break;
            default:
                if (!More.TryGetValue(verb, out var more))
                    throw new StepException($"there is no step \"{verb}\"");
                more(rest);
                break;
        }
    }

    void Size(string rest)
    {
        if (rest.Split('x') is not [var wide, var high] || !int.TryParse(wide, out var width) || !int.TryParse(high, out var height))
            throw new StepException("write 1920x1080");
        game.Resize(width, height);
        Advance(FrameTime);
    }

    // ---- time ----

    void Advance(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= FrameTime)
            game.Frame(MathF.Min(left, FrameTime));
    }

    /// <summary>Runs frames until the condition holds; false on timeout.</summary>
    public bool Until(Func<bool> reached, float seconds)
    {
        var rests = MostRests;
        for (var passed = 0f; passed < seconds; passed += FrameTime)
        {
            if (reached())
                return true;
            game.Frame(FrameTime);
            while (Stage.Single<Web>().Pending > 0 && rests-- > 0 && !reached())
            {
                DrivenGame.LetOthersWork();
                game.Frame(0);
            }
        }
        return reached();
    }

    void Wait(string rest, bool there)
    {
        var cut = rest.LastIndexOf(' ');
        var patience = Patience;
        if (cut > 0 && float.TryParse(rest.AsSpan(cut + 1), NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds))
        {
            rest = rest[..cut].TrimEnd();
            patience = seconds;
        }
        if (!Until(there ? () => Find(rest) != null || Says(rest) : () => Find(rest) == null, patience))
            throw new StepException(
                there ? $"it did not come within {patience} s; {Nearby(rest)}" : $"it still stands there after {patience} s"
            );
    }

    // ---- finding objects ----

    void Expect(string rest)
    {
        var (name, text) = Cut(rest);
        if (Until(() => Find(name) is { } found && Shown(found).Contains(text, StringComparison.Ordinal), SettlingTime))
            return;
        throw new StepException(Find(name) is { } other ? $"it shows \"{Shown(other)}\"" : $"nothing active has that name; {Nearby(name)}");
    }

    static string Shown(SceneObject o) =>
        string.Join(
            ' ',
            o.GetComponentsInChildren<ICaptioned>()
                .Select(c =>
                    c is Text text ? text.Plain
                    : c is Button ? "" // its caption is a Text below it, which is in the list too
                    : c.Caption
                )
                .Where(c => c != "")
        );

    SceneObject Get(string path) => Find(path) ?? throw new StepException($"nothing active has that name; {Nearby(path)}");

    /// <summary>Finds an object by name, else by displayed text. Of several matches it takes the topmost, which the player sees.</summary>
    public SceneObject? Find(string path)
    {
        var names = path.Split('/');
        return Last(names, alsoByText: false) ?? Last(names, alsoByText: true);
    }

    SceneObject? Last(string[] names, bool alsoByText)
    {
        SceneObject? found = null;
        foreach (var root in Stage.Roots)
            found = Last(root, names, alsoByText) ?? found;
        return found;
    }

    /// <summary>The last object from here down that the names lead to; each stands anywhere below the one before.</summary>
    static SceneObject? Last(SceneObject o, ReadOnlySpan<string> names, bool alsoByText)
    {
        if (!o.Active)
            return null;
        SceneObject? found = null;
        var isLastName = names.Length == 1;
        if (IsNamed(o, names[0]) || alsoByText && isLastName && o.GetComponent<Text>()?.Plain == names[0])
        {
            if (isLastName)
                found = o;
            else
                names = names[1..];
        }
        for (var i = 0; i < o.Transform.ChildCount; i++)
            found = Last(o.Transform.Child(i).Object, names, alsoByText) ?? found;
        return found;
    }

    /// <summary>"Row#2" is the second of several siblings that are called Row.</summary>
    static bool IsNamed(SceneObject o, string name)
    {
        if (o.Name == name)
            return true;
        var mark = name.LastIndexOf('#');
        if (mark < 1 || o.Name.Length != mark || !name.StartsWith(o.Name, StringComparison.Ordinal) || o.Transform.Parent is not { } parent)
            return false;
        var number = 0;
        for (var i = 0; i <= o.Transform.SiblingIndex; i++)
            if (parent.Child(i).Object.Name == o.Name)
                number++;
        return name[(mark + 1)..] == $"{number}";
    }

    /// <summary>Whether a text on the screen contains these words.</summary>
    bool Says(string words) => AllShown().Exists(o => o.GetComponent<Text>()?.Plain.Contains(words, StringComparison.Ordinal) == true);

    /// <summary>A hint for a name that was not found: a similar one, or what the screen says, the topmost first.</summary>
    string Nearby(string path)
    {
        var shown = AllShown();
        var words = shown
            .Select(o => o.GetComponent<Text>()?.Plain.ReplaceLineEndings(" "))
            .Where(text => !string.IsNullOrWhiteSpace(text));
        return TemplateProblems.Similar(path.Split('/')[^1], shown.Select(o => o.Name))
            ?? $"the screen says: {string.Join(" | ", words.Reverse().Distinct().Take(MostWords))}";
    }

    List<SceneObject> AllShown()
    {
        var shown = new List<SceneObject>();
        foreach (var root in Stage.Roots)
            Collect(root, shown);
        return shown;
    }

    static void Collect(SceneObject o, List<SceneObject> shown)
    {
        if (!o.Active)
            return;
        shown.Add(o);
        for (var i = 0; i < o.Transform.ChildCount; i++)
            Collect(o.Transform.Child(i).Object, shown);
    }

    // ---- parsing ----

    static (string, string) Cut(string text)
    {
        var space = text.IndexOf(' ');
        return space < 0 ? (text, "") : (text[..space], text[(space + 1)..].TrimStart());
    }

    static (string, string) CutLast(string text)
    {
        var space = text.LastIndexOf(' ');
        return space < 0 ? (text, "") : (text[..space].TrimEnd(), text[(space + 1)..]);
    }

    static bool TryPoint(string text, out Vector2 point)
    {
        point = default;
        var comma = text.IndexOf(',');
        if (
            comma < 0
            || !float.TryParse(text.AsSpan(0, comma), CultureInfo.InvariantCulture, out var x)
            || !float.TryParse(text.AsSpan(comma + 1), CultureInfo.InvariantCulture, out var y)
        )
            return false;
        point = new(x, y);
        return true;
    }

    static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new StepException("write a number of seconds");

    static string Prepared(string file)
    {
        if (file == "")
            throw new StepException("name a file");
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder)
            Directory.CreateDirectory(folder);
        return file;
    }

    sealed class StepException(string reason) : Exception(reason);
}
