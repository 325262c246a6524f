namespace Lumora.Client.Framework;

/// <summary>The game's button: shrinks and plays a sound when pressed, and reports presses as well as clicks.</summary>
[Element("Button")]
public class BaseButton : Button
{
    PressFeedback feedback = null!;

    /// <summary>Its scale while pressed; 1 keeps the size and the sound.</summary>
    public float targetScale = 0.9f;

    /// <summary>Both must be on for shrinking and sound.</summary>
    public bool clickedAnimation = true,
        m_showScale = true;

    /// <summary>Plays the closing sound instead of the opening one. A cross and an arrow back always do.</summary>
    public bool isCloseBtn;

    /// <summary>Called on a press, before the visual feedback.</summary>
    public UiEvent m_OnDownEvent => OnPress;

    [CalledByPatches]
    public void ClearSequence() => feedback.Clear();

    protected override void OnCreate() => feedback = new(this);

    protected override void OnEnable()
    {
        base.OnEnable();
        feedback.Reset(clickedAnimation && m_showScale);
    }

    protected override void Down(PointerEvent e)
    {
        if (!Interactable)
            return;
        base.Down(e);
        feedback.Down(targetScale, clickedAnimation && m_showScale, isCloseBtn || Style is "close" or "back");
    }

    protected override void Up(PointerEvent e)
    {
        base.Up(e);
        feedback.Up(clickedAnimation && m_showScale);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        feedback.Clear();
    }
}
