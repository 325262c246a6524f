namespace Lumora.Client.Table;

/// <summary>A tile as a picture in a window. The picture is the whole tile, so it has any size.</summary>
public class ShowCardItem : BaseBehaviour
{
    public Image tile = null!;

    public Bean_Card_CardInfo? cardInfo { get; private set; }

    public void SetCardInfo(Bean_Card_CardInfo info)
    {
        cardInfo = info;
        tile.Sprite = FaceOf(info.Cid);
    }

    public static string FaceOf(int cid) => $"TileFace_{cid}";

    internal static bool IsWild(int cid) => TableNow.Model?.wallInfo?.GhostList.Contains(cid) == true;

    /// <summary>The corner mark of a wild tile, labelled by the room's name for it.</summary>
    internal static string WildCorner => GameUtils.IsHongZhongXueLiu() ? "CardLeftUpCorner_03" : "CardLeftUpCorner_01";
}
