/*
 * Puts a tile's face on the image and picks a frame whose picture and size depend on how the horse
 * turned out.
 */
namespace Lumora.Client.TableUi;

/// <summary>A horse tile in a result, framed as a hit, a loss or a miss.</summary>
public sealed class DisplayCard : BaseBehaviour
{
    public Image tile = null!,
        imageFrame = null!;

    /// <summary>
    /// Each frame picture has its own size, so both change together. Any other display type hides
    /// the frame and leaves its old picture and size untouched.
    /// </summary>
    public void SetCardInfo(int cid, DisplayCardEnum displayType)
    {
        tile.Sprite = ShowCardItem.FaceOf(cid);
        (string? sprite, float width, float height) = displayType switch
        {
            DisplayCardEnum.HorseHit => ("CardFrame_01", 100, 116),
            DisplayCardEnum.HorseLose => ("CardFrame_02", 82, 102),
            DisplayCardEnum.HorseMiss => ("CardFrame_03", 64, 88),
            _ => (null, 0, 0),
        };
        imageFrame.Object.SetActive(sprite != null);
        if (sprite == null)
            return;
        imageFrame.Sprite = sprite;
        imageFrame.Transform.SizeDelta = new(width, height);
    }
}
