using System.Text;

namespace Lumora.Client.Helpers;

/// <summary>Fits texts into a width, in which a Chinese character counts as two.</summary>
public sealed partial class StringUtils
{
    public bool IsChinese(char text) => text is >= '\u4e00' and <= '\u9fbb';

    int Width(char c) => IsChinese(c) ? 2 : 1;

    /// <summary>Cuts a name to the display width and appends "..." if it was longer.</summary>
    public string NameReplace(string str, int nums)
    {
        var width = 0;
        for (var i = 0; i < str.Length; i++)
            if ((width += Width(str[i])) > nums)
                // An emoji is two chars; half of one cannot be drawn.
                return str[..(i > 0 && char.IsLowSurrogate(str[i]) ? i - 1 : i)] + "...";
        return str;
    }

    /// <summary>Breaks the line after the character that crosses the width.</summary>
    public string CheckStrChangeLine(string str, int nums)
    {
        var text = new StringBuilder(str.Length + 4);
        var width = 0;
        for (var i = 0; i < str.Length; i++)
        {
            text.Append(str[i]);
            width += Width(str[i]);
            if (width <= nums || i == str.Length - 1 || char.IsHighSurrogate(str[i]))
                continue;
            text.Append('\n');
            width = 0;
        }
        return text.ToString();
    }
}
