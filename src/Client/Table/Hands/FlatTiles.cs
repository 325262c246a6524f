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

    /// <summary>The corner of a wild tile, as the room calls it.</summary>
    internal static string WildCorner => GameUtils.IsHongZhongXueLiu() ? "CardLeftUpCorner_03" : "CardLeftUpCorner_01";
}

/// <summary>A tile of a hand that lies open in a window, with its marks: wild, won on, and how often.</summary>
public class BaseOpenCard : BaseBehaviour
{
    public Image tile = null!;
    public Image? ghostFlag,
        huFlag;
    public SceneObject? huGroup;
    public Text? huNumTxt;

    int huNum;
    bool isGhost,
        isHu,
        isMyInfoShow;

    public Bean_Card_HandCardInfo? cardInfo { get; private set; }

    /// <param name="card">The tile.</param>
    /// <param name="showInResult">In a window of results.</param>
    /// <param name="showIndex">Its place in the row.</param>
    public void SetCardInfo(Bean_Card_HandCardInfo card, bool showInResult = true, int showIndex = 0)
    {
        cardInfo = card;
        Refresh();
    }

    /// <summary>Whether it is wild, for windows that know better than the open table.</summary>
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

    /// <summary>Shows with the next drawing.</summary>
    public void SetHuNum(int num) => huNum = num;

    public void Reset() => (huNum, isGhost, isHu) = (0, false, false);

    public virtual void Refresh()
    {
        if (cardInfo == null)
            return;
        tile.Sprite = ShowCardItem.FaceOf(cardInfo.Cid);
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
}

/// <summary>A tile of the local player's hand as a picture: on action buttons, in the panel of waiting tiles, in the rules.</summary>
public class FrontHandCard : BaseBehaviour, IFrontCard, ITingCard
{
    public Image tile = null!;
    public Image? ghostFlag,
        frameImg,
        maskBg,
        img_addHorse,
        img_addHorse2,
        tingArrow;

    Bean_Card_HandCardInfo? cardInfo;
    bool isGhostShow = true,
        isMaskBg,
        isRuleCard;

    /// <summary>A face in the panel of waiting tiles cannot be pressed.</summary>
    public bool isTingCard { get; private set; }

    public void SetCardInfo(Bean_Card_HandCardInfo info)
    {
        cardInfo = info;
        SetTingArrowVisible(false);
        Refresh();
    }

    public void Refresh()
    {
        if (cardInfo == null)
            return;
        MaskCard(false);
        tile.Sprite = ShowCardItem.FaceOf(cardInfo.Cid);
        isGhostShow = !isRuleCard && ShowCardItem.IsWild(cardInfo.Cid);
        UpdateHandCardGhost();
        frameImg?.Object.SetActive(false);
    }

    public Bean_Card_HandCardInfo? GetCardInfo() => cardInfo;

    public int GetCardCid() => cardInfo?.Cid ?? 0;

    public SceneObject? GetObject() => Object.IsAlive() ? Object : null;

    public Image GetTile() => tile;

    public void MaskCard(bool flag)
    {
        isMaskBg = flag;
        if (maskBg != null)
            maskBg.Object.SetActive(flag);
        else
            tile.Colour = flag ? Colour.Parse("#7A8C8A") : Colour.White;
    }

    public bool GetIsMask() => isMaskBg;

    public void HideGhostFlag()
    {
        isGhostShow = false;
        UpdateHandCardGhost();
    }

    public void ShowGhostFlag() => isGhostShow = true;

    public void UpdateHandCardGhost() => ghostFlag?.Object.SetActive(isGhostShow && GameUtils.showFrontHandGhost);

    public void SetGhostTag()
    {
        if (ghostFlag != null)
            ghostFlag.Sprite = ShowCardItem.WildCorner;
    }

    public void SetTingArrowVisible(bool visible) => tingArrow?.Object.SetActive(visible);

    public void SetTingArrowKind(BestChoose type)
    {
        if (tingArrow != null)
            tingArrow.Sprite = TingArrow.PictureOf(type);
    }

    public void SetTingFanKind(int fan) { }

    public void SetTingFanVisible(bool visible) { }

    public void ShowAddHorse(bool isShow) => img_addHorse?.Object.SetActive(isShow);

    public void ShowAddHorse2(bool isShow) => img_addHorse2?.Object.SetActive(isShow);

    public void SetIsTingCard(bool flag) => isTingCard = flag;

    public void SetIsRuleCard(bool flag) => isRuleCard = flag;
}

/// <summary>A meld as pictures: three tiles, and the fourth of a kong on the middle one.</summary>
public class FrontFuuroItem : BaseBehaviour
{
    const string Back = "tile-back";

    public Image tile1 = null!,
        tile2 = null!,
        tile3 = null!,
        tile4 = null!;

    public Bean_Card_FuuroCardInfo? fuuroInfo { get; private set; }

    public void SetFuuroInfo(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction = false, int index = 0, bool showInResult = true)
    {
        fuuroInfo = fuuro;
        if (fuuro.CardList.Count == 0)
            return;
        var tiles = fuuro.CardList.OrderByDescending(tile => tile.Cid).Select(tile => ShowCardItem.FaceOf(tile.Cid)).ToArray();
        var type = (FuuroType)fuuro.Type;
        var run = type == FuuroType.Chii && tiles.Length >= 3;
        var hidden = type == FuuroType.AnKong;
        tile1.Sprite = hidden ? Back : tiles[0];
        tile2.Sprite = hidden ? Back : tiles[run ? 1 : 0];
        tile4.Sprite = hidden ? Back : tiles[run ? 2 : 0];
        tile3.Sprite = tiles[0];
        tile3.Object.SetActive(type is FuuroType.MinKong or FuuroType.AnKong or FuuroType.KaKong);
    }

    /// <summary>The fourth tile was robbed for a win.</summary>
    public void HideKaKongCard() => tile3.Object.SetActive(false);
}
