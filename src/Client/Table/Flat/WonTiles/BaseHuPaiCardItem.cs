namespace Lumora.Client.Table;

/// <summary>A tile that a seat has won with, on the flat table.</summary>
public class BaseHuPaiCardItem : BaseBehaviour
{
    public Image Tile = null!,
        Frame = null!;

    /// <summary>Its golden edge, which the row moves beneath all tiles.</summary>
    public Transform cardBgGroup = null!;

    /// <summary>The look of its seat.</summary>
    public string skinName = "";

    public Bean_Card_RiverCardInfo? cardInfo { get; private set; }

    protected override void OnCreate() => TileLook.Apply(Transform, "Prefabs/Card/HuCard/" + skinName);

    public void SetCardInfo(Bean_Card_RiverCardInfo info)
    {
        cardInfo = info;
        Tile.Sprite = ShowCardItem.FaceOf(info.Cid);
    }

    public void SetSelect(bool value) => Frame.Colour = Tile.Colour = value ? TileLook.Highlight : Colour.White;
}
