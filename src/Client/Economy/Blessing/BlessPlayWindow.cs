using System.Collections;
using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>
/// Presents a blessing: its scene beside the sender's portrait, a burst, a spark that flies to the portrait, and a frame with the
/// multiple. Blessings that arrive meanwhile wait their turn.
/// </summary>
public sealed class BlessPlayWindow : BaseWindow
{
    public sealed record Show(int BlessId, int Num, Direction Seat, Action? Complete);

    const float FlightSeconds = 0.3f,
        SceneDistance = 270;

    /// <summary>What plays after the scene: the burst, the spark, and the frame around the portrait.</summary>
    const string BurstFigure = "bgdSpine",
        SparkFigure = "fxtxSpine",
        FrameFigure = "txkSpine";

    /// <summary>The slots of the portrait's frame and of its echo, which spreads and fades. They are named like the plain pictures in them.</summary>
    const string FrameSlot = "cysht02",
        EchoSlot = "cysht01";

    const string SplendidFrame = "cysht020202",
        SplendidEcho = "cysht02020202";

    /// <summary>The slot of the multiple, and the picture that it holds at first.</summary>
    const string MultipleSlot = "num_x",
        FirstMultiple = "qfjb_10";

    public Transform spineRoot = null!,
        avatarParent = null!;
    public Template effect = null!;

    readonly Queue<Show> shows = [];
    Transform? avatar;

    Vector3 Portrait => avatar == null ? Vector3.Zero : spineRoot.ToLocal(avatar.Position);

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out Show? show))
            return;
        shows.Enqueue(show);
        if (shows.Count == 1)
            StartRoutine(PlayAll());
    }

    /// <summary>Returns the portrait and runs every pending callback, even when closed early.</summary>
    public override void Close(object?[] data)
    {
        base.Close(data);
        while (shows.Count > 0)
            QuitPlay();
    }

    IEnumerator PlayAll()
    {
        var blessings = BlessMgr.Instance;
        while (shows.TryPeek(out var show))
        {
            avatar = blessings.HandleAvatarFromUIView(avatarParent, show.Seat);
            Template? animation = null;
            var answered = false;
            AssetBundleMgr.Instance.LoadAssetAsyn<Template>(
                loaded =>
                {
                    animation = loaded;
                    answered = true;
                },
                blessings.GetAbNameById(show.BlessId),
                blessings.GetAbPathById(show.BlessId)
            );
            while (!answered)
                yield return null;
            if (animation != null)
                yield return PlayBless(show, animation);
            else
                Log.Warn($"The animation of blessing {show.BlessId} cannot be loaded");
            QuitPlay();
        }
        App.WindowManager.CloseWindow(this);
    }

    IEnumerator PlayBless(Show show, Template animation)
    {
        var portrait = Portrait;
        var place = portrait * MathF.Max(0, 1 - SceneDistance / MathF.Max(1, portrait.Length()));
        var scene = animation.Instantiate(spineRoot).AddComponent<SpineCtrl>();
        scene.Transform.LocalPosition = place;
        scene.PlaySpine();
        App.AudioManager.PlaySound(BlessMgr.Instance.GetAudioNameById(show.BlessId));
        yield return Wait.Seconds(scene.skeleton!.Length);
        yield return Wait.Seconds(Play(BurstFigure, place).skeleton!.Length);
        var spark = Play(SparkFigure, place, loop: true);
        // The spark is drawn flying upwards.
        var behind = place - portrait;
        spark.Transform.LocalRotation = new(0, 0, 180 - float.RadiansToDegrees(MathF.Atan2(behind.X, behind.Y)));
        AddSequence(Stage.Tweens.Play(Tween.MoveLocal(spark.Transform, portrait, FlightSeconds)).Set(spark.Object.Destroy));
        yield return Wait.Seconds(FlightSeconds);
        yield return Wait.Seconds(PlayAvatar(null));
    }

    /// <summary>Plays the frame with the current blessing's multiple around the portrait, and returns its length in seconds.</summary>
    /// <param name="callback">Called when the frame has played.</param>
    public float PlayAvatar(Action? callback)
    {
        var num = shows.TryPeek(out var show) ? show.Num : 1;
        var frame = Play(FrameFigure, Portrait, complete: callback);
        if (num >= BlessMgr.Splendid)
        {
            frame.ChangeBySprite(SplendidFrame, FrameSlot, FrameSlot);
            frame.ChangeBySprite(SplendidEcho, EchoSlot, EchoSlot);
        }
        frame.ChangeBySprite($"qfjb_{num}", MultipleSlot, FirstMultiple);
        return frame.skeleton!.Length;
    }

    SpineCtrl Play(string figure, Vector3 at, bool loop = false, Action? complete = null)
    {
        var player = effect.Instantiate<SpineCtrl>(spineRoot);
        player.Object.Name = figure;
        player.skeleton!.Source = figure;
        player.Transform.LocalPosition = at;
        player.PlaySpine(complete: _ => complete?.Invoke(), loop: loop);
        return player;
    }

    void QuitPlay()
    {
        BlessMgr.Instance.RevertAvatarToUIView(avatar);
        avatar = null;
        if (shows.TryDequeue(out var show))
            show.Complete?.Invoke();
    }
}
