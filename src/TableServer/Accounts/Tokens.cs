using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// Issues and checks signed tokens: subject, expiry and HMAC, in letters and digits. They outlive a
/// restart, and nothing about them is stored but the key.
/// </summary>
public sealed class Tokens
{
    readonly byte[] key;
    readonly Database database;
    readonly ServerLoop loop;

    internal Tokens(Database database, ServerLoop loop)
    {
        (this.database, this.loop) = (database, loop);
        // "IF NOT EXISTS" adopts files from before schema versions.
        database.Migrate(
            "tokens",
            """
            CREATE TABLE IF NOT EXISTS keys (name TEXT PRIMARY KEY, value BLOB NOT NULL);
            """
        );
        database.InTransaction(() => database.Run("INSERT OR IGNORE INTO keys VALUES ('passes', $1)", RandomNumberGenerator.GetBytes(32)));
        key = database.All("SELECT value FROM keys WHERE name = 'passes'", row => (byte[])row[0])[0];
    }

    public string Issue(TokenKind kind, long uid, int days) => Issue(kind, uid, days, out _);

    public string Issue(TokenKind kind, long uid, int days, out long expires)
    {
        expires = loop.Now / 1000 + days * LocalDay.Seconds;
        return $"{uid:x}x{expires:x}x{Sign(kind, uid, expires)}";
    }

    /// <summary>The token's subject; 0 for a wrong or expired token.</summary>
    public long Read(TokenKind kind, string? token) => Read(kind, token, out _);

    /// <param name="expires">Unix seconds.</param>
    public long Read(TokenKind kind, string? token, out long expires)
    {
        expires = 0;
        if (token?.Split('x') is not [var whose, var until, var signature])
            return 0;
        if (!long.TryParse(whose, NumberStyles.AllowHexSpecifier, null, out var uid))
            return 0;
        if (!long.TryParse(until, NumberStyles.AllowHexSpecifier, null, out expires) || expires < loop.Now / 1000)
            return 0;
        var right = CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(signature),
            Encoding.ASCII.GetBytes(Sign(kind, uid, expires))
        );
        return right ? uid : 0;
    }

    string Sign(TokenKind kind, long uid, long expires)
    {
        // When the players' data go back to an older copy, a newcomer gets an id that somebody else has had. A file is no player.
        var opener =
            kind == TokenKind.File
                ? ""
                : database.All("SELECT opened_by FROM accounts WHERE uid = $1", row => row.GetString(0), uid).FirstOrDefault();
        return Convert.ToHexStringLower(HMACSHA256.HashData(key, Encoding.ASCII.GetBytes($"{kind}|{uid}|{expires}{opener}")))[..32];
    }
}
