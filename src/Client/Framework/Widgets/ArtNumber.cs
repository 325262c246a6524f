namespace Lumora.Client.Framework;

/// <summary>A number in drawn signs, one picture a character, named after the set and the character.</summary>
public sealed class ArtNumber : Digits
{
    /// <summary>The two families of large words stand at a fixed distance.</summary>
    const float WordsGap = 4;

    string atlas = "";

    public string prefix
    {
        get => Set;
        set => Set = value;
    }
    public string text => Value;
    public float totalWidth => TotalWidth;

    /// <summary>-1 keeps the gap.</summary>
    public void SetText(string text, float gap = -1)
    {
        if (gap != -1)
            Gap = gap;
        if (atlas is "WordsBlue" or "WordsYellow")
            Gap = WordsGap;
        Value = text;
    }

    public void SetFont(string name) => Set = name;

    public void SetAtlas(string name) => atlas = name;

    /// <summary>Whether there is a picture for every character.</summary>
    public bool CheckText(string text) => text.All(sign => Art.Glyph(Set, sign) != null);

    public void UpdateText() => Refresh();

    public void Clear() => Value = "";

    public void ClearContent() => Value = "";

    public void ShowContent() => Refresh();
}
