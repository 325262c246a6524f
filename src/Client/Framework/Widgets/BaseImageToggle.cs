/*
 * Keeps the picture in step with the state: clicks and code both go through IsSelected, which
 * redraws.
 */
namespace Lumora.Client.Framework;

/// <summary>A button that shows one of two pictures, the other after each click.</summary>
public sealed class BaseImageToggle : BaseButton
{
    public string selectedSprite = "",
        unselectedSprite = "";

    bool isSelected;

    [CalledByPatches]
    public bool IsSelected
    {
        get => isSelected;
        set
        {
            isSelected = value;
            UpdateImage();
        }
    }

    /// <summary>
    /// Call this after changing either picture, since the fields alone redraw nothing.
    /// </summary>
    public void UpdateImage() => Sprite = isSelected ? selectedSprite : unselectedSprite;

    protected override void OnCreate()
    {
        // Creates the press feedback, which BaseButton uses as soon as it is enabled.
        base.OnCreate();
        Toggles = true;
        UpdateImage();
        OnClick.AddListener(() => IsSelected = !isSelected);
    }
}
