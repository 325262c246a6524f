namespace Lumora.Client.Tests;

/// <summary>A test whose set-up throws must not fail the tests that follow it on the same thread.</summary>
public sealed class FailedSetUpTests
{
    [Fact]
    public void A_game_starts_after_one_whose_constructor_threw()
    {
        var data = Directory.CreateTempSubdirectory("failed-set-up");
        Assert.Throws<FormatException>(() => new Game(data.FullName, begin: () => throw new FormatException()));

        using (var game = new Game())
            Assert.Same(game.Stage, Stage.Current);

        Assert.False(Stage.Exists);
        data.Delete(recursive: true);
    }
}
