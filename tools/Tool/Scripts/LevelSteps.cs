/*
 * Moves the device's clock on by whole minutes and sets the server to the same instant, so that
 * the two agree afterwards.
 */
using Lumora.Engine;
using Lumora.Engine.Platform;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for the level mode.</summary>
sealed class LevelSteps(ScriptClient client)
{
    [Step("minutes-pass MINUTES", "advances the device's and the server's clocks by MINUTES; only without a window")]
    void MinutesPass(string minutes)
    {
        // The cast fails unless the stage runs on the headless host, whose clock can be set.
        var device = (HeadlessSystem)Stage.Current.Host.System;
        device.Now += TimeSpan.FromMinutes(int.Parse(minutes));
        client.Do($$"""server {"lever":"clock","time":{{device.Now.ToUnixTimeMilliseconds()}}}""");
    }
}
