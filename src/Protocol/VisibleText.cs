using System.Globalization;
using System.Text;

namespace Protocol;

/// <summary>Tells the characters that show something from those that look like nothing, of which no name or message may consist.</summary>
public static class VisibleText
{
    public static IEnumerable<Rune> SignsOf(string text) => text.EnumerateRunes().Where(IsVisible);

    static bool IsVisible(Rune sign) =>
        sign.Value is not (0x115F or 0x1160 or 0x2800 or 0x3164 or 0xFFA0) // fillers and the empty Braille cell, which count as letters
        && !Rune.IsWhiteSpace(sign)
        && Rune.GetUnicodeCategory(sign)
            is not (
                UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.NonSpacingMark
                or UnicodeCategory.EnclosingMark
                or UnicodeCategory.PrivateUse
                or UnicodeCategory.OtherNotAssigned
            );
}
