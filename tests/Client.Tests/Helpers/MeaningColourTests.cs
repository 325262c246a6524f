/*
 * Measures the contrast of each Meaning's colour against the surfaces it is drawn on, with OnIvory
 * for light grounds and OnDark for dark ones, and checks how the sign of an amount picks a
 * meaning.
 */
using Lumora.Engine.Testing;

namespace Lumora.Client.Tests.Helpers;

public sealed class MeaningColourTests
{
    /// <summary>The ends of the kit's surfaces, and its well and lit row.</summary>
    static readonly string[] ivory = ["ivory-0", "ivory-100", "#EBDDC0", "gold-200"],
        dark = ["jade-900", "shade", "wood-700"];

    [Fact]
    public void Every_meaning_can_be_read_on_each_of_its_grounds()
    {
        using var game = new Game();
        var all = Enum.GetValues<Meaning>();
        // A lazy query: the colours are looked up during the assertion, while the game still
        // exists.
        var measured = all.SelectMany(meaning => ivory.Select(ground => (meaning, ground, colour: meaning.OnIvory())))
            .Concat(all.SelectMany(meaning => dark.Select(ground => (meaning, ground, colour: meaning.OnDark()))));
        Assert.DoesNotContain(measured, m => Contrast.Of(m.colour, Palette.Get(m.ground)) < Contrast.Readable);
    }

    [Fact]
    public void Zero_is_neither_gain_nor_loss()
    {
        using var game = new Game();
        Assert.Equal([Meaning.Gain, Meaning.Neutral, Meaning.Loss], new decimal[] { 1, 0, -1 }.Select(MeaningColours.MeaningOf));
        // Three distinct colours, so zero looks like neither neighbour.
        Assert.Equal(
            3,
            new decimal[] { 1, 0, -1 }
                .Select(MeaningColours.OfAmount)
                .Distinct()
                .Count()
        );
    }
}
