/*
 * Compares tweens, timers and heap before and after an hour of one-second frames in the lobby. Ten
 * minutes pass first, so that first-time loading does not count, and the test's own records are
 * emptied before each weighing.
 */
namespace Lumora.Client.Tests.Lobby;

/// <summary>Runs alone, because it measures the whole process's memory.</summary>
[Collection("alone")]
public sealed class LobbyMemoryTests
{
    [Fact]
    public void An_hour_in_the_lobby_grows_nothing()
    {
        using var game = new OnlineGame();
        game.EnterLobby();
        Pass(600);
        var before = Weigh();
        Pass(3600);
        var after = Weigh();
        Assert.Equal(before.Motions, after.Motions);
        // Shrinking is fine; growth may come to about 69 bytes a second.
        Assert.InRange(after.Bytes - before.Bytes, long.MinValue, 250_000);

        void Pass(int seconds)
        {
            for (var i = 0; i < seconds; i++)
                game.Frame(1);
        }

        (int Motions, long Bytes) Weigh()
        {
            game.Road.Asked.Clear();
            game.Road.Sent.Clear();
            game.Road.Received.Clear();
            game.ServerNotes.Clear();
            Assert.Empty(game.Log.Errors);
            game.Log.Lines.Clear();
            return (game.Stage.Tweens.Count + TimerManager.Instance.Count, GC.GetTotalMemory(forceFullCollection: true));
        }
    }
}
