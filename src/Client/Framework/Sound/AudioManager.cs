namespace Lumora.Client.Framework;

/// <summary>Plays looping music and overlapping sound effects; each can be muted in the settings.</summary>
public sealed class AudioManager : MonoSingleton<AudioManager>
{
    string curBgName = "";

    /// <summary>Sounds started in this frame: several winners or payers make one sound, not a louder one.</summary>
    readonly HashSet<string> justBegun = [];
    int frame;

    /// <summary>Loops a track. The one that was asked for last is remembered while music is off.</summary>
    public void PlayMusic(string name, bool byResume = false)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(PlayMusic));
        if (!byResume && name == curBgName)
            return;
        curBgName = name;
        if (!App.LocalStorage.GetBool(LocalStorageKey.MusicOn))
            return;
        if (LoadAudioClip(name) is { } clip)
            Stage.Host.Audio.PlayMusic(clip);
    }

    public void ResumeMusic()
    {
        if (curBgName.Length > 0)
            PlayMusic(curBgName, true);
    }

    /// <summary>Starts or stops the music as the settings now say.</summary>
    public void FollowMusicSwitch()
    {
        if (App.LocalStorage.GetBool(LocalStorageKey.MusicOn))
            ResumeMusic();
        else
            StopMusic();
    }

    public void StopMusic() => Stage.Host.Audio.StopMusic();

    /// <summary>Plays a sound effect.</summary>
    /// <param name="name">Its path.</param>
    /// <param name="checkLanguage">Plays the dialect's recording if the player has chosen that.</param>
    /// <param name="pitch">Has no effect. Only code patches pass it.</param>
    public void PlaySound(string name, bool checkLanguage = false, float pitch = 1)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(PlaySound));
        if (!App.LocalStorage.GetBool(LocalStorageKey.SoundOn))
            return;
        if (checkLanguage && App.LocalStorage.GetBool(LocalStorageKey.LocalLanguage2))
            name += AudioPath.Dialect;
        if (frame != Stage.Clock.FrameCount)
            justBegun.Clear();
        frame = Stage.Clock.FrameCount;
        if (justBegun.Add(name) && LoadAudioClip(name) is { } clip)
            Stage.Host.Audio.PlaySound(clip);
    }

    /// <summary>Returns the sound's file, or null if there is none.</summary>
    public string? LoadAudioClip(string path) =>
        (
            AudioPath.CheckInAb(path)
                ? AssetBundleMgr.Instance.LoadAsset<SoundClip>(AssetBundleName.Audio, path)
                : Resources.Load<SoundClip>(path)
        )?.File;
}
