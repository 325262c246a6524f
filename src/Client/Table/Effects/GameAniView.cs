using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The table's animation layer: calls, wins, patterns and score changes. 3D effects are clips in the world, sharp lettering is a figure
/// on this layer. Completion callbacks also run when there is nothing to show; clearing the table drops them.
/// </summary>
public partial class GameAniView : BaseBehaviour
{
    /// <summary>A Sichuan table plays on after a win: its effects are sped up or slowed down to last this long.</summary>
    const float scmjFanEffTime = 1.8f;

    /// <summary>One figure a seat, by <see cref="Direction"/>; it shows one tip at a time.</summary>
    [SetByCode]
    public Figure?[] AniSpines = new Figure?[5];
    public Transform SpineContent = null!,
        ui = null!,
        imageLayer = null!;
    public Template playerTip = null!;

    readonly List<SceneObject> inWorld = [];

    /// <summary>The last call word of each seat.</summary>
    readonly Dictionary<Direction, SceneObject> seatWords = [];

    /// <summary>The seats' figures are in use; until then game tips are pictures.</summary>
    bool isNewBattleShow;

    /// <summary>How often the table was cleared; tells whether a delayed step belongs to an earlier table.</summary>
    int clearCount;

    static bool isAreaSc => GameUtils.IsAreaScMj();
    static bool EffectsOn => App.LocalStorage.GetBool(LocalStorageKey.EffectEnable);
    static bool IsReplay => GameUtils.GetHomeType() == HomeType.REPLAY;

    protected override void OnCreate()
    {
        // The unlimited games show the same effects again and again, so their bundles stay loaded.
        if (Model?.homeInfo is not { } room || !GameUtils.IsCrazyMjType(room.Category))
            Object.AddComponent<AssetBundleAutoRelease>();
        CreateAniSpine();
    }

    /// <summary>The entry into a coin match has loaded the figures already; other tables load them now.</summary>
    void CreateAniSpine()
    {
        var template =
            App.LevelManager.AnimationSpine
            ?? AssetBundleMgr.Instance.LoadAsset<Template>(AssetBundleName.SpinePopAnimation, "Spines/Animation/AnimationSpines");
        Log.Debug("CreateAniSpine ");
        if (template?.Instantiate(Transform).Transform is not { } figures)
            return;
        figures.SetAsFirst();
        AddToShowTrans(figures);
        for (var seat = 1; seat < AniSpines.Length; seat++)
            Hide(AniSpines[seat] = figures.Find($"AniSpine{seat}")?.Object.GetComponent<Figure>());
    }

    /// <summary>Removes the seats' tips, the 3D effects and the steps that wait. Other flat tips end by themselves.</summary>
    public virtual void Clear()
    {
        clearCount++;
        ClearSpine();
        foreach (var effect in inWorld)
            if (effect.IsAlive())
                effect.Destroy();
        inWorld.Clear();
        ClearCheckCameraCor();
        effectCamera?.Object.SetActive(false);
    }

    public virtual void InitSpine()
    {
        Log.Debug("gameAniView - InitSpine");
        InitBattleShow();
        ClearSpine();
    }

    [CalledByPatches]
    public void Close() => Object.SetActive(false);

    void InitBattleShow() => isNewBattleShow = true;

    void ClearSpine()
    {
        foreach (var figure in AniSpines)
            Hide(figure);
    }

    static void Hide(Figure? figure)
    {
        if (figure == null)
            return;
        figure.OnComplete.RemoveAllListeners();
        figure.Stop();
        figure.Object.SetActive(false);
    }

    /// <summary>Binds a callback to its argument, for passing through the steps of an animation.</summary>
    Action? Bind(AniCallBack.CompleteDelegate? complete, object? param) => complete == null ? null : UnlessCleared(() => complete(param));

    /// <summary>Drops a delayed step when the table is cleared first, so that it cannot act on the next round.</summary>
    Action UnlessCleared(Action step)
    {
        var count = clearCount;
        return () =>
        {
            if (count == clearCount)
                step();
        };
    }

    /// <summary>The playback speed of an effect that lasts <paramref name="length"/> seconds by itself.</summary>
    static float SpeedFor(float length) => isAreaSc ? length / scmjFanEffTime : 1;

    // ---- 3D effects ----

    /// <summary>Puts an effect into the 3D world, where it stays until it is destroyed or the table is cleared.</summary>
    public void AddObjToAniParent3D(SceneObject obj)
    {
        obj.Transform.SetParent(View?.Transform);
        App.DisplayUtils.SetLayerRecusively(obj, LayerTag.Effect);
        inWorld.Add(obj);
        StartShowEffectCamera();
    }

