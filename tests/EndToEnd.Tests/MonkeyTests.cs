namespace Lumora.EndToEnd.Tests;

/// <summary>Plays the game at random. A seed takes the same steps on every machine; a failure names the script that leads to its fault.</summary>
public sealed class MonkeyTests
{
    [Theory]
    [InlineData(3000)] // two players
    [InlineData(3001)]
    [InlineData(3002)]
    public async Task An_impatient_player_never_gets_stuck(int seed)
    {
        var (exitCode, output, faults) = await ToolProgram.Run("monkey", $"{seed}", "--cycles", "8");

        Assert.True(exitCode == 0, $"{faults}{output}");
    }
}
