using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// The key by which friends know this game, wherever it stands. It encrypts their connections, so no other program can answer in its
/// place.
/// </summary>
sealed class GameKey
{
    readonly Database database;
    readonly TableLoop loop;
    byte[]? key;

    internal GameKey(Database database, TableLoop loop)
    {
        (this.database, this.loop) = (database, loop);
        key = database.All("SELECT value FROM keys WHERE name = 'game'", row => (byte[])row[0]).FirstOrDefault();
        if (key != null)
            Id = IdOf(key);
    }

    /// <summary>The fingerprint of the public part; null until the game is first opened to others.</summary>
    public string? Id { get; private set; }

    /// <summary>Makes the key when there is none yet.</summary>
    internal void Prepare()
    {
        if (key != null)
            return;
        using var own = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var made = own.ExportPkcs8PrivateKey();
        // The tables' loop stores it also when the disk is full just now.
        loop.Post(() => database.Run("INSERT INTO keys VALUES ('game', $1)", made));
        (key, Id) = (made, IdOf(made));
    }

    static string IdOf(byte[] key)
    {
        using var own = Open(key);
        return Fingerprint(own.ExportSubjectPublicKeyInfo());
    }

    /// <summary>As the client computes it from the certificate that it is shown.</summary>
    static string Fingerprint(byte[] publicKey) => Convert.ToHexStringLower(SHA256.HashData(publicKey))[..32];

    /// <summary>A certificate that is good for nothing but this key: clients check neither its name nor its dates.</summary>
    internal X509Certificate2 Certificate()
    {
        using var own = Open(key!);
        var request = new CertificateRequest("CN=game", own, HashAlgorithmName.SHA256);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(130));
        // Windows cannot use the key before it was imported.
        return X509CertificateLoader.LoadPkcs12(certificate.Export(X509ContentType.Pkcs12), null);
    }

    static ECDsa Open(byte[] key)
    {
        var own = ECDsa.Create();
        own.ImportPkcs8PrivateKey(key, out _);
        return own;
    }
}
