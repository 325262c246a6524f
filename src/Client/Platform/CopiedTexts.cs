using System.Security.Cryptography;
using System.Text;

namespace Lumora.Client.Platform;

/// <summary>
/// What the game has to do with the clipboard. It copies only what the player asks for, and acts once on an invitation or a code that it
/// finds there, whatever he copies in between.
/// </summary>
public static class CopiedTexts
{
    /// <summary>Under this key the known texts outlast the program, as hashes: what players copy is private.</summary>
    const string Key = "copied.known";

    const int MostKnown = 100,
        HashLength = 12;

    /// <summary>Copies a text for the player. The game does not act on it itself.</summary>
    public static void Copy(string text)
    {
        Settle(text);
        Stage.Current.Host.System.Clipboard = text;
    }

    public static bool IsSettled(string text) => Known().Contains(HashOf(text));

    /// <summary>The game has acted on this text, or need not.</summary>
    public static void Settle(string text) =>
        App.LocalStorage.SetString(
            Key,
            string.Join(' ', Known().Where(known => known != HashOf(text)).Append(HashOf(text)).TakeLast(MostKnown))
        );

    /// <summary>Whether the player has copied this text since the game has last looked at the clipboard.</summary>
    public static bool IsFresh(string text)
    {
        var last = Stage.Current.Single<LastSeen>();
        var hash = HashOf(text);
        var isFresh = last.Hash != null && last.Hash != hash;
        last.Hash = hash;
        return isFresh;
    }

    static string[] Known() => App.LocalStorage.GetString(Key).Split(' ');

    /// <summary>Messengers change blanks and line ends on the way.</summary>
    static string HashOf(string text) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(text.Where(sign => !char.IsWhiteSpace(sign))))))[
            ..HashLength
        ];

    sealed class LastSeen
    {
        public string? Hash;
    }
}
