using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>How a window appears and vanishes.</summary>
public partial class BaseWindow
{
    /// <summary>From where the panel slides in, below its place.</summary>
    const float Drop = -100;

    /// <summary>The mask's own opacity; -1 before it has first appeared.</summary>
    float bgAlpha = -1;

    /// <summary>The panel's position in the template, once it has been asked for.</summary>
    Vector3? home;

    /// <summary>Plays the opening animation.</summary>
    public virtual void AppearAction()
    {
        if (coversScreen)
        {
            FadeIn(Sheet).Set(OnCovering);
            return;
        }
        if (isAnimating || !HasPanel(out var group, out var mask))
            return;
        if (!CheckHasOtherWindow())
            FadeIn(GroupOf(mask.Object));
        if (!m_animation)
        {
            FadeIn(group);
            return;
        }
        isAnimating = true;
        var place = HomeOf(group);
        group.Transform.LocalPosition = place with { Y = place.Y + Drop };
        if (bgAlpha == -1)
            bgAlpha = mask.Alpha;
        group.Alpha = 0;
        group.Interactable = false;
        AddSequence(
            Stage
                .Tweens.Play(Tween.FadeGroup(group, 1, AnimationTime).With(Eases.InSine))
                .Set(() =>
                {
                    isAnimating = false;
                    group.Interactable = true;
                })
        );
        Play(Tween.MoveLocalY(group.Transform, place.Y, AnimationTime).With(Eases.InSine));
        Play(Tween.Fade(mask, bgAlpha, AnimationTime).With(Eases.InSine));
    }

    /// <summary>Plays the close animation. Must call <paramref name="done"/> exactly once, when the window may be destroyed.</summary>
    public virtual void CloseAction(Action done)
    {
        if (coversScreen)
        {
            FadeAway(done);
            return;
        }
        if (isAnimating || !HasPanel(out var group, out var mask))
        {
            done();
            return;
        }
        if (!CheckHasOtherWindow())
            Play(Tween.FadeGroup(GroupOf(mask.Object), 0, AnimationTime));
        if (!m_animation)
        {
            Sheet.BlocksPresses = false;
            AddSequence(Stage.Tweens.Play(Tween.FadeGroup(group, 0, AnimationTime)).AppendCallback(done));
            return;
        }
        isAnimating = true;
        Sheet.BlocksPresses = false; // who has closed it may press on
        var place = HomeOf(group);
        group.Transform.LocalPosition = place;
        group.Alpha = 1;
        AddSequence(
            Stage
                .Tweens.Play(Tween.FadeGroup(group, 0, AnimationTime).With(Eases.OutSine))
                .AppendCallback(() =>
                {
                    isAnimating = false;
                    done();
                })
        );
        Play(Tween.MoveLocalY(group.Transform, place.Y + Drop, AnimationTime).With(Eases.OutSine));
    }

    /// <summary>Fades a part of the window in. What opens before its scene is shown appears with that, without a fade.</summary>
    protected Sequence FadeIn(CanvasGroup group)
    {
        group.Alpha = Stage.Scenes.IsComplete ? 0 : 1;
        var fade = Stage.Tweens.Play(Tween.FadeGroup(group, 1, AnimationTime));
        AddSequence(fade);
        return fade;
    }

    /// <summary>Uncovers what lies below the window, which can be pressed at once.</summary>
    protected void FadeAway(Action done)
    {
        Sheet.BlocksPresses = false;
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(Sheet, 0, AnimationTime)).AppendCallback(done));
    }

    /// <summary>The window now hides the whole screen, so what lies below it need not be drawn.</summary>
    protected virtual void OnCovering() { }

    /// <summary>Finds what moves and what dims the world behind; false for a window without either.</summary>
    bool HasPanel(out CanvasGroup group, out Image mask)
    {
        (group, mask) = (null!, null!);
        if (Transform.Find("Group")?.Object is not { } panel || MaskImage is not { } image)
            return false;
        (group, mask) = (GroupOf(panel), image);
        return true;
    }

    Vector3 HomeOf(CanvasGroup panel) => home ??= panel.Transform.LocalPosition;

    void Play(Tween motion) => AddSequence(Stage.Tweens.Play(motion));
}
