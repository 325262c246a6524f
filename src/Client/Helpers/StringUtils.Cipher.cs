/*
 * Turns text into Base64 of its DES-CBC ciphertext and back, with the caller's key and an
 * initialization vector from the client settings. Both directions need the same key and vector,
 * and both build their cipher in Cipher.
 */
using System.Security.Cryptography;
using System.Text;

namespace Lumora.Client.Helpers;

/// <summary>DES encryption of short stored texts. On any error the input is returned unchanged.</summary>
public sealed partial class StringUtils
{
    static byte[] Keys => Stage.Current.Single<ClientSettings>().CipherVector;

    [CalledByPatches]
    public static string EncryptDES(string encryptString, string encryptKey)
    {
        try
        {
            // Uses the first eight characters of the key. A shorter key makes the range throw an
            // ArgumentException, so the text comes back unencrypted.
            using var des = Cipher(encryptKey[..8]);
            return Convert.ToBase64String(des.EncryptCbc(Encoding.UTF8.GetBytes(encryptString), Keys));
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            return encryptString;
        }
    }

    public static string DecryptDES(string decryptString, string decryptKey)
    {
        try
        {
            // Here the key is used whole.
            using var des = Cipher(decryptKey);
            return Encoding.UTF8.GetString(des.DecryptCbc(Convert.FromBase64String(decryptString), Keys));
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException or FormatException)
        {
            // Text that is not Base64, such as one stored unencrypted, ends here and is returned
            // as it was.
            return decryptString;
        }
    }

    // Legacy cipher, kept for existing stored texts; it protects nothing secret.
    static DES Cipher(string key)
    {
        var des = DES.Create();
        // DES takes exactly eight key bytes, so eight characters suffice only if they are ASCII.
        // Other lengths and known weak keys throw, and the callers catch that.
        des.Key = Encoding.UTF8.GetBytes(key);
        return des;
    }
}
