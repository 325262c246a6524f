/*
 * Makes the window stand still by raising the game's ShortestFrame, either once for a given time
 * or again and again at random. The repeated form hooks a handler to the Passed event, which
 * switches between standing and running.
 */
using System.Globalization;

namespace Lumora.Tool.Scripts;

/// <summary>Lets the client's window stand still, as on a busy machine, while the server and the other clients go on.</summary>
sealed class FreezeSteps(ScriptClient client)
{
    readonly BoxedGame game = client.Game;
    Random? random;
    float untilChange;

    [Step("freeze SECONDS", "the window stands still, while the server and the others go on")]
    void Freeze(string seconds)
    {
        game.ShortestFrame = float.Parse(seconds, CultureInfo.InvariantCulture);
        client.Driver.Do($"advance {seconds}");
        game.ShortestFrame = 0;
    }

    [Step("freezes SEED", "from here on the window stands still for a moment again and again")]
    void FreezeOften(string seed)
    {
        // A second call only replaces the generator, so the handler stays hooked once and time is
        // not subtracted twice.
        if (random == null)
            game.Passed += Change;
        random = new(int.Parse(seed, CultureInfo.InvariantCulture));
    }

    void Change(float seconds)
    {
        if ((untilChange -= seconds) > 0)
            return;
        var isFrozen = game.ShortestFrame > 0;
        // A running spell lasts 1 to 6 seconds, a freeze 0.6 to 3.1. With a draw of 0.5 that is
        // 3.5 and 1.85. As untilChange starts at zero, the first event already freezes.
        untilChange = isFrozen ? 1 + random!.NextSingle() * 5 : 0.6f + random!.NextSingle() * 2.5f;
        game.ShortestFrame = isFrozen ? 0 : untilChange;
    }
}
