using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The raised tile of the Sichuan family, and the choice of three tiles to give away. Outside the unlimited games the three are of
/// one suit.
/// </summary>
public class ScmjFrontHandCardViewAb : BaseBehaviour
{
    const int LastPlainTile = 39,
        RedDragon = 35;

    List<IFrontCard> chooseCards = [];
    readonly List<IFrontCard> recommondCards = [];
    FrontHandViewAbility commonability = null!;

    /// <summary>3 while the exchange is open, 1 in play.</summary>
    int chooseCardNum;
    IFrontCard? upCard,
        lastUpCard;

    /// <summary>The local player has won in this round.</summary>
    public bool hasHuPai;

    public void Init(FrontHandViewAbility ability) => commonability = ability;

    bool IsChoosing => chooseCardNum > 1;
    IFrontHandView Hand => commonability.GetIFrontHandView();

    // ---- the choice ----

    public virtual void SetChooseCardNum(int num)
    {
        chooseCardNum = num;
        chooseCards.Clear();
        if (num == 1)
            commonability.ResetAllCardPosY();
        else
            commonability.SortNow();
    }

    public virtual void SetChooseCards(IEnumerable<int> sids)
    {
        var wanted = sids.ToArray();
        if (IsChoosing)
        {
            recommondCards.Clear();
            recommondCards.AddRange(wanted.Select(commonability.GetCardObj).OfType<IFrontCard>());
            chooseCards = [.. recommondCards];
            UpdateButton();
        }
        Hand.SetUpCards(wanted);
    }

    /// <summary>Raises the chosen tiles again after the row was sorted.</summary>
    internal void RaiseChosen()
    {
        if (IsChoosing)
            Hand.SetUpCards(chooseCards.Select(card => card.GetCardInfo()!.Sid));
    }

    public IReadOnlyList<IFrontCard> GetChooseCards() => chooseCards;

    public IReadOnlyList<IFrontCard> GetChooseCardsRecommond() => recommondCards;

    public void SetChooseCardsRecommond() => chooseCards = [.. recommondCards];

    void Choose(IFrontCard card)
    {
        if (GameUtils.IsCrazyMj() && card.GetCardCid() > LastPlainTile)
        {
            GameUtils.ToastTips("换三张不能选花牌");
            return;
        }
        if (GameUtils.IsHongZhongXueLiu() && card.GetCardCid() == RedDragon)
        {
            GameUtils.ToastTips("换牌不能选红中");
            return;
        }
        if (!chooseCards.Remove(card))
        {
            var full = chooseCards.Count >= chooseCardNum;
            var anew = GameUtils.IsCrazyMj()
                ? full
                : chooseCards.Count > 0 && chooseCards[0].GetCardInfo()?.Type != card.GetCardInfo()?.Type;
            if (anew)
                chooseCards.Clear();
            else if (full)
                chooseCards.RemoveAt(chooseCards.Count - 1);
            chooseCards.Add(card);
        }
        Hand.SetUpCards(chooseCards.Select(chosen => chosen.GetCardInfo()!.Sid));
        UpdateButton();
    }

    void UpdateButton()
    {
        if (App.WindowManager.GetWindow<ScmjChangeCardWindow>(WindowConst.ScmjChangeCard) is not { btn: { } confirm })
            return;
        confirm.Interactable = chooseCards.Count >= chooseCardNum;
        if (confirm.Interactable)
            App.DisplayUtils.ClearColorMatrix(confirm.Object);
        else
            App.DisplayUtils.SetGray(confirm.Object);
    }

    // ---- the raised tile ----

    public IFrontCard? UpCard
    {
        get => upCard;
        set
        {
            // A finger resting on a tile reports it repeatedly.
            if (lastUpCard != null && value == lastUpCard)
                return;
            lastUpCard = value;
            if (upCard != null && value != null && value != upCard)
                commonability.PlaySelectSound();
            if (!IsChoosing)
                Raise(value);
            else if (value is { } card)
                Choose(card);
            if (value == null)
                upCard = null;
        }
    }

    void Raise(IFrontCard? card)
    {
        if (card != upCard)
            Hand.SetSelectCard(null);
        upCard = card;
        Hand.SetUpCards(card?.GetCardInfo() is { } raised ? [raised.Sid] : []);
        if (card == null)
        {
            App.ViewManager.Close(ViewConst.CardTing);
            Overlay?.matchTask?.ShowClose();
        }
        else if (IsCoinMatch || IsFriendRoom)
            App.ViewManager.Open(ViewConst.CardTing, card.GetCardInfo()?.Cid ?? 0);
        App.MessageCenter.Dispatch(EventConst.SelectCard, card?.GetCardInfo());
    }

    public void SetUpCardNull() => upCard = null;

    public void OnTouchStart() => lastUpCard = null;

    public void OnTouchEnded() => lastUpCard = null;

    public virtual void ClearTingMark()
    {
        if (hasHuPai)
            commonability.HideTingMark();
    }

    public void Clear()
    {
        chooseCards.Clear();
        chooseCardNum = 0;
        hasHuPai = false;
        (upCard, lastUpCard) = (null, null);
    }
}
