using Lumora.Engine.Effects;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Call effects (吃 碰 杠 胡) and the wind and rain effects of a kong.</summary>
public partial class GameAniView
{
    /// <summary>The clip of the local player's win, which fills the table.</summary>
    const string OwnWin = "win";

    const float WinSoundDelay = 0.5f,
        WindDelay = 0.8f,
        SichuanWinSpeed = 1.5f,
        SichuanWindSpeed = 1.45f,
        SichuanRainSpeed = 1.02f;

    /// <param name="flag">The seat that calls.</param>
    /// <param name="type">The action.</param>
    /// <param name="delayTime">Milliseconds before it shows.</param>
    /// <param name="scale">Size; smaller when several players win at once.</param>
    /// <param name="complete">Once, when it is over.</param>
    /// <param name="param">Handed to <paramref name="complete"/>. For <see cref="ActionType.LianHu"/> also the number of wins in a row.</param>
    public virtual void PlayActionTip(
        Direction flag,
        ActionType type,
        float delayTime,
        float scale,
        AniCallBack.CompleteDelegate? complete = null,
        object? param = null
    )
    {
        using var sampler = PerformanceUtils.StartSampler("GameAniView_PlayActionTip");
        var done = Bind(complete, param);
        StartShowEffectCamera();
        Log.Debug($"GameAni . PlayActionTip   0  : flag : {flag} , actionType : {type} , delayTime : {delayTime}");
        if (type is ActionType.Order or ActionType.GenZhuang)
            HandlerActionTip(delayTime, flag, type, done);
        else
            HandlePengGangHuSpine(delayTime, flag, type, scale, done, param);
    }

    /// <summary>The name of an action's clip on a seat's figure.</summary>
    public static string GetSpineAniName(Direction flag, ActionType type) =>
        type switch
        {
            ActionType.Chii => "chi",
            ActionType.Pon => "peng",
            ActionType.MinKong or ActionType.AnKong or ActionType.KaKong or ActionType.GhostKong => "gang",
            ActionType.Ron => "hu",
            ActionType.Tumo => "zimo",
            ActionType.LianHu => "lianhu",
            _ => "",
        } + Side(flag);

