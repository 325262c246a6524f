namespace Lumora.Client.Table;

/// <summary>A tile of the local player's hand as a picture: on action buttons, in the panel of waiting tiles, in the rules.</summary>
public class FrontHandCard : BaseHandCard, IFrontCard, ITingCard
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
            tile.Colour = flag ? Palette.Get("#7A8C8A") : Colour.White;
    }

    public bool GetIsMask() => isMaskBg;

    public void HideGhostFlag()
    {
        isGhostShow = false;
        UpdateHandCardGhost();
    }

    [CalledByPatches]
    public void ShowGhostFlag() => isGhostShow = true;

    public void UpdateHandCardGhost() => ghostFlag?.Object.SetActive(isGhostShow && GameUtils.showFrontHandGhost);

    public void SetGhostTag()
    {
        if (ghostFlag != null)
            ghostFlag.Sprite = ShowCardItem.WildCorner;
    }

    public void SetTingArrowVisible(bool visible) => tingArrow?.Object.SetActive(visible);

    public bool ShowsTingArrow => tingArrow is { Object.ActiveSelf: true };

    public void SetTingArrowKind(BestChoose type)
    {
        if (tingArrow == null)
            return;
        tingArrow.Sprite = TingArrow.PictureOf(type);
        tingArrow.SetNativeSize();
        tingArrow.Transform.AnchoredPosition = new(0, TingArrow.IsAdvice(type) ? 15 : 0);
    }

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    public void SetTingFanKind(int fan) { }

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    public void SetTingFanVisible(bool visible) { }

    public void ShowAddHorse(bool isShow) => img_addHorse?.Object.SetActive(isShow);

    public void ShowAddHorse2(bool isShow) => img_addHorse2?.Object.SetActive(isShow);

    public void SetIsTingCard(bool flag) => isTingCard = flag;

    [CalledByPatches]
    public void SetIsRuleCard(bool flag) => isRuleCard = flag;

    // ---- touches, on the flat table ----

    static FrontHandView? Hand => App.ViewManager.GetView<FrontHandView>(ViewConst.FrontHandView);

    /// <summary>Starts a press and raises this tile.</summary>
    public void OnPress()
    {
        if (isTingCard || TableNow.Model?.roundStatus == ERoundStatus.RoundEnd || GameUtils.handCardIsPressed || Hand is not { } hand)
            return;
        GameUtils.handCardIsPressed = true;
        hand.UpCard = this;
    }

    /// <summary>Ends the press on this tile.</summary>
    public void OnRelease()
    {
        if (!GameUtils.handCardIsPressed || Hand is not { } hand)
            return;
        GameUtils.handCardIsPressed = false;
        hand.SelectOrDiscard(this);
    }

    public bool CheckCanPutDown() => Hand is { } hand && DiscardRequest.IsAllowed(this, hand.GetCardCount());
}
