namespace Lumora.Client.Table;

/// <summary>
/// A face-up tile drawn as a picture, with its marks: wild tile, winning tile, and win count. Template: "parts/open-card".
/// </summary>
public class BaseOpenCard : BaseBehaviour
{
    public Image tile = null!,
        frame = null!;
    public Image? ghostFlag,
        huFlag;
    public SceneObject? huGroup;
    public Text? huNumTxt;

    /// <summary>See <see cref="TileLook"/>. The side seats have theirs from the template.</summary>
    public string look = TileLook.Straight;

    int huNum;
    bool isGhost,
        isHu,
        isMyInfoShow;

    public string skinName { get; private set; } = "";
    public Bean_Card_HandCardInfo? cardInfo { get; private set; }
    public int showIndex { get; private set; }
    public bool showInResult { get; private set; }
    public int index { get; private set; }

    /// <param name="cardInfo">The tile.</param>
    /// <param name="showInResult">Drawn in a window, without perspective.</param>
    /// <param name="showIndex">Its place in the row, from 0.</param>
    public void SetCardInfo(Bean_Card_HandCardInfo cardInfo, bool showInResult = true, int showIndex = 0)
    {
        (this.cardInfo, this.showInResult, this.showIndex) = (cardInfo, showInResult, showIndex);
        SetIndex(showIndex);
    }

    public void SetIndex(int index)
    {
        this.index = index;
        Refresh();
    }

    /// <summary>Overrides the wild mark, for windows that do not show the current table.</summary>
    public void SetGhostFlag(bool visible, bool isMyInfo)
    {
        (isGhost, isMyInfoShow) = (visible, isMyInfo);
        ghostFlag?.Object.SetActive(visible);
    }

    public void SetHu(bool visible)
    {
        isHu = visible;
        huFlag?.Object.SetActive(visible);
    }

    /// <summary>Sets the win count; it appears at the next redraw.</summary>
    public void SetHuNum(int num) => huNum = num;

    [CalledByPatches]
    public void Reset() => (huNum, isGhost, isHu) = (0, false, false);

    public void SetSkinName(string str) => (skinName, look) = (str, showInResult ? TileLook.Straight : "Prefabs/Card/OpenCard/" + str);

    public virtual void Refresh()
    {
        if (cardInfo == null)
            return;
        (frame.Sprite, tile.Sprite) = (TileLook.Body(look), TileLook.Face(look, cardInfo.Cid));
        if (!isMyInfoShow)
            isGhost = ShowCardItem.IsWild(cardInfo.Cid);
        if (ghostFlag != null)
            ghostFlag.Sprite = ShowCardItem.WildCorner;
        ghostFlag?.Object.SetActive(isGhost);
        huFlag?.Object.SetActive(isHu);
        huGroup?.SetActive(huNum > 0);
        if (huNumTxt != null)
            huNumTxt.Value = huNum.ToString();
    }

    /// <summary>A row that is longer than the list of looks repeats the last one.</summary>
    protected string SuffixOfPlace(string[] suffixes) => suffixes[Math.Clamp(showIndex, 0, suffixes.Length - 1)];
}
