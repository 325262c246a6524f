namespace Lumora.Client.Login;

/// <summary>One line of a legal text: a paragraph, a heading or a gap.</summary>
public sealed class LegalLine : Component
{
    const char NonBreakingSpace = '\u00A0';
    const float HeadingSize = 24;

    public Colour headingColour;

    /// <summary>Blanks do not break, so that Chinese text wraps at the margin only.</summary>
    public void Show(string words, bool isTitle)
    {
        var line = Object.GetComponent<Text>()!;
        line.Value = words.Length == 0 ? " " : words.Replace(' ', NonBreakingSpace);
        if (words.Length == 0)
            line.FontSize /= 4;
        else if (isTitle || StartsSection(words))
        {
            line.Bold = true;
            line.FontSize = HeadingSize;
            line.Colour = headingColour;
        }
    }

    /// <summary>Sections are numbered like "一、" or "十二、".</summary>
    static bool StartsSection(string words) => words.IndexOf('、') is > 0 and var end && words[..end].All("一二三四五六七八九十".Contains);
}
