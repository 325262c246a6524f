/*
 * Holds the script steps that steer the run itself rather than press something in the game. Each
 * method gets what follows the step's name as one string and throws ArgumentException when it
 * cannot use it. Expected errors and the log level that fails a script are kept on the run, not on
 * the single client.
 */
namespace Lumora.Tool.Scripts;

/// <summary>Steps about the script itself: other files, other clients, expected errors.</summary>
sealed class BasicSteps(ScriptClient client)
{
    [Step("clipboard TEXT", "as if the player had copied TEXT in another program")]
    void Copy(string text) => client.Game.Stage.Host.System.Clipboard = text;

    [Step("include FILE", "plays another script, from beside this one or from tools/scripts: include login.txt")]
    void Include(string file) => client.Run.Include(client, file);

    [Step(
        "as NAME STEP",
        "runs the step on another client of the same server, started at its first use as a new player:\n"
            + "as ann include login.txt. All clients share one clock; the first is called \"me\""
    )]
    void As(string rest)
    {
        // Splits only at the first space: "ann include login.txt" gives "ann" and "include
        // login.txt", so the step keeps its own arguments.
        if (rest.Split(' ', 2, StringSplitOptions.TrimEntries) is not [var name, var step])
            throw new ArgumentException("write a name and a step");
        client.Run.Client(name).Do(step);
    }

    /// <summary>
    /// An empty text is refused because it is contained in every error and would excuse them all.
    /// </summary>
    [Step("expect-error TEXT", "errors that contain TEXT may be logged during this script, and one must be")]
    void ExpectError(string text) =>
        client.Run.ExpectedErrors.Add(text != "" ? text : throw new ArgumentException("write a part of the error's text"));

    [Step("no-warnings", "a warning in the log fails this script, as an error does")]
    void NoWarnings(string _) => client.Run.FailsFrom = Engine.LogLevel.Warning;
}
