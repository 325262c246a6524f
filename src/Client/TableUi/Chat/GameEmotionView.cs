using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>Flies a thrown emotion from one portrait to another on an arc, and plays it where it lands.</summary>
public sealed class GameEmotionView : BaseBehaviour
{
    /// <summary>How far a flight between seats of similar height is raised, and the seconds between two emotions of a burst.</summary>
    const float Lift = 150,
        BurstGap = 0.24f;

    /// <summary>The emotions of a burst land in a square of this width, of which this much lies left of the goal and below it.</summary>
    const float BurstSpread = 30,
        BurstMargin = 10;

    /// <summary>Units per second, sideways and up or down.</summary>
    static readonly Vector2 speed = new(2200, 800);

    /// <summary>Size and number of frames, by emotion index less one.</summary>
    static readonly (float Scale, int Frames)[] looks = [(1.2f, 0), (1, 0), (1.25f, 12), (1.3f, 14)];

    /// <summary>The fist points where it flies, and the tea cup stands a little above the portrait's middle.</summary>
    const string Fist = "quantou",
        TeaCup = "chabei";
    static readonly Vector3 cupLift = new(0, 35, 0);
    static readonly Ease inQuart = t => t * t * t * t;

    public Transform ui = null!;
    public Template frameTemplate = null!;

    /// <summary>Throws an emotion that plays frames where it lands.</summary>
    /// <param name="src">From where, in the world.</param>
    /// <param name="obj">To where.</param>
    /// <param name="id">Which one.</param>
    /// <param name="onBurst">It is one of several, which land beside each other.</param>
    /// <param name="scale">How much larger it gets as it lands.</param>
    public void PlayEmotion(Vector3 src, Vector3 obj, int id, bool onBurst, float scale)
    {
        var index = id - ChatInterEmoData.BaseId;
        if (index < 1 || index > looks.Length)
            return;
        var size = looks[index - 1].Scale;
        var frames = CheckEmojiRes(index);
        frames.Transform.LocalScale = new(size, size, 1);
        App.AudioManager.PlaySound(AudioPath.Emoji_ren);
        var end = onBurst ? GetRandPos(ui.ToLocal(obj), BurstSpread) : ui.ToLocal(obj);
        Fly(
            frames.Transform,
            ui.ToLocal(src),
            end,
            100,
            () =>
            {
                frames.Transform.LocalScale = new(size * scale, size * scale, 1);
                App.AudioManager.PlaySound(AudioPath.EmojiSound(index));
                frames.onCompleteEvent.AddListener(frames.Object.Destroy);
                frames.Play(1, 1);
            }
        );
    }

    /// <summary>Creates an emotion's object, which shows its icon until it lands.</summary>
    FrameAnimation CheckEmojiRes(int index)
    {
        var frames = frameTemplate.Instantiate<FrameAnimation>(ui);
        frames.spriteList = [.. GetEmojiEffect(index)];
        frames.showImage!.Sprite = $"int_emo_{index}";
        return frames;
    }

    /// <summary>The sprites of an emotion's landing animation.</summary>
    static IEnumerable<string> GetEmojiEffect(int index) =>
        Enumerable.Range(0, looks[index - 1].Frames).Select(k => $"effect/emoji_{index}/emoji_{index}_{k}");

    static Vector3 GetRandPos(Vector3 p, float range)
    {
        return p + new Vector3(Scatter(), Scatter(), 0);

        float Scatter() => MathF.Round(Stage.Current.Random.NextSingle() * range - BurstMargin);
    }

    /// <summary>Throws the same emotion several times.</summary>
    public void PlayTenBurstsEmotion(Vector3 src, Vector3 obj, int id, int leftNum)
    {
        var series = Stage.Tweens.Sequence();
        for (var i = 0; i < leftNum; i++)
            series.AppendInterval(BurstGap).AppendCallback(() => PlayEmotion(src, obj, id, true, 1));
        AddSequence(series);
    }

    /// <summary>Throws an emotion that is a figure.</summary>
    public void PlayDragonEmotion(Vector3 src, Vector3 obj, string dragon, int num)
    {
        if (dragon == "")
            return;
        var node = new SceneObject(dragon, ui);
        if (App.DragonManager.CreateAnimationObject($"{dragon}_ske.json", $"{dragon}_tex.json", node, true) is not { } figure)
        {
            node.Destroy();
            return;
        }
        var body = node.Transform;
        var (start, end) = (ui.ToLocal(src), ui.ToLocal(obj));
        if (dragon == Fist)
        {
            var angle = float.RadiansToDegrees(MathF.Atan2(obj.Y - src.Y, obj.X - src.X));
            body.LocalScale = new(MathF.Abs(angle) >= 90 ? -1 : 1, 1, 1);
            body.LocalRotation = new(0, 0, angle - 90);
        }
        body.LocalPosition = start;
        if (start == end)
        {
            Land();
            return;
        }
        figure.Play(dragon + "01", 0);
        Fly(body, start, end, 90, Land);

        void Land()
        {
            body.LocalRotation = Vector3.Zero;
            body.LocalScale = Vector3.One;
            body.LocalPosition = dragon == TeaCup ? end + cupLift : end;
            App.AudioManager.PlaySound("Audio/effect/emoji/drag_" + dragon);
            figure.OnComplete.AddListener(node.Destroy);
            figure.Play(dragon + (num > 1 ? "03" : "02"));
        }
    }

    /// <param name="threshold">A flight between seats of similar height is raised only if its peak would then be above this.</param>
    void Fly(Transform body, Vector3 start, Vector3 end, float threshold, Action land)
    {
        body.LocalPosition = start;
        var way = Vector3.Abs(end - start);
        var top = MathF.Max(start.Y, end.Y);
        if (way.Y < Lift && top + Lift > threshold)
            top += Lift;
        var (rise, fall) = ((top - start.Y) / speed.Y, (top - end.Y) / speed.Y);
        var time = rise + fall;
        if (way.X > way.Y * App.DeviceManager.GetScreenWidth() / App.DeviceManager.GetScreenHeight() && time != 0)
        {
            time = way.X / speed.X;
            rise = time * rise / (rise + fall);
            fall = time * fall / (fall + rise); // by the new rise: it may come down while it still glides into place
        }
        if (way.X != 0)
            AddSequence(Stage.Tweens.Play(Tween.MoveLocalX(body, end.X, time)));
        AddSequence(
            Stage
                .Tweens.Play(Tween.MoveLocalY(body, top, rise).With(Eases.OutQuart))
                .Append(Tween.MoveLocalY(body, end.Y, fall).With(inQuart))
                .AppendCallback(land)
        );
    }
}
