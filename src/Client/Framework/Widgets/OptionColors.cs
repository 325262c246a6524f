namespace Lumora.Client.Framework;

/// <summary>Default label colours of radio buttons and list options.</summary>
public static class OptionColors
{
    public static Colour Label(bool selected) => OfOption(selected);
}
