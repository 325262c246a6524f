using System.IO.Compression;

namespace Lumora.Client.Helpers;

/// <summary>Deletes cached files and unpacks downloaded data.</summary>
public static partial class GameUtils
{
    /// <summary>Empties a folder and those below it; the folders stay.</summary>
    public static bool DeleteAllFile(string fullPath)
    {
        if (!Directory.Exists(fullPath))
            return false;
        foreach (var file in Directory.GetFiles(fullPath, "*", SearchOption.AllDirectories))
            if (!file.EndsWith(".meta", StringComparison.Ordinal))
                File.Delete(file);
        return true;
    }

    /// <summary>Unpacks raw DEFLATE data; what follows its last block is left alone.</summary>
    /// <param name="byteArray">Holds the data.</param>
    /// <param name="offset">Where they begin.</param>
    /// <param name="lenght">How many bytes are unpacked at a time.</param>
    public static byte[] UnZipData(byte[] byteArray, int offset, int lenght)
    {
        // A few packed bytes from outside could otherwise fill the memory.
        const int most = 4 << 20;
        using var packed = new WatchedBytes(byteArray, offset);
        using var inflater = new DeflateStream(packed, CompressionMode.Decompress);
        using var whole = new MemoryStream();
        var part = new byte[Math.Max(1, lenght)];
        for (int count; (count = inflater.Read(part)) > 0; )
        {
            whole.Write(part, 0, count);
            if (whole.Length > most)
                throw new InvalidDataException($"the data unpack to more than {most} bytes");
        }
        return packed.RanOut ? throw new InvalidDataException("the packed data are cut short") : whole.ToArray();
    }

    /// <summary>Detects truncated input: the inflater does not report it, but reads past the end.</summary>
    sealed class WatchedBytes(byte[] bytes, int start) : MemoryStream(bytes, start, bytes.Length - start)
    {
        public bool RanOut { get; private set; }

        public override int Read(byte[] buffer, int offset, int count)
        {
            var read = base.Read(buffer, offset, count);
            RanOut |= read == 0 && count > 0;
            return read;
        }
    }
}
