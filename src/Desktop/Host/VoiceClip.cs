using System.Numerics;

namespace Lumora.Desktop.Host;

/// <summary>The form in which voice messages travel: a mono WAV file of 8 kHz with one µ-law byte a sample.</summary>
public static class VoiceClip
{
    public const int Rate = 8000;

    /// <summary>In seconds. The game ends a recording after ten and a half; what other players send may be a little longer.</summary>
    public const int LongestRecording = 11,
        LongestAccepted = 12;

    const int HeaderSize = 44,
        Bias = 132,
        Loudest = 32635;
    const short MuLaw = 7;

    public static byte[] Encode(short[] samples) => [.. Header(samples.Length), .. samples.Select(Compress)];

    /// <summary>True only for exactly the format that <see cref="Encode"/> writes, so no decoder ever sees an untrusted header.</summary>
    public static bool IsValid(ReadOnlySpan<byte> clip) =>
        clip.Length is > HeaderSize and <= HeaderSize + LongestAccepted * Rate && clip.StartsWith(Header(clip.Length - HeaderSize));

    public static short[] Decode(byte[] clip) => [.. clip.Skip(HeaderSize).Select(Expand)];

    static byte[] Header(int samples)
    {
        var header = new byte[HeaderSize];
        using var writer = new BinaryWriter(new MemoryStream(header));
        writer.Write("RIFF"u8);
        writer.Write(HeaderSize - 8 + samples);
        writer.Write("WAVEfmt "u8);
        writer.Write(16); // size of the format block
        writer.Write(MuLaw);
        writer.Write((short)1); // channels
        writer.Write(Rate);
        writer.Write(Rate); // bytes a second
        writer.Write((short)1); // bytes a sample
        writer.Write((short)8); // bits a sample
        writer.Write("data"u8);
        writer.Write(samples);
        return header;
    }

    static byte Compress(short sample)
    {
        var size = Math.Min(Math.Abs((int)sample), Loudest) + Bias;
        var exponent = BitOperations.Log2((uint)size) - 7;
        return (byte)~((sample < 0 ? 0x80 : 0) | exponent << 4 | size >> exponent + 3 & 0x0F);
    }

    static short Expand(byte code)
    {
        var bits = ~code;
        var size = (((bits & 0x0F) << 3) + Bias << (bits >> 4 & 7)) - Bias;
        return (short)((bits & 0x80) != 0 ? -size : size);
    }
}
