namespace Lumora.Client.Helpers;

/// <summary>The one place that gives each meaning its colour, readable (contrast 4.5 or more) on the ground below it.</summary>
public static class MeaningColours
{
    public static Meaning MeaningOf(decimal amount) =>
        amount > 0 ? Meaning.Gain
        : amount < 0 ? Meaning.Loss
        : Meaning.Neutral;

    /// <summary>The colour on ivory paper, and on pale gold.</summary>
    public static Colour OnIvory(this Meaning meaning) => Palette.Get(Names(meaning).OnIvory);

    /// <summary>The colour on dark jade, wood or the shaded table.</summary>
    public static Colour OnDark(this Meaning meaning) => Palette.Get(Names(meaning).OnDark);

    /// <summary>The colour of a gain, of a loss, or of an amount of zero, on ivory paper.</summary>
    public static Colour OfAmount(decimal amount) => MeaningOf(amount).OnIvory();

    /// <summary>The colour of a tab's name: the selected tab is ivory, the others lie on a jade strip.</summary>
    public static Colour OfTab(bool selected) => Palette.Get(selected ? "jade-700" : "jade-100");

    /// <summary>The label of one of several options on ivory paper.</summary>
    public static Colour OfOption(bool chosen) => chosen ? Meaning.Chosen.OnIvory() : Palette.Get("ink-900");

    /// <summary>The colour of a price, which warns when the player cannot pay it.</summary>
    public static Colour OfPrice(bool affordable) => affordable ? Palette.Get("ink-900") : Meaning.Warning.OnIvory();

    /// <summary>Markup for the words that matter in a sentence on ivory paper.</summary>
    public static string Highlighted(object? words) => $"<color={Meaning.Highlight.OnIvory()}><b>{words}</b></color>";

    /// <summary>The same on dark jade.</summary>
    public static string HighlightedOnDark(object? words) => $"<color={Meaning.Highlight.OnDark()}>{words}</color>";

    static (string OnIvory, string OnDark) Names(Meaning meaning) =>
        meaning switch
        {
            Meaning.Gain => ("cinnabar-700", "gold-200"),
            Meaning.Loss => ("jade-700", "jade-100"),
            Meaning.Done => ("jade-700", "jade-100"),
            Meaning.Warning => ("cinnabar-700", "cinnabar-200"),
            Meaning.Highlight => ("gold-800", "gold-200"),
            Meaning.Chosen => ("jade-700", "gold-200"),
            _ => ("ink-600", "ivory-300"),
        };
}
