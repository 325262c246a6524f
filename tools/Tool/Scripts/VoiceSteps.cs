/*
 * Script steps that replace the microphone by a computed sine tone and check what the headless
 * audio played. Tone produces samples from the game's clock, and Measure gets pitch and length
 * back from samples, so a script can tell one voice message from another by its pitch.
 */
using System.Globalization;
using Lumora.Client.Platform;
using Lumora.Desktop.Host;
using Lumora.Engine;
using Lumora.Engine.Platform;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for voice messages.</summary>
sealed class VoiceSteps(ScriptClient client)
{
    [Step("microphone HERTZ|none", "the microphone hears this tone, or there is none")]
    void SetMicrophone(string tone) =>
        ((DesktopHost)client.Game.Stage.Single<HostConnection>().Bridge).Microphone = new Tone(tone == "none" ? 0 : int.Parse(tone));

    [Step("heard HERTZ SECONDS|nothing", "since the last such step one voice message was played, with this pitch and length")]
    void Heard(string expected)
    {
        // In a window the clips go to the real speaker, which keeps no record.
        if (client.Game.Stage.Host.Audio is not HeadlessAudio audio)
            throw new ArgumentException("this step needs a game without a window");
        // The list must be measured before the next line empties it; emptying it, even when the
        // step then fails, is what limits the following step to newer messages.
        var played = audio.Voices.Select(voice => Measure(voice.Samples, voice.Rate)).ToList();
        audio.Voices.Clear();
        double[] wanted =
            expected == "nothing" ? [] : [.. expected.Split(' ').Select(word => double.Parse(word, CultureInfo.InvariantCulture))];
        // Two numbers demand exactly one message, less than 5 hertz and a quarter of a second off:
        // "440 2" accepts 439.5 hertz for 2.1 seconds.
        var matches = wanted is [var hertz, var seconds]
            ? played is [var only] && Math.Abs(only.Hertz - hertz) < 5 && Math.Abs(only.Seconds - seconds) < 0.25
            : played.Count == 0;
        if (!matches)
            throw new ArgumentException($"played were: {string.Join(", ", played)}");
    }

    [Step("voice-stopped", "the voice message that was played last has been cut short")]
    void ExpectSilence(string _)
    {
        if (client.Game.Stage.Host.Audio is HeadlessAudio { IsSpeaking: true })
            throw new ArgumentException("it plays on");
    }

    /// <summary>
    /// Counts the steps from a negative sample to one that is not, one for each full wave, and
    /// divides by the length. A 440 hertz tone of 2 seconds starts at zero, so its first wave has
    /// no such step: 879 / 2 gives 439.5.
    /// </summary>
    static (double Hertz, double Seconds) Measure(short[] samples, int rate)
    {
        var seconds = (double)samples.Length / rate;
        return (samples.Zip(samples.Skip(1)).Count(pair => pair is { First: < 0, Second: >= 0 }) / seconds, seconds);
    }

    /// <summary>A sine wave as long as the game's clock ran while it recorded.</summary>
    sealed class Tone(int hertz) : IMicrophone
    {
        double started;

        /// <summary>
        /// A tone of 0 hertz, which "none" sets, stands for a missing microphone, and Start then
        /// reports failure.
        /// </summary>
        public bool IsPresent() => hertz > 0;

        public bool Start()
        {
            started = Stage.Current.Clock.Time;
            return IsPresent();
        }

        /// <summary>
        /// The clock's advance since Start sets the number of samples: half a second gives half of
        /// VoiceClip.Rate. The peak of 12000 stays within a short.
        /// </summary>
        public short[] Stop() =>
            [
                .. Enumerable
                    .Range(0, (int)((Stage.Current.Clock.Time - started) * VoiceClip.Rate))
                    .Select(i => (short)(12000 * Math.Sin(Math.Tau * hertz * i / VoiceClip.Rate))),
            ];
    }
}
