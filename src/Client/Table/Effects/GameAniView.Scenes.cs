using static Lumora.Client.Table.AniCallBack;
using static Protocol.YakuType;

namespace Lumora.Client.Table;

/// <summary>The effects that fill the table before the title of a rare pattern that the local player has won with.</summary>
public partial class GameAniView
{
    /// <summary>Hands of one suit.</summary>
    public void PlayYiSe(Direction flag, YakuType type, CompleteDelegate? complete = null, object? param = null)
    {
        var clip = type switch
        {
            HunYiShe => "one-suit-mixed",
            ZiYiSe or CZ_lvyise => "one-suit-honours",
            _ => "one-suit",
        };
        PlayScene(clip, AudioPath.Qingyise, length: 2.3f, titleAfter: 0.3f, () => HandlerWinTipSpine(flag, type, complete, param));
    }

    /// <summary>Hands that wait on their only unmelded tile.</summary>
    public void PlayJinGouDiao(Direction flag, YakuType type, CompleteDelegate? complete = null, object? param = null)
    {
        var clip = type switch
        {
            XueLiuBigFish => "fish",
            XueLiuPureBigFish => "fish-jade",
            _ => "fish-red",
        };
        PlayScene(clip, AudioPath.Jingoudiao, length: 1.8f, titleAfter: 0.2f, () => HandlerWinTipSpine(flag, type, complete, param));
    }

    /// <summary>Three or four triplets, concealed or in a row.</summary>
    public void PlaySAK(Direction flag, YakuType type, CompleteDelegate? complete = null, object? param = null)
    {
        var clip = type switch
        {
            CZ_sanlianke => "triplets-run",
            CZ_silianke => "quadruplets-run",
            CZ_sianke => "quadruplets",
            _ => "triplets",
        };
        PlayScene(clip, AudioPath.AnKe, length: 2.3f, titleAfter: 0, () => HandlerWinTipSpine(flag, type, complete, param));
    }

    /// <summary>Plays a clip at its own speed on every table, and the title <paramref name="spineDelay"/> seconds into it.</summary>
    public void PlayFanEff(
        string path,
        string audioPath,
        Direction flag,
        YakuType type,
        CompleteDelegate? complete = null,
        object? param = null,
        float spineDelay = 0
    )
    {
        if (audioPath.Length > 0)
            App.AudioManager.PlaySound(audioPath);
        PlayBehind(path, 1);
        Later(spineDelay, () => HandlerWinTipSpine(flag, type, complete, param));
    }

    /// <summary>A win that reached the room's cap.</summary>
    public void PlayFengDing(CompleteDelegate? complete = null, object? param = null)
    {
        const float speed = 75f / 64; // 75 frames in the time of 64
        PlayBehind("acclaim", speed);
        GeneralPlaySpine("FengDingSpine", "default", "daxiaosanyuan", AudioPath.Fengding, speed, complete, param, PlaceOf(TitleSpot));
    }

    void PlayOwnPattern(Direction flag, YakuType type, CompleteDelegate complete)
    {
        if (type is HunYiShe or QingYiShe or XueLiuPureOneSuit or ZiYiSe or CZ_lvyise)
            PlayYiSe(flag, type, complete);
        else if (type is XueLiuBigFish or XueLiuGeneralBigFish or XueLiuPureBigFish or CZ_huajingoudiao or CZ_hongzhongjingoudiao)
            PlayJinGouDiao(flag, type, complete);
        else if (type is CZ_sananke or CZ_sanlianke or CZ_silianke or CZ_sianke)
            PlaySAK(flag, type, complete);
        else if (type == Fengding)
            PlayFengDing(complete);
        else if (PatternSkins.Scene(type) is { } scene)
            PlayFanEff(scene.Clip, scene.Sound, flag, type, complete, spineDelay: scene.TitleAfter);
        else
            HandlerWinTipSpine(flag, type, complete);
    }

    /// <summary>Plays a clip and its sound behind the title, and then shows that.</summary>
    void PlayScene(string clip, string sound, float length, float titleAfter, Action title)
    {
        var speed = SpeedFor(length);
        App.AudioManager.PlaySound(sound);
        PlayBehind(clip, speed);
        Later(titleAfter / speed, title);
    }
}
