using System.Security.Cryptography;
using System.Text;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// Each server knows a player by a code of its own, which signs him in nowhere else. A friend's game gets it by its key; older versions
/// went by its address, and before by nothing, so that all servers got the same secret. They have kept the hash of what they got, and
/// recognise by it what the player sends now.
/// </summary>
public static class PlayerIdentity
{
    /// <summary>What the identity of a player begins with who signs in through the game's host.</summary>
    internal const string Channel = "channel:";

    const int MostCodes = 10;

    /// <summary>Stands between the codes of one login.</summary>
    const char Or = '.';

    /// <summary>The code for the game with this id, or for the server at this host and port.</summary>
    public static string CodeFor(string server, string secret) => CodeFromHash(server, Hash(Channel + secret));

    /// <summary>
    /// The code for a friend's game, and those by which it recognises who has been there with an older version. Another game learns
    /// nothing from them that signs anybody in here.
    /// </summary>
    /// <param name="addresses">The hosts and ports at which the game may have stood then.</param>
    public static string CodesFor(string game, IEnumerable<string> addresses, string secret) =>
        string.Join(Or, [CodeFor(game, secret), .. addresses.Select(address => CodeFor(game, CodeFor(address, secret)))]);

    internal static string[] Split(string codes) => codes.Split(Or, MostCodes);

    /// <summary>Servers store only this hash of an identity, since anyone who knows the identity can sign in.</summary>
    internal static string Hash(string identity) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identity)));

    internal static string CodeFromHash(string server, string hash) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(hash), Encoding.UTF8.GetBytes(server)));
}
