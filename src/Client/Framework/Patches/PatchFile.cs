using System.Security.Cryptography;

namespace Lumora.Client.Framework;

/// <summary>The file of a code patch: a 64-byte signature (ECDSA P-256 with SHA-256), then the assembly that it signs.</summary>
public static class PatchFile
{
    const int SignatureLength = 64;

    public static byte[] Sign(byte[] assembly, ECDsa privateKey) =>
        [.. privateKey.SignData(assembly, HashAlgorithmName.SHA256), .. assembly];

    /// <summary>The public key as the setting <see cref="ClientSettings.PatchPublicKey"/> holds it.</summary>
    public static string PublicKeyOf(ECDsa key) => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    /// <summary>The key that <see cref="PublicKeyOf"/> wrote; null when the text is none.</summary>
    public static ECDsa? ReadPublicKey(string text)
    {
        var key = ECDsa.Create();
        try
        {
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(text), out _);
            return key;
        }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            key.Dispose();
            return null;
        }
    }

    /// <summary>The assembly, or null when the signature does not match or the key is invalid.</summary>
    public static byte[]? Verify(byte[] file, string publicKey)
    {
        using var key = ReadPublicKey(publicKey);
        if (key == null || file.Length <= SignatureLength)
            return null;
        var assembly = file[SignatureLength..];
        return key.VerifyData(assembly, file.AsSpan(0, SignatureLength), HashAlgorithmName.SHA256) ? assembly : null;
    }
}
