/*
 * Checks voice messages from the microphone to the decoded clip. Tone makes a sine of known pitch,
 * which either goes straight through VoiceClip or is played to Microphone by SDL's disk driver in
 * place of a real device.
 */
using Lumora.Desktop.Host;
using Lumora.Desktop.Machine;
using static SDL.SDL3;

namespace Lumora.EndToEnd.Tests;

/// <summary>The recorder and the form of voice messages.</summary>
public sealed class VoiceTests
{
    static short[] Tone(int rate, int seconds) =>
        [.. Enumerable.Range(0, rate * seconds).Select(i => (short)(20000 * Math.Sin(Math.Tau * 440 * i / rate)))];

    [Fact]
    public void A_tone_fed_to_the_recorder_keeps_its_pitch()
    {
        var file = Path.GetTempFileName();
        // Raw 16-bit samples without a header, a minute of them.
        File.WriteAllBytes(file, [.. Tone(44100, 60).SelectMany(BitConverter.GetBytes)]);
        // Both hints must be set before the recorder opens its device.
        SDL_SetHintWithPriority("SDL_AUDIO_DRIVER", "disk", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint("SDL_AUDIO_DISK_INPUT_FILE", file);
        byte[] clip = [];
        // It records in real time, and on a busy machine less than that, or nothing when the device opens late.
        for (var milliseconds = 1500; clip.Length < VoiceClip.Rate && milliseconds < 60_000; milliseconds *= 2)
        {
            var microphone = new Microphone();
            // Each try is twice as long as the last, from 1.5 to 48 seconds, until the clip is
            // long enough.
            if (microphone.Start())
                Thread.Sleep(milliseconds);
            clip = VoiceClip.Encode(microphone.Stop());
        }
        File.Delete(file);

        Assert.True(VoiceClip.IsValid(clip));
        var heard = VoiceClip.Decode(clip);
        var seconds = (double)heard.Length / VoiceClip.Rate;
        Assert.InRange(seconds, 0.5, VoiceClip.LongestRecording);
        // A sine rises through zero once per period, so the rises per second are its pitch.
        Assert.InRange(heard.Zip(heard.Skip(1)).Count(pair => pair is { First: < 0, Second: >= 0 }) / seconds, 430, 450);
    }

    [Fact]
    public void Encoding_keeps_every_sample_within_a_few_percent()
    {
        short[] samples = [0, 5, -5, 300, -9000, short.MaxValue, short.MinValue];
        // For 300 the allowed error is 8 + 12 = 20. The cast is needed because Math.Abs throws for
        // short.MinValue.
        foreach (var (sent, back) in samples.Zip(VoiceClip.Decode(VoiceClip.Encode(samples))))
            Assert.InRange(Math.Abs(back - sent), 0, 8 + Math.Abs((int)sent) * 0.04);
    }

    [Fact]
    public void Clips_of_another_form_or_length_are_refused()
    {
        var good = VoiceClip.Encode(Tone(VoiceClip.Rate, 12));
        Assert.True(VoiceClip.IsValid(good));
        // Empty, cut short, one byte missing, one byte changed, and a second too long.
        byte[][] bad =
        [
            [],
            good[..44],
            good[..^1],
            [.. good[..20], 1, .. good[21..]],
            VoiceClip.Encode(Tone(VoiceClip.Rate, 13)),
        ];
        Assert.All(bad, clip => Assert.False(VoiceClip.IsValid(clip)));
    }
}
