namespace Lumora.Client.TableUi;

/// <summary>A horse tile in a result, framed by what it did.</summary>
public sealed class DisplayCard : BaseBehaviour
{
    const float Missed = 0.45f;

    public Image tile = null!,
        imageFrame = null!;

    public void SetCardInfo(int cid, DisplayCardEnum displayType)
    {
        tile.Sprite = ShowCardItem.FaceOf(cid);
        tile.Alpha = displayType == DisplayCardEnum.HorseMiss ? Missed : 1;
        imageFrame.Object.SetActive(displayType is DisplayCardEnum.HorseHit or DisplayCardEnum.HorseLose);
        imageFrame.Sprite = displayType == DisplayCardEnum.HorseHit ? "CardFrame_01" : "CardFrame_02";
    }
}
