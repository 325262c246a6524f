using Lumora.Engine.Art;
using Lumora.Engine.Testing;

namespace Lumora.Client.Tests.Framework;

public sealed class SampleTests
{
    /// <summary>Every window opens with what a player would see in it, comes to rest, and says no error.</summary>
    [Fact]
    public void Every_sample_opens()
    {
        var faults = new List<string>();
        using var art = new ArtLibrary(Game.Assets, faults.Add);
        foreach (var sample in Sample.All(Game.Assets, typeof(App).Assembly))
        {
            try
            {
                using var shown = new Showcase(sample, Game.Assets, art: art);
                shown.Wait(0.5f);
                faults.AddRange(shown.Errors.Select(error => $"{sample.Title}: {error}"));
            }
            catch (Exception e)
            {
                faults.Add($"{sample.Title}: {e}");
            }
        }
        Assert.Empty(faults);
    }
}
