/*
 * Reports through tell what has started in a driven game since the previous call of Look. Sounds
 * are read from a growing list, so none is lost between two calls, but music, effects and figures
 * are compared with their last known state, so Look has to be called often enough to catch short
 * ones.
 */
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Engine.World;

namespace Lumora.Tool;

/// <summary>Prints each sound and effect with its start time, to reveal missing, doubled or mistimed ones.</summary>
sealed class Listener(DrivenGame game, Action<string> tell)
{
    readonly Dictionary<object, float> playing = [];
    HeadlessAudio? audio;
    string music = "";
    int heard;

    public void Look()
    {
        var now = (HeadlessAudio)game.Stage.Host.Audio;
        // A new audio object has a list of its own, so counting starts again at 0.
        if (audio != now)
            (audio, heard) = (now, 0);
        for (; heard < now.Sounds.Count; heard++)
            Tell("sound", Path.GetFileNameWithoutExtension(now.Sounds[heard]));
        // The assignment also stores an empty name, so silence prints nothing but the same piece
        // is reported when it returns.
        if (music != now.Music && (music = now.Music) != "")
            Tell("music", Path.GetFileNameWithoutExtension(music));
        foreach (var root in game.Stage.Roots)
        {
            foreach (var effect in root.GetComponentsInChildren<EffectModel>())
                if (!effect.Over)
                    Follow(effect, effect.Time, effect.Clip);
            foreach (var figure in root.GetComponentsInChildren<Figure>())
                if (figure.Playing)
                    Follow(figure, figure.Time, $"{figure.Source} {figure.Clip} {figure.Skin}");
        }
    }

    void Follow(object what, float time, string name)
    {
        // A time that runs backwards means a restart: 0.8 followed by 0.1 is told as a new effect.
        if (!playing.TryGetValue(what, out var before) || time < before)
            Tell("effect", name);
        playing[what] = time;
    }

    void Tell(string kind, string name) => tell($"    {game.Played, 7:0.00} {kind} {name}");
}
