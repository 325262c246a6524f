namespace Lumora.Client.Lobby;

/// <summary>An avatar frame of the matching window.</summary>
public sealed class NewMatchIcon : BaseBehaviour
{
    /// <summary>The duration of each half of the flip, and of the moment after it.</summary>
    const float FlipTime = 0.2f,
        Rest = 0.1f;
    const string RingGrows = "txlg01",
        RingTurns = "txlg02";

    public AsyncImage avatarImg = null!;
    public Image bg = null!;
    public Figure spine = null!;

    /// <summary>Marks the seat as taken: a golden frame with the player's portrait.</summary>
    public void ChangeBg(bool isReady)
    {
        avatarImg.Alpha = isReady ? 1 : 0;
        bg.Sprite = isReady ? "gameui_ready_bg_05" : "gameui_ready_bg_04";
    }

    public void PlayLoopAction()
    {
        spine.Object.SetActive(true);
        spine.Play(RingTurns, loop: true);
    }

    public void Reset()
    {
        ClearSequences();
        bg.Alpha = 1;
        bg.Transform.LocalScale = new(1);
        ChangeBg(false);
    }

    /// <summary>Flips the empty frame into the taken one. Returns the seconds until it is over and was seen.</summary>
    public float ShowMatchEffect(float delay)
    {
        Reset();
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(delay)
                .Set(() =>
                {
                    spine.Object.SetActive(true);
                    spine.Play(RingGrows);
                    spine.Queue(RingTurns, loop: true);
                })
                .Append(Tween.Fade(bg, 0, FlipTime))
                .Set(() =>
                {
                    bg.Alpha = 1;
                    ChangeBg(true);
                    bg.Transform.LocalScale = new(0);
                })
                .Append(Tween.Scale(bg.Transform, 1, FlipTime))
        );
        return delay + 2 * FlipTime + Rest;
    }
}
