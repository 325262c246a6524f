/*
 * Plays a table through its user interface, driven by script steps. Play advances the game frame
 * by frame and lets the guest of each client look; Look calls Answer at intervals, and Answer
 * reads the current prompt from Asked as a short text such as "discard 12". That text is the link
 * between the parts: Stands matches it, Answer splits it into a kind and an argument, and Tap or
 * Click carries it out. Time is counted in frame times of the game, not by a clock. If a turns
 * file is set, the table is also written out at each own discard.
 */
using System.Globalization;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Net;
using Lumora.Client.Table;
using Lumora.Client.TableUi;
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.Tool.Scripts;
using Protocol;

namespace Lumora.Tool;

/// <summary>
/// The automatic player of scripts: it waits a moment at each prompt, then clicks tiles and buttons. Plays well enough to win now and
/// then.
/// </summary>
sealed class TableGuest(ScriptClient client)
{
    /// <summary>The best first.</summary>
    static readonly string[] choices = ["自己来", "ZiMoBtn", "HuBtn", "GangBtn", "Grp1", "PengBtn", "PassBtn", "CancelBtn"];

    const float Thinks = 0.9f,
        Looks = 0.15f;

    readonly BoxedGame game = client.Game;
    string lastAsked = "";
    /// <summary>
    /// Seconds since the question changed, and since the last look. The first is set to -1 after an
    /// answer, to delay the next attempt.
    /// </summary>
    float since,
        sinceLook;
    /// <summary>
    /// While turnsFile is null nothing is recorded. lastSeen holds the table during an open discard
    /// question and is null once written or dropped.
    /// </summary>
    string? turnsFile,
        lastSeen;
    bool drags;

    Driver Driver => client.Driver;

