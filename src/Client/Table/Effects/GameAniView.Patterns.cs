using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Titles of winning patterns: the local player's large in the middle, those of others small at their seats.</summary>
public partial class GameAniView
{
    const float SmallScale = 0.8f;

    /// <summary>The skin of a pattern's animation; empty when it has none.</summary>
    public virtual string GetFanSkinName(YakuType type, Direction direction)
    {
        var small = !IsLarge(direction);
        return type switch
        {
            YakuType.CZ_HunDan when small => "tsz_98",
            YakuType.CZ_HunShuang when small => "tsz_99",
            _ => type.Row()?.Title ?? "",
        };
    }

    /// <summary>All patterns of the list at once; <paramref name="complete"/> gets <paramref name="param"/> once, after the last.</summary>
    public virtual void PlayEndTipSpine(List<FanData> list, AniCallBack.CompleteDelegate? complete = null, object? param = null)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(PlayEndTipSpine));
        Log.Debug($" newFanShow :: 8   fanList.Count : {list.Count}");
        var left = list.Count;
        if (left > 0)
            MakeRoom();
        if (list.Exists(fan => IsLarge(fan.flag)))
            FadeTips();
        if (left == 0)
            complete?.Invoke(param);
        foreach (var fan in list.ToArray())
        {
            Statistic.PlayFan(fan.type.ToString());
            Log.Debug($" newFanShow :: 9     flag : {fan.flag}, type : {fan.type}");
            if (View?.gameDebugView is { } panel)
                panel.testFanText.Value = $"{fan.type} : {App.StringUtils.GetFanDes((int)fan.type)}";
            if (IsLarge(fan.flag))
                PlayOwnPattern(fan.flag, fan.type, End);
            else
                HandlerWinTipSpine(fan.flag, fan.type, End);
        }

        void End(object? _)
        {
            if (--left == 0)
                complete?.Invoke(param);
        }
    }

    /// <summary>Plays the title of one pattern; completes at once when the pattern has none.</summary>
    public void HandlerWinTipSpine(Direction flag, YakuType type, AniCallBack.CompleteDelegate? complete = null, object? param = null)
    {
        Log.Debug("czmj Fan :: 4");
        var skin = type switch
        {
            // The table of patterns does not list these two.
            YakuType.Duanyaojiu => "tsz_24",
            YakuType.Daiyaojiu => "tsz_27",
            _ => GetFanSkinName(type, flag),
        };
        if (skin.Length == 0)
        {
            Log.Debug($"不存在 可以展示的番型数量444 ：{type} ,{flag}");
            complete?.Invoke(param);
            return;
        }
        Log.Debug(" newFanShow :: 10 ");
        Log.Debug("czmj Fan :: 5");
        var title = TitleOf(flag, type);
        var speed = SpeedFor(title.Length);
        GetFanSpine(
            spine =>
            {
                Log.Debug(" newFanShow :: 11 ");
                if (IsLarge(flag))
                    spine.Transform.LocalPosition = PlaceOf(TitleSpot) + new Vector3(0, title.Height, 0);
                else
                {
                    AdjustSpinePositionBaseOnDir(flag, spine.Object);
                    spine.Transform.LocalScale = new(SmallScale, SmallScale, 1);
                }
                Log.Debug($"HandlerWinTipSpine :: skin : {title.Skin ?? skin}  animation : {title.Clip}");
                Log.Debug($" newFanShow :: 12 :: skin : {title.Skin ?? skin}  animation : {title.Clip}");
                if (title.Sound.Length > 0)
                    App.AudioManager.PlaySound(title.Sound);
                Log.Debug($"可以展示的番型数量5：{flag}");
                Log.Debug($"可以展示的番型数量6：{flag}");
                spine.direction = flag;
                var done = Bind(complete, param);
                spine.PlaySpine(title.Skin ?? skin, title.Clip, title.Delay, speed, _ => done?.Invoke());
            },
            flag,
            type
        );
    }

    static bool IsLarge(Direction seat) => seat == Direction.Unknown && DisplayManager.ShowFanAnim();

    static PatternSkins.TitleLook TitleOf(Direction seat, YakuType type) => IsLarge(seat) ? PatternSkins.Title(type) : PatternSkins.Small;

    /// <summary>Starts the background effect of a pattern's title, then passes the title's figure to the callback.</summary>
    void GetFanSpine(Action<BaseSpine> callback, Direction flag, YakuType type)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(GetFanSpine));
        var title = TitleOf(flag, type);
        var speed = SpeedFor(title.Length);
        if (title.BehindSound.Length > 0)
            App.AudioManager.PlaySound(title.BehindSound);
        if (title.Behind.Length > 0)
            PlayBehind(title.Behind, speed);
        CreateSpineAsync(callback, title.Source);
    }

    /// <summary>Large titles stand on the dashboard, the only place in the middle that holds no discards. The flat table's never moves.</summary>
    static Vector2 TitleSpot => View is GameView3D table ? table.cameras.PartOfPicture(Vector3.Zero) : new(0.5f, 0.525f);

    /// <summary>Plays a clip around the large title.</summary>
    void PlayBehind(string clip, float speed) =>
        PlayInWorld(
            clip,
            Direction.Unknown,
            speed,
            onMade: effect =>
            {
                effect.Spot = TitleSpot;
                scenes.Add(effect);
            }
        );

    static void AdjustSpinePositionBaseOnDir(Direction dire, SceneObject spineGameObj) =>
        spineGameObj.Transform.LocalPosition = dire switch
        {
            Direction.Front => new(0, -100, 0),
            Direction.Right => new(300, 50, 0),
            Direction.Top => new(0, 240, 0),
            Direction.Left => new(-300, 50, 0),
            _ => default,
        };
}
