/*
 * Holds the templates in the assets against the client's classes and code by means of
 * TemplateCheck, and builds the readme's example for real. The first test expects no problem in
 * the actual sources. The second feeds the checker a made-up source file with right and wrong
 * lookups, to prove that it reports the wrong ones and only those.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class TemplateFileTests
{
    /// <summary>Every file of assets/ui against every class of the game: a name that does not fit stops here, with its line.</summary>
    [Fact]
    public void Every_template_fits_its_classes() =>
        Assert.Empty(TemplateCheck.All(Game.Assets, Path.GetFullPath("../src/Client", Game.Assets), typeof(App)));

    [Fact]
    public void A_path_that_code_looks_up_must_be_in_a_template()
    {
        (string Code, bool Reported)[] cases =
        [
            ("""NoticeBtn.Transform.Find("redPoint");""", false),
            ("""NoticeBtn.Transform.Find("redPiont");""", true),
            ("""NoticeBtn!.Transform.Find("Tips");""", true), // another button has it
            ("""Transform.Find("Down/downBgRectTransform");""", false),
            ("""Transform.Find("downBgRectTransform");""", true), // not a direct child
            ("""local.Find("NewSkinBtn/Tips");""", false),
            ("""Other().Find("NewSkinBtn/Ground");""", true),
            ("""Transform.Parent?.Find("NewHallBg");""", false), // the root of another template
            ("""new SceneObject("Made", Transform); Transform.Find("Made");""", false),
            ("""_ = Transform.Find("Missing") ?? throw new Exception();""", false),
        ];
        var sources = Directory.CreateTempSubdirectory("lumora-lookups");
        try
        {
            File.WriteAllLines(Path.Combine(sources.FullName, "View.cs"), ["partial class NewHallView {", .. cases.Select(c => c.Code)]);
            // The check covers the assets too, so only problems located in the made-up source are
            // kept.
            var reported = TemplateCheck.All(Game.Assets, sources.FullName, typeof(App)).Where(p => p.At.File.EndsWith(".cs"));
            Assert.Equal(cases.Where(c => c.Reported).Select(c => c.Code), reported.Select(p => cases[p.At.Line - 2].Code));
        }
        finally
        {
            sources.Delete(true);
        }
    }

    /// <summary>Newcomers copy this example first, so it must work.</summary>
    [Fact]
    public void The_example_of_the_readme_builds()
    {
        var page = File.ReadAllText(Path.Combine(Game.Assets, "ui", "README.md"));
        // Skips the six characters of the opening fence; the text then runs up to the next fence.
        var start = page.IndexOf("```xml", StringComparison.Ordinal) + 6;
        // The example needs a running game, whose UICanvas becomes the parent of the window.
        using var game = new Game();
        var window = Templates
            .FromText("example", page[start..page.IndexOf("```", start, StringComparison.Ordinal)], "README.md")!
            .Instantiate<SmallPopWindow>(game.Stage.Find("UICanvas")!.Transform);
        // The field must be filled from the template, which shows that the example was bound to
        // its class and not merely parsed.
        Assert.Equal("确定", window.sureText.Value);
    }
}
