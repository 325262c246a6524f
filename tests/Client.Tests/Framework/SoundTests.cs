/*
 * Checks that music and sounds obey their switches, that voices are chosen by sex and dialect, and
 * that the sound names lead to files. The headless audio of the game's host records the current
 * music and the list of played sounds, so nothing has to be heard. Names come from AudioPath and
 * are played or loaded by AudioManager.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class SoundTests : IDisposable
{
    readonly Game game = new();

    AudioManager Audio => App.AudioManager;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Music_comes_back_with_its_switch_and_sounds_overlap()
    {
        Audio.PlayMusic(AudioPath.GameBgm);
        Assert.EndsWith("GameBgm.ogg", game.Host.Audio.Music);
        App.LocalStorage.SetBool(LocalStorageKey.MusicOn, false);
        Audio.StopMusic();
        // Asked for while music is off: nothing plays, but the track is remembered, and
        // ResumeMusic starts it instead of the earlier one.
        Audio.PlayMusic(AudioPath.HallBgm);
        Assert.Equal("", game.Host.Audio.Music);
        App.LocalStorage.SetBool(LocalStorageKey.MusicOn, true);
        Audio.ResumeMusic();
        Assert.EndsWith("HallBgm.ogg", game.Host.Audio.Music);

        Audio.PlaySound(AudioPath.Putdown);
        game.Advance(0.05f);
        Audio.PlaySound(AudioPath.GangCoin);
        Assert.Equal(["Putdown.ogg", "sfx_gang_wincoin.ogg"], game.Host.Audio.Sounds.Select(Path.GetFileName));
        App.LocalStorage.SetBool(LocalStorageKey.SoundOn, false);
        // With the switch off this sound is not recorded, so the count stays at the two from
        // before.
        Audio.PlaySound(AudioPath.Putdown);
        Assert.Equal(2, game.Host.Audio.Sounds.Count);
    }

    [Fact]
    public void Voices_follow_sex_and_dialect()
    {
        // A card number splits into suit and rank: 35 gives 35 / 10 = 3 and 35 % 10 = 5, which is
        // the red one. The first argument is the sex, 1 for men and 2 for women.
        Assert.Equal("Audio/Women/Card/sfx_women_game_red", AudioPath.CardSound(2, 35 / 10, 35 % 10));
        Assert.Equal("Audio/Men/Action/MenActionPon", AudioPath.ActionSound(1, ActionType.Pon));
        App.LocalStorage.SetBool(LocalStorageKey.LocalLanguage2, true);
        Assert.Equal("Audio/Men/Card/sfx_men_game_wan_7_2", AudioPath.CardSound(1, 0, 7));
    }

    /// <summary>Every sound name has a file: the built-in ones, and each voice in its three variants.</summary>
    [Fact]
    public void Every_sound_is_there()
    {
        // Reads the public constants by reflection, so a newly added one is checked without a
        // change here.
        var names = typeof(AudioPath)
            .GetFields()
            .Where(f => f.IsLiteral)
            .Select(f => (string)f.GetRawConstantValue()!)
            .Where(name => name != AudioPath.Chat)
            .ToList();
        foreach (var sex in new[] { 1, 2 })
        {
            foreach (var action in new[] { ActionType.Chii, ActionType.Pon, ActionType.MinKong, ActionType.Ron, ActionType.Tumo })
                names.Add(AudioPath.ActionSound(sex, action));
            // Numbers run from 1 to 37 without 10, 20 and 30, which makes 34 cards for each sex.
            for (var cid = 1; cid < 38; cid++)
                if (cid % 10 != 0)
                    names.Add(AudioPath.CardSound(sex, cid / 10, cid % 10));
        }
        // Both words are tested because Women does not contain Men with a capital M. ToArray
        // finishes the query before the list grows; otherwise the list would change while it is
        // being read.
        names.AddRange(
            names
                .Where(name => name.Contains("Men") || name.Contains("Women"))
                .SelectMany(name => new[] { name + "_1", name + "_2" })
                .ToArray()
        );
        // Added after the variants, so these names are checked only as they are.
        names.AddRange(Enumerable.Range(1, 4).Select(AudioPath.EmojiSound));
        // The comparison with an empty list makes a failure show the names that have no clip.
        Assert.Equal([], names.Where(name => Audio.LoadAudioClip(name) == null).ToArray());
    }
}
