/*
 * Presses buttons at a point where a click really arrives, and checks what the press leads to. Tap
 * is the core: Reach waits until the button is free and still, Press records and clicks it, and
 * Until polls for the effect. Visit and Close are built on Tap, while TapSilent and CloseAll use
 * Reach and Press without checking an effect. After watch-buttons, presses made through Press also
 * enter the ButtonWatch, and all-buttons-pressed compares that record with the buttons seen and
 * the patterns collected by never-shown and one-of.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Scripts;

/// <summary>Steps that press a button and check what it leads to, and that prove that no button was left out.</summary>
sealed class ButtonSteps(ScriptClient client)
{
    /// <summary>
    /// In seconds, the longest that Until waits before it fails.
    /// </summary>
    const float Patience = 20;
    const float StillFor = .2f;
    const float LookEvery = .5f;
    const int MostWindows = 20;

    /// <summary>
    /// In order of preference: where several can be clicked, the earliest name here is taken.
    /// </summary>
    static readonly string[] waysOut = ["closeBtn", "backBtn", "cancelBtn"];

    /// <summary>
    /// Regular expressions from never-shown and one-of. They match anywhere in a path unless they
    /// carry their own anchors.
    /// </summary>
    readonly List<string> hidden = [],
        alike = [];
    /// <summary>
    /// Null until watch-buttons runs; before that, presses are not recorded.
    /// </summary>
    ButtonWatch? watch;

    [Step(
        "tap BUTTON >|<|~|+ NAME",
        "clicks the button once it is still and uncovered. NAME must then appear (>), go (<), change (~) or become\n"
            + "a button that can be clicked (+). BUTTON is a name, or the end of a path that \"buttons\" prints"
    )]
    void Tap(string rest)
    {
        // "Row#2/buyBtn > ShopWindow" splits into the button, the sign and the name. The first
        // group is greedy, so the last sign that fits is the one that divides.
        if (Regex.Match(rest, "^(.+) ([<>~+]) (.+)$") is not { Success: true, Groups: var parts })
            throw new ArgumentException("write a button, one of > < ~ +, and a name");
        var name = parts[3].Value;
        var (button, point) = Reach(parts[1].Value);
        // Taken after Reach, so that a change during the wait for the button is not credited to
        // the click.
        var before = parts[2].Value == "~" ? Dump(name) : "";
        Func<bool> happened = parts[2].Value switch
        {
            ">" => () => client.Driver.Find(name) != null,
            "<" => () => client.Driver.Find(name) == null,
            "+" => () => IsClickable(name),
            _ => () => Dump(name) != before,
        };
        // A condition that holds already would pass whatever the click did, so the script must be
        // corrected.
        if (happened())
            throw new ArgumentException("that is so before the click");
        Press(button, point);
        Until(happened, $"the click did nothing to {name}");
    }

    [Step("again", "presses once more where the pointer is, as the second half of a double click")]
    void PressAgain(string _)
    {
        // Goes straight to the input at the pointer's present place, without looking for a button
        // or recording one.
        client.Do("advance 0.1");
        client.Game.Input.Press();
        client.Game.Input.Release();
        client.Do("advance 0.1");
    }

    [Step("escape", "closes what Escape closes; \"key Escape\" is the phone's back key")]
    void CloseTop(string _)
    {
        App.WindowManager.CloseTop();
        client.Do("advance 0.5");
    }

    [Step("tap-silent BUTTON", "taps a button that should have no visible effect")]
    void TapSilent(string name)
    {
        var (button, point) = Reach(name);
        Press(button, point);
    }

    [Step("visit BUTTON WINDOW", "taps the button, which must open the window, looks at it for a moment and closes it")]
    void Visit(string rest)
    {
        // Cuts at the last space, so the button's name may contain spaces but the window's may
        // not.
        var cut = rest.LastIndexOf(' ');
        if (cut < 0)
            throw new ArgumentException("write a button and a window");
        Tap($"{rest[..cut]} > {rest[(cut + 1)..]}");
        Close(rest[(cut + 1)..]);
    }

    [Step("close WINDOW", "waits until the window is at rest, and taps its close, back or cancel button")]
    void Close(string window)
    {
        client.Do($"wait {window}");
        client.Do("advance 0.6");
        // Putting the window in front of the name keeps the close button of another open window
        // from matching.
        var way =
            waysOut.Select(name => $"{window}/{name}").FirstOrDefault(IsClickable)
            ?? throw new ArgumentException($"it has no such button. These can be clicked:{Offered()}");
        Tap($"{way} < {window}");
    }

    [Step("close-all", "closes what is open, one window after another, until none has come up for a second")]
    void CloseAll(string _)
    {
        string? way = null;
        // The polled condition also sets way. Each round waits up to a second for a way out, and
        // the loop ends when none appears.
        for (var closed = 0; client.Driver.Until(() => (way = waysOut.FirstOrDefault(IsClickable)) != null, 1); closed++)
        {
            // Twenty windows may be closed; the twenty-first ends the step, which would otherwise
            // run forever when windows keep reopening.
            if (closed == MostWindows)
                throw new ArgumentException($"there is always another. These can be clicked:{Offered()}");
            var (button, point) = Reach(way!);
            Press(button, point);
            client.Do("advance 0.5");
        }
    }

    [Step("dismiss BUTTON", "clicks the button if it can be clicked within a second; for what shows only the first time")]
    void Dismiss(string name)
    {
        client.Do("advance 1");
        // This click does not pass through Press, so it does not count as pressed for
        // all-buttons-pressed.
        if (IsClickable(name))
            client.Do($"click {name}");
    }

    [Step("buttons", "prints the buttons that can be clicked now")]
    void Print(string _) => Console.WriteLine(Offered());

    [Step(
        "watch-buttons WINDOW…",
        "from here on, notes every button of the lobby, the table and of these windows for \"all-buttons-pressed\""
    )]
    void Watch(string windows)
    {
        var (started, waited) = (watch = new(windows.Split(' ')), 0f);
        client.Game.Passed += seconds =>
        {
            if ((waited += seconds) < LookEvery)
                return;
            waited = 0;
            started.Look();
        };
    }

    [Step("never-shown PATTERN", "excuses the buttons whose path matches, provided they never become clickable")]
    void NeverShown(string pattern) => hidden.Add(pattern);

    [Step("one-of PATTERN", "the buttons whose path matches are rows of one list; pressing one stands for all")]
    void OneOf(string pattern) => alike.Add(pattern);

    [Step("all-buttons-pressed", "every watched button, shown or hidden, was pressed by \"tap\" or is excused")]
    void AllPressed(string _)
    {
        var (existing, clickable, pressed) =
            watch != null ? (watch.Existing, watch.Clickable, watch.Pressed) : throw new ArgumentException("watch-buttons comes first");
        // A list is covered only once one of its rows was pressed; until then its rows are
        // reported like other buttons.
        var lists = alike.Where(pattern => pressed.Any(name => Regex.IsMatch(name, pattern))).ToList();
        // With one-of "Row" and Row#2 pressed, Row is excused. A never-shown pattern stops
        // excusing a button that was clickable at any look. A pattern that matches no button is
        // itself a fault, so outdated excuses come to light.
        var faults = existing
            .Where(name => !pressed.Contains(name) && !lists.Exists(pattern => Regex.IsMatch(name, pattern)))
            .Where(name => clickable.Contains(name) || !hidden.Exists(pattern => Regex.IsMatch(name, pattern)))
            .Select(name => $"{(clickable.Contains(name) ? "not pressed" : "never shown")}: {name}")
            .Concat(hidden.Concat(alike).Where(p => !existing.Any(name => Regex.IsMatch(name, p))).Select(p => $"no button matches {p}"))
            .ToList();
        if (faults.Count > 0)
            throw new ArgumentException(string.Concat(faults.Select(fault => "\n  " + fault)));
        Console.WriteLine($"{pressed.Count} different buttons were pressed.");
    }

    /// <summary>Waits until the button is free and has stayed in one place for a moment.</summary>
    (Button, Vector2) Reach(string name)
    {
        Button? button = null;
        Vector2? point = null;
        var movedAt = client.Game.Played;
        Until(
            () =>
            {
                // Each look compares the free point with that of the look before; a missing point
                // or a move of 1 or more restarts the wait. While there is no point the elapsed
                // time is 0, so the test for ignored presses is not reached with a null.
                var last = point;
                point = (button = Find(name)) == null ? null : ButtonWatch.FreePoint(button);
                if (point is not { } now || last is not { } earlier || Vector2.Distance(now, earlier) >= 1)
                    movedAt = client.Game.Played;
                return client.Game.Played - movedAt >= StillFor && !Stage.Current.Single<FlatWorld>().IgnoresPress(point!.Value);
            },
            "the button cannot be clicked"
        );
        return (button!, point!.Value);
    }

    void Press(Button button, Vector2 point)
    {
        // Look and NameOf come before the click, which may remove the button or change its path.
        // Clicking coordinates hits the very point that Reach tested.
        watch?.Look();
        watch?.Pressed.Add(ButtonWatch.NameOf(button));
        client.Do($"click {ButtonWatch.Coordinates(point)}");
    }

    bool IsClickable(string name) => Find(name) is { } button && ButtonWatch.FreePoint(button) != null;

    /// <summary>
    /// The added slashes make only whole path parts match: "closeBtn" does not find "bigcloseBtn".
    /// Of several active matches the last on the stage wins. Otherwise the name may belong to a
    /// part of a button, such as its label, and leads up to that button.
    /// </summary>
    Button? Find(string name) =>
        ButtonWatch.All.LastOrDefault(button =>
            button.Object.Active && ("/" + ButtonWatch.NameOf(button)).EndsWith("/" + name, StringComparison.Ordinal)
        ) ?? ButtonWatch.Above(client.Driver.Find(name));

    void Until(Func<bool> reached, string fault)
    {
        if (!client.Driver.Until(reached, Patience))
            throw new ArgumentException(
                $"{fault} within {Patience.ToString(CultureInfo.InvariantCulture)} s. These can be clicked:{Offered()}"
            );
    }

    /// <summary>What is shown below the object, without places and colours: those also change when a button is merely pressed.</summary>
    string Dump(string name) =>
        client.Driver.Find(name) is { } found
            ? string.Join(
                ' ',
                found
                    .GetComponentsInChildren<Graphic>()
                    .Select(part => part is Text text ? text.Plain : (part as Image)?.Found?.Name.Replace("-pressed", ""))
            )
            : "";

    static string Offered() =>
        string.Concat(
            ButtonWatch
                .All.Where(button => ButtonWatch.FreePoint(button) != null)
                .Select(button => $"\n  {ButtonWatch.NameOf(button)} {button.Caption}")
        );
}
