using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A button's shrink and sound, played once per press however many pointers are down.</summary>
sealed class PressFeedback(Button button)
{
    /// <summary>Duration of shrinking, and of growing back.</summary>
    const float Seconds = 0.08f;

    readonly Vector3 startScale = button.Transform.LocalScale;
    Sequence? sequence;
    bool isClicked;

    public void Down(float targetScale, bool shows, bool closes)
    {
        if (!isClicked && shows)
        {
            ScaleTo(new(targetScale * startScale.X, targetScale * startScale.Y, 1));
            App.AudioManager.PlaySound(closes ? AudioPath.WinCloseNew : AudioPath.WinOpenNew);
        }
        isClicked = true;
    }

    public void Up(bool shows)
    {
        if (isClicked && shows)
            ScaleTo(startScale);
        isClicked = false;
        Log.Debug("按钮震动");
    }

    /// <summary>Ends a press that got no release because the button was hidden meanwhile.</summary>
    public void Reset(bool shows)
    {
        if (isClicked && shows)
        {
            Clear();
            button.Transform.LocalScale = startScale;
        }
        isClicked = false;
    }

    public void Clear()
    {
        if (sequence is { IsActive: true })
            sequence.Kill();
        sequence = null;
    }

    void ScaleTo(Vector3 goal)
    {
        Clear();
        sequence = button.Stage.Tweens.Play(Tween.Scale(button.Transform, goal, Seconds));
    }
}
