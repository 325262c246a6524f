using System.Runtime.CompilerServices;

namespace Lumora.Client.Tests.Framework;

/// <summary>What the game keeps in memory and what it allocates.</summary>
public sealed class MemoryTests
{
    [Fact]
    public void A_game_that_has_ended_can_be_collected()
    {
        var stage = PlayAndEnd();
        // A worker may still be finishing a picture.
        Assert.True(SpinWait.SpinUntil(() => IsCollected(stage), TimeSpan.FromSeconds(60)), "something still holds the stage");
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference PlayAndEnd()
    {
        using var game = new OnlineGame();
        game.EnterLobby();
        return new(game.Stage);
    }

    static bool IsCollected(WeakReference reference)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return !reference.IsAlive;
    }
}
