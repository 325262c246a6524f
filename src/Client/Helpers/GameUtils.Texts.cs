/*
 * Compares dotted versions part by part and draws random strings from a pool of characters that
 * the caller selects.
 */
using System.Globalization;
using System.Security.Cryptography;

namespace Lumora.Client.Helpers;

/// <summary>Version numbers and random texts.</summary>
public static partial class GameUtils
{
    /// <summary>1 when the first is newer. "3.3" is older than "3.3.0".</summary>
    public static int CompareVersion(string ver0, string ver1)
    {
        // If either text has a part that is no integer, the two count as equal.
        if (Numbers(ver0) is not { } a || Numbers(ver1) is not { } b)
            return 0;
        // Parts compare as numbers, so "3.10" is newer than "3.9"; the first difference decides.
        for (var i = 0; i < Math.Min(a.Length, b.Length); i++)
            if (a[i] != b[i])
                return a[i] > b[i] ? 1 : -1;
        return a.Length.CompareTo(b.Length);

        static int[]? Numbers(string version)
        {
            var parts = version.Split('.');
            var numbers = new int[parts.Length];
            for (var i = 0; i < parts.Length; i++)
                if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]))
                {
                    Log.Warn($"\"{version}\" is no version and is ignored.");
                    return null;
                }
            return numbers;
        }
    }

    public static string GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe, string custom)
    {
        var pool =
            custom
            + (useNum ? "0123456789" : "")
            + (useLow ? "abcdefghijklmnopqrstuvwxyz" : "")
            + (useUpp ? "ABCDEFGHIJKLMNOPQRSTUVWXYZ" : "")
            + (useSpe ? "!\"#$%&'()*+,-./:;<=>?@[\\]^_`{|}~" : "");
        // Guards GetString, which throws on a negative length. It also throws on an empty pool, so
        // a positive length needs custom characters or at least one set switched on.
        return length <= 0 ? "" : RandomNumberGenerator.GetString(pool, length);
    }
}