    /// <summary>
    /// Looked up at each use and not kept, as the view comes and goes with the table; it is null
    /// when there is none.
    /// </summary>
    static GameView? View => App.ViewManager.GetView<GameView>(ViewConst.Game);
    static GameModel? Model => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);
    static IFrontHandView? Hand => View?.GetIFrontHandView();

    // ---- play ----

    [Step(
        "play NAME [SECONDS]",
        "every client plays at the table by hand, until this one shows an object of that name;\n"
            + "A|B is either; ?discard, ?exchange, ?suit and ?choose stand for what the player is asked"
    )]
    void Play(string rest)
    {
        // Only a last word that reads as a number is the patience: "HuBtn|?discard 90" waits 90 s
        // for either, while in "?choose HuBtn" the last word stays part of the name.
        var cut = rest.LastIndexOf(' ');
        var patience = 600f;
        if (cut > 0 && float.TryParse(rest.AsSpan(cut + 1), CultureInfo.InvariantCulture, out var seconds))
            (rest, patience) = (rest[..cut], seconds);
        var names = rest.Split('|');
        // The names are checked before each frame, so nothing is played if one of them already
        // stands.
        for (var passed = 0f; !names.Any(Stands); passed += game.FrameTime)
        {
            if (passed > patience)
                throw new ArgumentException($"it did not come within {patience} s; asked: {lastAsked}");
            game.Frame(game.FrameTime);
            foreach (var player in client.Run.Clients)
                player.Game.AsCurrent(player.Steps<TableGuest>().Look);
        }
    }

    void Look()
    {
        // Both clocks run in each frame, even when the look is skipped, so the thinking time does
        // not depend on how often it looks.
        since += game.FrameTime;
        sinceLook += game.FrameTime;
        if (sinceLook < Looks)
            return;
        sinceLook = 0;
        Answer();
    }

    /// <summary>
    /// A question is matched by its beginning, so "?discard" fits "discard 12" whatever the tile.
    /// The name must not be empty, as its first character is read.
    /// </summary>
    bool Stands(string name) => name[0] == '?' ? Asked().StartsWith(name[1..], StringComparison.Ordinal) : Driver.Find(name) != null;

    [Step("if NAME STEP", "runs the step only if an object of that name is shown")]
    void Maybe(string rest)
    {
        // Cuts at the first space, so the step may contain spaces but the name may not.
        var space = rest.IndexOf(' ');
        if (space < 0)
            throw new ArgumentException("write a name and a step");
        if (Stands(rest[..space]))
            Driver.Do(rest[(space + 1)..]);
    }

    [Step("until NAME STEP", "runs the step again and again, until an object of that name is shown; 50 times at most")]
    void Repeat(string rest)
    {
        var space = rest.IndexOf(' ');
        if (space < 0)
            throw new ArgumentException("write a name and a step");
        // Looks before each run and once more after the fiftieth, so a step that succeeds on its
        // last run still counts.
        for (var times = 0; !Stands(rest[..space]); times++)
            if (times == 50)
                throw new ArgumentException("it did not come");
            else
                Driver.Do(rest[(space + 1)..]);
    }

    /// <summary>Answers the prompts one at a time, each after a short delay.</summary>
    void Answer()
    {
        var asked = Asked();
        if (asked != lastAsked)
        {
            if (asked != "")
                Console.WriteLine(FormattableString.Invariant($"  {game.Played:0.0} {asked}"));
            (lastAsked, since) = (asked, 0);
            // After a win the server discards for the player, which ends the turn unanswered. A new question is still the same turn.
            if (asked == "")
                RecordTurn();
            // Drops the table seen under the previous question, so that one turn is not written
            // twice when the question changes within it.
            lastSeen = null;
        }
        // Not refreshed in the second after an answer, when since is negative: the tile may
        // already be on its way, and the text should show the table before the discard.
        if (turnsFile != null && since >= 0 && asked.StartsWith("discard", StringComparison.Ordinal))
            lastSeen = TableText.Describe();
        if (asked == "" || since < Thinks)
            return;
        // From -1 it takes 1.9 s to reach Thinks again, which leaves time for the answer to take
        // effect.
        since = -1; // who is not answered asks again a little later
        var (what, with) = asked.IndexOf(' ') is > 0 and var space ? (asked[..space], asked[(space + 1)..]) : (asked, "");
        RecordTurn();
        if (what == "discard")
            Tap(int.Parse(with, CultureInfo.InvariantCulture));
        else
            Click(what == "suit" ? PlaceOfSuit(int.Parse(with, CultureInfo.InvariantCulture)) : with);
    }

    /// <summary>Records the table as last seen before the player's discard.</summary>
    void RecordTurn()
    {
        // The text already ends its last line, so the added line break leaves an empty line
        // between turns.
        if (turnsFile != null && lastSeen != null)
            File.AppendAllText(turnsFile, lastSeen + "\n");
        lastSeen = null;
    }

    /// <summary>
    /// Returns the most urgent question, or an empty text if there is none. The two windows come
    /// first, then the buttons in the order of choices, and a discard only when nothing else is
    /// open. It needs the player's own turn and a count that leaves 2 when divided by 3, such as
    /// 14, 11 or 8; with 13 there is nothing to discard.
    /// </summary>
    string Asked()
    {
        if (App.WindowManager.IsShow(WindowConst.ScmjChangeCard))
            return "exchange ScmjChangeCardWindow/btn";
        if (App.WindowManager.IsShow(WindowConst.ScmjMissCardType))
            return $"suit {TileChoice.FewestSuit(Hand)}";
        foreach (var button in choices)
            if (Driver.Find(button) != null)
                return $"choose {button}";
        if (
            Model is not { roundStatus: ERoundStatus.ReadyPutdown }
            || View?.dashBoard?.curLicense != Direction.Front
            || Hand is not { } hand
            || hand.GetCardCount() % 3 != 2
        )
            return "";
        return $"discard {TileChoice.Worst(hand, Model)}";
    }

    static string PlaceOfSuit(int suit)
    {
        // Suits count from 1 and the array from 0. The window must be open, which Asked has
        // checked before it names a suit.
        var at = App.WindowManager.GetWindow<ScmjMissCardTypeWindow>(WindowConst.ScmjMissCardType)!.suits[suit - 1].Transform.Position;
        var size = Stage.Current.Single<Engine.Ui.FlatWorld>().Size;
        // Moves the origin from the centre to the upper left corner and turns y downwards: on 1280
        // by 720, (100, 50) becomes "740,310".
        return FormattableString.Invariant($"{size.X / 2 + at.X},{size.Y / 2 - at.Y}");
    }

    [Step("discard-by tap|drag", "how \"play\" discards from here on")]
    void DiscardBy(string way) => drags = way is "tap" or "drag" ? way == "drag" : throw new ArgumentException("write tap or drag");

    /// <summary>The first tap raises the tile and the second discards it; a drag pulls it out of the row.</summary>
    void Tap(int sid)
    {
        // The place is read again before the second tap, because the first has raised the tile. If
        // the tile is gone by then, the loop ends without another press.
        for (var i = 0; i < (drags ? 1 : 2) && Hand?.GetCardObj(sid)?.GetObject()?.Transform.Position is { } place; i++)
        {
            var at = View is GameView3D table
                ? table.cameras.handCamera.WorldToScreen(place)
                : Stage.Current.Single<Engine.Ui.FlatWorld>().ToPixels(new(place.X, place.Y));
            game.Input.MoveTo(at);
            game.Input.Press();
            Rest(0.06f);
            if (drags)
            {
                game.Input.MoveTo(at with { Y = Stage.Current.Host.Screen.Height * 0.4f });
                Rest(0.06f);
            }
            game.Input.Release();
            Rest(0.25f);
        }
    }

    void Rest(float seconds)
    {
        // Runs whole frames until the time is used up, so it rounds up: 0.06 s at 0.04 s a frame
        // takes two.
        for (var left = seconds; left > 0; left -= game.FrameTime)
            game.Frame(game.FrameTime);
    }

    void Click(string name)
    {
        try
        {
            // A failed click is only reported. If the question still stands, Answer tries again
            // later.
            Driver.Run($"click {name}");
        }
        catch (DriveException e)
        {
            Console.WriteLine(FormattableString.Invariant($"  {game.Played:0.0} {e.Message}"));
        }
    }

    /// <summary>
    /// Empties the file at once, so that turns of an earlier run do not remain in it.
    /// </summary>
    [Step("turns FILE", "from here on, adds the text of \"table\" to FILE before each own discard")]
    void WriteTurns(string file) => File.WriteAllText(turnsFile = file, "");
}
