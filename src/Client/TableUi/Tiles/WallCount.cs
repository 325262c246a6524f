/*
 * Shows the count behind one background object, whose active state Show and Hide switch; Reset
 * only hides it, leaving the old number in place.
 */
namespace Lumora.Client.TableUi;

/// <summary>How many tiles are left in the wall.</summary>
public sealed class WallCount : OverlayElement
{
    const int MostOfTwoDigits = 99;
    const float ThreeDigitScale = 0.7f;

    public SceneObject cardNumBg = null!;
    public ArtNumber remainCardCount = null!;

    public override void Reset() => Hide();

    public void Show(int left)
    {
        cardNumBg.SetActive(true);
        // Chosen anew on each call: 100 is drawn at 0.7, and 99 returns to full size.
        var scale = left > MostOfTwoDigits ? ThreeDigitScale : 1;
        remainCardCount.Transform.LocalScale = new(scale, scale, 1);
        remainCardCount.SetText(left.ToString());
    }

    public void Hide() => cardNumBg.SetActive(false);
}
