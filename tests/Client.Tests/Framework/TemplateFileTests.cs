namespace Lumora.Client.Tests.Framework;

public sealed class TemplateFileTests
{
    /// <summary>Every file of assets/ui against every class of the game: a name that does not fit stops here, with its line.</summary>
    [Fact]
    public void Every_template_fits_its_classes() => Assert.Empty(TemplateCheck.All(Game.Assets, typeof(App)));

    /// <summary>Whoever learns the format copies this one first.</summary>
    [Fact]
    public void The_example_of_the_readme_builds()
    {
        var page = File.ReadAllText(Path.Combine(Game.Assets, "ui", "README.md"));
        var start = page.IndexOf("```xml", StringComparison.Ordinal) + 6;
        using var game = new Game();
        var window = Templates
            .FromText("example", page[start..page.IndexOf("```", start, StringComparison.Ordinal)], "README.md")!
            .Instantiate<SmallPopWindow>(game.Stage.Find("UICanvas")!.Transform);
        Assert.Equal("确定", window.sureText.Value);
    }
}