    /// <summary>Plays a clip on the table; returns its duration in seconds.</summary>
    /// <param name="clip">Of clips.json or wins.json.</param>
    /// <param name="seat">Flat parts stand before this seat, in the middle at none.</param>
    /// <param name="speed">Playback speed; 1 is normal.</param>
    /// <param name="place">Where its 3D parts stand.</param>
    /// <param name="onMade">Gets the effect before it shows.</param>
    float PlayInWorld(string clip, Direction seat, float speed = 1, Vector3 place = default, Action<EffectModel>? onMade = null)
    {
        if (View == null)
            return 0;
        var made = new SceneObject(clip);
        AddObjToAniParent3D(made);
        var effect = made.AddComponent<EffectModel>();
        effect.Clip = clip;
        var pace = made.AddComponent<EffectSpeedController>();
        (pace.AniTime, pace.AniSpeed) = (BundleContent.Current.Clips[clip].Length, speed);
        effect.Spot = SpotOf(seat);
        made.Transform.LocalPosition = place;
        made.Transform.LocalRotation = new(0, Hand3D.Facing(seat == Direction.Unknown ? Direction.Front : seat), 0);
        onMade?.Invoke(effect);
        var length = pace.AniTime / speed;
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(length)
                .Set(() =>
                {
                    if (inWorld.Remove(made))
                        made.Destroy();
                })
        );
        return length;
    }

    /// <summary>A seat's place as fractions of the screen, from its upper left corner.</summary>
    static Vector2 SpotOf(Direction seat) =>
        seat switch
        {
            Direction.Front => new(0.5f, 0.6f),
            Direction.Right => new(0.74f, 0.46f),
            Direction.Top => new(0.5f, 0.2f),
            Direction.Left => new(0.26f, 0.46f),
            _ => new(0.5f, 0.46f),
        };

    // ---- figures ----

    /// <summary>A seat's place relative to the middle of the layer.</summary>
    protected Vector3 PlaceOf(Direction seat) => PlaceOf(SpotOf(seat));

    /// <summary>The same for a place on the screen, in fractions from its upper left corner.</summary>
    Vector3 PlaceOf(Vector2 spot)
    {
        var size = Transform.Size;
        return new((spot.X - 0.5f) * size.X, (0.5f - spot.Y) * size.Y, 0);
    }

    /// <summary>Plays a sound, if one is named, and a new figure in the middle, which removes itself at its end.</summary>
    public void GeneralPlaySpine(
        string path,
        string skin,
        string anim,
        string audioPath = "",
        float speed = 1,
        AniCallBack.CompleteDelegate? complete = null,
        object? param = null,
        Vector3 place = default
    )
    {
        if (audioPath.Length > 0)
            App.AudioManager.PlaySound(audioPath);
        var done = Bind(complete, param);
        CreateSpineAsync(
            spine =>
            {
                spine.Transform.LocalPosition = place;
                spine.PlaySpine(skin, anim, speed: speed, complete: _ => done?.Invoke());
            },
            path
        );
    }

    /// <summary>Creates a figure on the layer and hands it on. Figures need no loading, so the callback runs at once.</summary>
    void CreateSpineAsync(Action<BaseSpine> callback, string path)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(CreateSpineAsync));
        var made = new SceneObject(path, SpineContent);
        made.AddComponent<Figure>().Source = path;
        StartShowEffectCamera();
        callback(made.AddComponent<BaseSpine>());
    }

    /// <summary>A tip on the seat's own figure; one that still plays is ended and reports its completion.</summary>
    void PlayAtSeat(Direction seat, string skin, string clip, float scale = 1, Action? complete = null, Action<Figure>? onMade = null)
    {
        if (AniSpines[(int)seat] is not { } figure)
        {
            complete?.Invoke();
            return;
        }
        StartShowEffectCamera();
        EndTipAt(seat);
        figure.OnComplete.RemoveAllListeners();
        tipsFading?.Complete();
        figure.Alpha = 1;
        figure.Object.SetActive(true);
        figure.Transform.LocalPosition = PlaceOf(seat);
        figure.Transform.LocalScale = new(scale, scale, 1);
        figure.Skin = skin;
        figure.Play(clip);
        onMade?.Invoke(figure);
        figure.OnComplete.AddListener(() =>
        {
            Hide(figure);
            complete?.Invoke();
        });
    }

    /// <summary>A seat shows one tip at a time. The tip that is ended still reports its completion.</summary>
    void EndTipAt(Direction seat)
    {
        if (seatWords.Remove(seat, out var word) && word.IsAlive() && word.GetComponent<EffectModel>() is { } effect)
            Fade(effect);
        if (AniSpines[(int)seat] is { Playing: true } figure)
            figure.OnComplete.Invoke(figure.Clip);
    }

    static string Side(Direction seat) => seat is Direction.Front or Direction.Left ? "-zuo" : "-you";
}
