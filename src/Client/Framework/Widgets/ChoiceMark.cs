namespace Lumora.Client.Framework;

/// <summary>
/// The look of an option. One that is only shown has no box or circle, which would invite the player to press it: what was chosen bears a
/// plain tick.
/// </summary>
static class ChoiceMark
{
    const string OnlyShown = "icon/tick@jade-700,jade-700";

    /// <param name="empty">The empty box or circle.</param>
    /// <param name="chosen">The mark that takes its place, and its usual sprite.</param>
    /// <param name="touchable">Whether the player can change the choice.</param>
    public static void Show(Image empty, (Image Image, string Sprite) chosen, bool touchable)
    {
        empty.Enabled = touchable;
        chosen.Image.Sprite = touchable ? chosen.Sprite : OnlyShown;
    }

    /// <summary>Marks an option that is always on, and so has neither box nor circle.</summary>
    /// <param name="parent">The option.</param>
    /// <param name="x">Where the others have their mark.</param>
    public static void Tick(Transform parent, float x)
    {
        var tick = new SceneObject("Tick", parent).AddComponent<Image>();
        (tick.Sprite, tick.TakesPresses) = (OnlyShown, false);
        (tick.Transform.SizeDelta, tick.Transform.AnchoredPosition) = (new(32, 32), new(x, 0));
    }

    /// <summary>The label's colour on ivory paper.</summary>
    public static Colour OfLabel(bool isChosen, bool touchable) => touchable || isChosen ? OfOption(isChosen) : Meaning.Neutral.OnIvory();
}
