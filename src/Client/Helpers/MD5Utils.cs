/*
 * The overloads share BytesToString, and text is hashed as UTF-8, so a string and its UTF-8 bytes
 * give the same digest.
 */
using System.Security.Cryptography;
using System.Text;

namespace Lumora.Client.Helpers;

/// <summary>Digests as 32 upper-case hexadecimal digits.</summary>
public static class MD5Utils
{
    public static string CalcMD5(byte[] buffer) => BytesToString(MD5.HashData(buffer));

    public static string CalcMD5(string str) => CalcMD5(Encoding.UTF8.GetBytes(str));

    /// <summary>
    /// Reads from the stream's current position to its end.
    /// </summary>
    public static string CalcMD5(Stream stream) => BytesToString(MD5.HashData(stream));

    public static string BytesToString(byte[] md5Bytes) => Convert.ToHexString(md5Bytes);
}
