using System.Security.Cryptography;
using System.Text;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// Each server knows a player by a code of its own, which signs him in nowhere else. Older versions sent the same secret to all
/// servers; they have kept its hash, and recognise by it what the player sends now.
/// </summary>
public static class PlayerIdentity
{
    /// <summary>What the identity of a player begins with who signs in through the game's host.</summary>
    internal const string Channel = "channel:";

    /// <summary>The code for the server at this host and port.</summary>
    public static string CodeFor(string server, string secret) => CodeFromHash(server, Hash(Channel + secret));

    /// <summary>Servers store only this hash of an identity, since anyone who knows the identity can sign in.</summary>
    internal static string Hash(string identity) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identity)));

    internal static string CodeFromHash(string server, string hash) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(hash), Encoding.UTF8.GetBytes(server)));
}
