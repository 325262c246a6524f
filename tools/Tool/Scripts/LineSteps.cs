/*
 * Hands the script's words on to the game's simulated line and its list of networks. The steps
 * keep no state themselves; delays, stalls and cuts all act on the one line object that the game
 * holds.
 */
namespace Lumora.Tool.Scripts;

/// <summary>Steps that disturb the line between this client and the server.</summary>
sealed class LineSteps(ScriptClient client)
{
    SlowLine Line => client.Game.Line;

    /// <summary>
    /// The space becomes a comma, so "80 20" is parsed as "80,20", the form that the command-line
    /// option takes.
    /// </summary>
    [Step(
        "line DELAY JITTER",
        "from now on everything takes DELAY milliseconds in each direction, and by chance up to JITTER more;\n"
            + "also for clients that start later. --line DELAY,JITTER does so from the beginning"
    )]
    void Slow(string speed) => Line.Speed = Options.LineOf(speed.Replace(' ', ','));

    [Step("networks ADDRESS…", "the owner's computer is in these networks now, or in none")]
    void Move(string addresses)
    {
        // Clearing first makes the step replace the list, and an empty argument leaves it empty.
        client.Game.Networks.Clear();
        client.Game.Networks.AddRange(addresses.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(BoxedGame.NetworkAt));
    }

    [Step("stall MS", "nothing passes for MS milliseconds, then all at once")]
    void Stall(string milliseconds) => Line.Stall(int.Parse(milliseconds));

    [Step("cut MS", "breaks the connection and loses what is under way; the server notices it MS milliseconds later")]
    void Cut(string milliseconds) => Line.Cut(int.Parse(milliseconds));
}
