using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The winning patterns on their plaques: the own one great in the middle, those of others small at their seats.</summary>
public partial class GameAniView
{
    /// <summary>The look of a pattern's animation; empty when it has none.</summary>
    public virtual string GetFanSkinName(YakuType type, Direction direction)
    {
        var small = direction != Direction.Unknown || !DisplayManager.ShowFanAnim();
        return type switch
        {
            YakuType.CZ_HunDan when small => "tsz_98",
            YakuType.CZ_HunShuang when small => "tsz_99",
            _ => PatternSkins.Of(type),
        };
    }

    /// <summary>All patterns of the list at once; <paramref name="complete"/> gets <paramref name="param"/> once, after the last.</summary>
    public virtual void PlayEndTipSpine(List<FanData> list, AniCallBack.CompleteDelegate? complete = null, object? param = null)
    {
        var left = list.Count;
        if (list.Exists(fan => fan.flag == Direction.Unknown))
            MakeRoom();
        if (left == 0)
            complete?.Invoke(param);
        foreach (var fan in list.ToArray())
        {
            Statistic.PlayFan(fan.type.ToString());
            if (View?.gameDebugView is { } panel)
                panel.testFanText.Value = $"{fan.type} : {App.StringUtils.GetFanDes((int)fan.type)}";
            if (fan.type == YakuType.Fengding && fan.flag == Direction.Unknown && DisplayManager.ShowFanAnim())
                PlayFengDing(_ => End());
            else
                HandlerWinTipSpine(fan.flag, fan.type, End);
        }

        void End()
        {
            if (--left == 0)
                complete?.Invoke(param);
        }
    }

    public void PlayFengDing(AniCallBack.CompleteDelegate? complete = null, object? param = null)
    {
        const float speed = 75f / 64;
        App.AudioManager.PlaySound(AudioPath.Fengding);
        PlayBehind("acclaim", speed);
        PlayOnce("FengDingSpine", "default", "daxiaosanyuan", speed: speed, complete: Bind(complete, param));
    }

    void HandlerWinTipSpine(Direction seat, YakuType type, Action complete)
    {
        var skin = type switch
        {
            YakuType.Duanyaojiu => "tsz_24",
            YakuType.Daiyaojiu => "tsz_27",
            _ => GetFanSkinName(type, seat),
        };
        if (skin.Length == 0)
            complete();
        else if (seat != Direction.Unknown || !DisplayManager.ShowFanAnim())
            ShowSmallTitle(seat, skin, complete);
        else if (PatternSkins.Scene(type) is { } scene)
            ShowScene(scene, () => ShowTitle(type, skin, complete, scene.Sound));
        else
            ShowTitle(type, skin, complete);
    }

    void ShowSmallTitle(Direction seat, string skin, Action complete)
    {
        var speed = GameUtils.IsAreaScMj() ? 1.5f / scmjFanEffTime : 1;
        App.AudioManager.PlaySound(AudioPath.FanNew, pitch: speed);
        PlayOnce("FanSpine", skin, "texiao-01", TitlePlace(seat), 0.8f, 0.2f, speed, seat, complete);
    }

    void ShowScene(PatternSkins.SceneLook scene, Action title)
    {
        var speed = GameUtils.IsAreaScMj() && scene.Length > 0 ? scene.Length / scmjFanEffTime : 1;
        App.AudioManager.PlaySound(scene.Sound, pitch: scene.Length > 0 ? scene.Length / scmjFanEffTime : 1);
        PlayBehind(scene.Clip, speed);
        Later(scene.TitleAfter / speed, title);
    }

    /// <param name="type">The pattern.</param>
    /// <param name="skin">Its plaque.</param>
    /// <param name="complete">When the title has gone.</param>
    /// <param name="heard">The sound that plays already.</param>
    void ShowTitle(YakuType type, string skin, Action complete, string heard = "")
    {
        var title = PatternSkins.Title(type);
        var speed = GameUtils.IsAreaScMj() ? title.Length / scmjFanEffTime : 1;
        if (title.Sound.Length > 0 && title.Sound != heard)
            App.AudioManager.PlaySound(title.Sound, pitch: speed);
        if (title.Behind.Length > 0)
            PlayBehind(title.Behind, speed);
        PlayOnce(title.Source, title.Skin ?? skin, title.Clip, new(0, title.Low, 0), delay: title.Delay, speed: speed, complete: complete);
    }

    /// <summary>Flat and round the middle of the sheet, where the title stands.</summary>
    void PlayBehind(string clip, float speed) =>
        PlayInWorld(clip, Direction.Unknown, speed, dress: static effect => effect.Spot = new(0.5f, 0.525f));

    static Vector3 TitlePlace(Direction seat) =>
        seat switch
        {
            Direction.Front => new(0, -100, 0),
            Direction.Right => new(300, 100, 0),
            Direction.Top => new(0, 240, 0),
            Direction.Left => new(-300, 100, 0),
            _ => default,
        };
}
