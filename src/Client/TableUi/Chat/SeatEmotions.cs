using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The quick emotions that pop up beside a seat: still ones in a small bubble, the others in motion.</summary>
public sealed class SeatEmotions : BaseBehaviour
{
    const float MovingEmotionTime = 2.5f,
        GrowEmotionTime = 0.2f,
        StillEmotionTime = 3.5f;

    public Template movingEmotionTemplate = null!,
        stillEmotionTemplate = null!;

    /// <param name="seat">Whose emotion it is.</param>
    /// <param name="portrait">The middle of the player's portrait, in the world.</param>
    /// <param name="id">Which emotion.</param>
    public void Show(Direction seat, Vector3 portrait, int id)
    {
        if (seat == Direction.Unknown || ChatMgr.Instance.GetEmotionItem(id) is not { } item || item.Int("hy") == ChatMgr.Hidden)
            return;
        App.AudioManager.PlaySound(AudioPath.EMOJI_STATIC_SHOW);
        var place = Transform.ToLocal(portrait);
        if (item.Int("hy") == ChatMgr.Still)
            ShowStillEmotion(seat, place, item.Text("emotion"));
        else
            ShowMovingEmotion(seat, place, id, item.Text("emotion"));
    }

    void ShowStillEmotion(Direction seat, Vector3 place, string emotion)
    {
        var side = ChatBubbleNode.SideOf(seat);
        var copy = stillEmotionTemplate.Instantiate(Transform);
        var images = copy.GetComponentsInChildren<Image>(inactive: true); // the overlay is hidden while a round begins
        images[0].Mirrored = side < 0;
        images[0].Transform.LocalPosition = new(side * 75, 0, 0);
        images[1].Sprite = emotion;
        images[1].Transform.LocalPosition = new(side * 80.7f, 0, 0);
        // A little below the portrait's middle, and more so at the far seat, which is close to the screen's edge.
        copy.Transform.LocalPosition = place + new Vector3(side * 42, seat == Direction.Top ? -50 : -20, 0);
        copy.Transform.LocalScale = Vector3.Zero;
        Stage.Tweens.Play(Tween.Scale(copy.Transform, 1, GrowEmotionTime).With(Eases.InSine)).Owner = this;
        InvokeLater(copy.Destroy, GrowEmotionTime + StillEmotionTime);
    }

    void ShowMovingEmotion(Direction seat, Vector3 place, int id, string emotion)
    {
        // How many pictures the emotion has, and how many of them it shows a second.
        var (count, rate) = id switch
        {
            191 => (8, 5),
            192 => (6, 5),
            203 or 206 => (2, 6),
            204 => (2, 7),
            205 => (10, 9),
            209 => (2, 2),
            210 => (2, 3),
            _ => (2, 5),
        };
        var frames = movingEmotionTemplate.Instantiate<FrameAnimation>(Transform);
        frames.Transform.LocalPosition = place + new Vector3(ChatBubbleNode.SideOf(seat) * 114, seat == Direction.Top ? -24 : 0, 0);
        frames.spriteList = [.. Enumerable.Range(1, count).Select(k => $"effect/emotion/{emotion}{k}")];
        frames.showImage!.Sprite = frames.spriteList[0];
        frames.rateTime = 1f / rate;
        frames.Play(1, -1);
        InvokeLater(frames.Object.Destroy, MovingEmotionTime);
    }
}