    void HandlePengGangHuSpine(float delayTime, Direction flag, ActionType type, float scale, Action? done, object? param)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(HandlePengGangHuSpine));
        if (type is ActionType.Chii or ActionType.Pon)
            App.AudioManager.PlaySound(AudioPath.PengNew);
        if (!IsReplay)
            PlayWeather(flag, type);
        var won = type is ActionType.Ron or ActionType.Tumo or ActionType.LianHu;
        var stroke = delayTime / 1000 + WinSoundDelay;
        if (won)
            Later(stroke, () => App.AudioManager.PlaySound(AudioPath.ZimoNew));
        if (type == ActionType.LianHu)
            Later(delayTime / 1000, () => ShowWinsInARow(flag, param as int? ?? 0, scale, done));
        else if (ClipOf(flag, type) is not { } clip)
            done?.Invoke();
        else
        {
            var speed = won && isAreaSc ? SichuanWinSpeed : 1;
            // The word lands at the moment of the win sound.
            var start = won ? stroke - BundleContent.Current.Clips[clip].Events["strike"] / speed : delayTime / 1000;
            Later(
                start,
                () =>
                {
                    var length = PlayWord(clip, clip == OwnWin ? Direction.Unknown : flag, speed, SetLook);
                    Later(length, done);
                }
            );

            void SetLook(EffectModel effect)
            {
                if (type == ActionType.Tumo)
                    effect.Words = selfDrawn;
                if (clip != OwnWin)
                    effect.Zoom = scale;
            }
        }
    }

    /// <summary>Shows only the win's word at a seat, to mark whose pattern plays next.</summary>
    public virtual void PlayWinWord(Direction seat, ActionType type, float scale = 1)
    {
        if (ClipOf(seat, type) is { } clip)
            PlayWord(clip, seat, SichuanWinSpeed, effect => effect.Zoom = scale);
    }

    /// <summary>Plays a call's word in place of the tip that the seat still shows; returns its duration in seconds.</summary>
    float PlayWord(string clip, Direction seat, float speed, Action<EffectModel>? onMade = null)
    {
        Log.Debug($"GameAni . HandlePengGangHuSpine   2  : PlaySpine animationName : {clip}");
        MakeRoom();
        EndTipAt(seat);
        return PlayInWorld(
            clip,
            seat,
            speed,
            onMade: effect =>
            {
                seatWords[seat] = effect.Object;
                onMade?.Invoke(effect);
            }
        );
    }

    static readonly Dictionary<string, string> selfDrawn = new() { ["word"] = "自摸" };

    /// <summary>The clip of a call. The local player's Guangdong win fills the table; other calls play at their seats.</summary>
    static string? ClipOf(Direction seat, ActionType type) =>
        type switch
        {
            ActionType.Chii => "chow",
            ActionType.Pon => "pong",
            ActionType.MinKong or ActionType.AnKong or ActionType.KaKong or ActionType.GhostKong => "kong",
            ActionType.Ron or ActionType.Tumo when seat == Direction.Front && !isAreaSc => OwnWin,
            ActionType.Ron => "ron",
            ActionType.Tumo => "self-drawn",
            _ => null,
        };

    /// <summary>The figure has a clip for one digit, one for two, and one without a number.</summary>
    void ShowWinsInARow(Direction seat, int wins, float scale, Action? complete)
    {
        Log.Debug($"++++++++uu PlayLianHuSpine huNum = {wins}");
        var twoDigits = wins > 9;
        var clip = GetSpineAniName(seat, ActionType.LianHu);
        if (wins > 0)
            clip = clip.Replace("-", twoDigits ? "-shuangshu-diji-" : "-danshu-");
        PlayAtSeat(
            seat,
            "default",
            clip,
            scale: scale,
            complete: complete,
            onMade: figure =>
            {
                if (twoDigits)
                {
                    figure.Attach("shuzi02", $"num{wins % 10}");
                    figure.Attach("shuzi01", $"num{Math.Min(9, wins / 10)}"); // no third digit: from 100 on the tens stay at nine
                }
                else if (wins > 0)
                    figure.Attach("shuzi01", $"num{wins}");
            }
        );
    }

    // ---- kongs ----

    void PlayWeather(Direction seat, ActionType type)
    {
        if (type is ActionType.MinKong or ActionType.GhostKong)
            PlayKaKongAction(seat, type);
        else if (type == ActionType.AnKong)
            PlayXiaYu();
    }

    /// <summary>The wind of a kong that others pay for.</summary>
    public virtual void PlayKaKongAction(Direction flag, ActionType type)
    {
        Log.Debug("播放刮风1");
        Later(isAreaSc ? 0 : WindDelay, () => PlayGuaFeng(flag));
    }

    void PlayGuaFeng(Direction seat)
    {
        App.AudioManager.PlaySound(AudioPath.GuafengNew);
        PlayInWorld(
            "wind",
            seat,
            isAreaSc ? SichuanWindSpeed : 1,
            place: seat switch
            {
                Direction.Front => new(0, 0, -0.6f),
                Direction.Right => new(0.6f, 0, 0),
                Direction.Top => new(0, 0, 0.5f),
                Direction.Left => new(-0.6f, 0, 0),
                _ => default,
            },
            onMade: scenes.Add
        );
    }

    /// <summary>Plays the rain effect of a concealed kong.</summary>
    void PlayXiaYu()
    {
        App.AudioManager.PlaySound(AudioPath.XiayuNew);
        PlayInWorld("rain", Direction.Unknown, isAreaSc ? SichuanRainSpeed : 1, onMade: scenes.Add);
    }

    void Later(float seconds, Action? work)
    {
        if (work == null)
            return;
        if (seconds <= 0)
            work();
        else
            AddSequence(Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(UnlessCleared(work)));
    }
}
