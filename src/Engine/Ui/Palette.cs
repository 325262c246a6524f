namespace Lumora.Engine;

/// <summary>Finds colours by what templates, markup and code write: "gold-400", "shade/60" (60 % opaque), "white" or "#RRGGBB".</summary>
public static class Palette
{
    public static Colour Get(string text) =>
        TryGet(text, out var colour)
            ? colour
            : throw new FormatException($"\"{text}\" is no colour: write #RRGGBB, #RRGGBBAA or a name of tokens.json");

    public static bool TryGet(string? text, out Colour colour)
    {
        if (Colour.TryParse(text, out colour))
            return true;
        if (string.IsNullOrEmpty(text) || !Stage.Exists || !Stage.Current.Single<Ui.FlatWorld>().Art.Tokens.TryColour(text, out var token))
            return false;
        colour = token;
        return true;
    }
}
