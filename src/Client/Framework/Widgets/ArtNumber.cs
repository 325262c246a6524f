namespace Lumora.Client.Framework;

/// <summary>Text drawn from sprite glyphs, each named by the font prefix and the character.</summary>
public sealed class ArtNumber : Digits
{
    /// <summary>The fixed gap of the two large-word atlases.</summary>
    const float WordsGap = 4;

    string atlas = "";

    /// <summary>The text while its glyphs are cleared.</summary>
    string? cleared;

    public string prefix
    {
        get => Set;
        set => Set = value;
    }
    public string text => cleared ?? Value;
    public float totalWidth => TotalWidth;

    /// <param name="text">What is written.</param>
    /// <param name="gap">Space between the glyphs; -1 leaves it as it is.</param>
    public void SetText(string text, float gap = -1)
    {
        if (gap != -1)
            Gap = gap;
        (cleared, Value) = (null, text);
        UpdateText();
    }

    public void SetFont(string name)
    {
        if (name == Set)
            return;
        Set = name;
        UpdateText();
    }

    [CalledByPatches]
    public void SetAtlas(string name) => atlas = name;

    /// <summary>Whether there is a picture for every character.</summary>
    public bool CheckText(string text) => text.All(sign => Art.Glyph(Set, sign) != null);

    public void UpdateText()
    {
        if (atlas is "WordsBlue" or "WordsYellow")
            Gap = WordsGap;
        (Value, cleared) = (text, null);
        if (Log.IsShowDebug())
            foreach (var sign in Value.Where(sign => Art.Glyph(Set, sign) == null))
                Log.Debug($"UpdateText picName {Set}{sign} is null");
    }

    public void Clear() => ClearContent();

    /// <summary>Removes the glyphs but keeps the text for <see cref="ShowContent"/>.</summary>
    public void ClearContent() => (cleared, Value) = (text, "");

    [CalledByPatches]
    public void ShowContent() => UpdateText();
}
