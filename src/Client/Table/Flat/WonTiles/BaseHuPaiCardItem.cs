namespace Lumora.Client.Table;

/// <summary>A tile that a seat has won with, on the flat table. Each seat's subclass chooses its look.</summary>
public class BaseHuPaiCardItem : BaseBehaviour
{
    public Image Tile = null!,
        Frame = null!,
        cardBg = null!;

    /// <summary>Its golden edge, which the row moves beneath all tiles.</summary>
    public Transform cardBgGroup = null!;

    Bean_Card_RiverCardInfo? cardInfo;
    bool isReverse;

    /// <summary>Its place in the row; -1 until it has one.</summary>
    public int index { get; private set; } = -1;
    public string skinName { get; private set; } = "";

    string Look => "Prefabs/Card/HuCard/" + skinName;

    public void Init(Bean_Card_RiverCardInfo cardInfo, int index, bool reverse)
    {
        (this.cardInfo, isReverse) = (cardInfo, reverse);
        SetIndex(index);
    }

    /// <summary>Like <see cref="Init"/>, but an index of -1 keeps the place.</summary>
    public virtual void SetCardInfo(Bean_Card_RiverCardInfo cardInfo, int index, bool reverse) =>
        Init(cardInfo, index == -1 ? this.index : index, reverse);

    public void SetIndex(int index)
    {
        this.index = index;
        Refresh();
    }

    [CalledByPatches]
    public Bean_Card_RiverCardInfo? GetCardInfo() => cardInfo;

    [CalledByPatches]
    public bool GetIsReverse() => isReverse;

    public string GetTileSource() => cardInfo == null ? "" : TileLook.Face(Look, cardInfo.Cid);

    [CalledByPatches]
    public void SetSelect(bool value) => Frame.Colour = Tile.Colour = value ? TileLook.Highlight : Colour.White;

    public virtual void Refresh()
    {
        if (cardInfo != null && index != -1)
            Tile.Sprite = GetTileSource();
    }

    /// <summary>Tiles in one line of a row that runs across the table.</summary>
    [CalledByPatches]
    public static int GetMaxLie() =>
        TableNow.Model?.GetPlayerNums() switch
        {
            2 => 14,
            3 => 9,
            _ => 8,
        };

    protected void SetSkinName(string str)
    {
        skinName = str;
        (Frame.Sprite, cardBg.Sprite) = (TileLook.Body(Look), TileLook.Edge(Look));
    }
}
