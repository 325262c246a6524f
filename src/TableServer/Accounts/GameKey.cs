using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// The key by which friends know this game, wherever it stands. It encrypts their connections, so no other program can answer in its
/// place.
/// </summary>
sealed class GameKey
{
    readonly byte[] key;

    internal GameKey(Database database)
    {
        if (Stored(database) is not { } stored)
        {
            using var made = ECDsa.Create(ECCurve.NamedCurves.nistP256);
            stored = made.ExportPkcs8PrivateKey();
            database.InTransaction(() => database.Run("INSERT INTO keys VALUES ('game', $1)", stored));
        }
        key = stored;
        using var own = Open();
        Id = Fingerprint(own.ExportSubjectPublicKeyInfo());
    }

    /// <summary>The fingerprint of the public part.</summary>
    public string Id { get; }

    /// <summary>As the client computes it from the certificate that it is shown.</summary>
    static string Fingerprint(byte[] publicKey) => Convert.ToHexStringLower(SHA256.HashData(publicKey))[..32];

    /// <summary>A certificate that is good for nothing but this key: clients check neither its name nor its dates.</summary>
    internal X509Certificate2 Certificate()
    {
        using var own = Open();
        var request = new CertificateRequest("CN=game", own, HashAlgorithmName.SHA256);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(130));
        // Windows cannot use the key before it was imported.
        return X509CertificateLoader.LoadPkcs12(certificate.Export(X509ContentType.Pkcs12), null);
    }

    static byte[]? Stored(Database database) =>
        database.All("SELECT value FROM keys WHERE name = 'game'", row => (byte[])row[0]).FirstOrDefault();

    ECDsa Open()
    {
        var own = ECDsa.Create();
        own.ImportPkcs8PrivateKey(key, out _);
        return own;
    }
}
