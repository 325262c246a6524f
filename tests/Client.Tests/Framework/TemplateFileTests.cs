namespace Lumora.Client.Tests.Framework;

public sealed class TemplateFileTests
{
    /// <summary>Every file of assets/ui against every class of the game: a name that does not fit stops here, with its line.</summary>
    [Fact]
    public void Every_template_fits_its_classes() => Assert.Empty(TemplateCheck.All(Game.Assets, typeof(App)));
}
