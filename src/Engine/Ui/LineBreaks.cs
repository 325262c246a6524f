namespace Lumora.Engine.Ui;

/// <summary>Where a line may not break: at some punctuation, and between a number and its unit.</summary>
public static class LineBreaks
{
    const string NoStart = "，。！？、；：）】》”’…·,.!?;:)]}%～—」』〉";
    const string NoEnd = "（【《“‘([{「『〈¥￥$";
    const string Units = "倍番分万亿元局次张天秒";

    /// <summary>A longer run of marks is broken like any text, so that it cannot make a line of any length.</summary>
    const int MostHanging = 3;

    internal static bool MayStart(int code) => code > char.MaxValue || !NoStart.Contains((char)code);

    internal static bool MayEnd(int code) => code > char.MaxValue || !NoEnd.Contains((char)code);

    /// <summary>A number and its unit: +112倍.</summary>
    internal static bool BelongTogether(int code, int next) =>
        code is >= '0' and <= '9' && next <= char.MaxValue && Units.Contains((char)next);

    /// <summary>For text already broken into lines: moves closing punctuation from the start of a line to the end of the one before.</summary>
    public static string HangPunctuation(string text)
    {
        var lines = text.Split('\n');
        var result = lines[0];
        foreach (var line in lines.Skip(1))
        {
            var marks = line.TakeWhile(sign => !MayStart(sign)).Count();
            if (marks is 0 or > MostHanging)
                result += "\n" + line;
            else
                result += marks == line.Length ? line : line.Insert(marks, "\n");
        }
        return result;
    }
}
