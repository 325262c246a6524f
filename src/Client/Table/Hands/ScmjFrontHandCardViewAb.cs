using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The raised tile of the Sichuan family, and the choice of three tiles to give away. Outside the unlimited games the three are of
/// one suit.
/// </summary>
public class ScmjFrontHandCardViewAb : BaseBehaviour
{
    /// <summary>Ids of tiles: the dealer's last one may be chosen before it has been dealt.</summary>
    List<int> chosen = [],
        recommended = [];

    /// <summary>What the player had chosen when the table was rebuilt.</summary>
    List<int> interrupted = [];

    FrontHandViewAbility hand = null!;

    /// <summary>3 while the exchange is open, 1 in play.</summary>
    int chooseCardNum;
    IFrontCard? upCard,
        lastUpCard;

    /// <summary>The local player has won in this round.</summary>
    public bool hasHuPai;

    public void Init(FrontHandViewAbility ability) => hand = ability;

    bool IsChoosing => chooseCardNum > 1;
    IFrontHandView Hand => hand.GetIFrontHandView();

    // ---- the choice ----

    /// <summary>Begins another choice.</summary>
    /// <param name="num">How many tiles the player chooses: 3 to exchange, 1 to discard.</param>
    public virtual void SetChooseCardNum(int num)
    {
        chooseCardNum = num;
        chosen.Clear();
        if (num == 1)
            hand.ResetAllCardPosY();
        else
            hand.SortNow();
    }

    public virtual void SetChooseCards(IEnumerable<int> sids)
    {
        List<int> raised = [.. sids];
        if (IsChoosing)
        {
            var goesOn = recommended.SequenceEqual(raised) && interrupted.Count > 0 && interrupted.All(sid => hand.GetCardObj(sid) != null);
            recommended = raised;
            raised = chosen = [.. goesOn ? interrupted : recommended];
            interrupted = [];
            UpdateButton();
        }
        Hand.SetUpCards(raised);
    }

    /// <summary>Raises the chosen tiles again after the row was sorted.</summary>
    internal void RaiseChosen()
    {
        if (IsChoosing)
            Hand.SetUpCards(chosen);
    }

    public IReadOnlyList<int> ChosenSids => chosen;

    public IReadOnlyList<IFrontCard> GetChooseCards() => Cards(chosen);

    [CalledByPatches]
    public IReadOnlyList<IFrontCard> GetChooseCardsRecommond() => Cards(recommended);

    IReadOnlyList<IFrontCard> Cards(IEnumerable<int> sids) => [.. sids.Select(hand.GetCardObj).OfType<IFrontCard>()];

    public void SetChooseCardsRecommond() => chosen = [.. recommended];

    void Choose(IFrontCard card)
    {
        if (GameUtils.IsCrazyMj() && TileKind.IsFlower(card.GetCardCid()))
        {
            GameUtils.ToastTips("换三张不能选花牌");
            return;
        }
        if (GameUtils.IsHongZhongXueLiu() && card.GetCardCid() == TileKind.RedDragon)
        {
            GameUtils.ToastTips("换牌不能选红中");
            return;
        }
        var tile = card.GetCardInfo()!;
        if (!chosen.Remove(tile.Sid))
        {
            var full = chosen.Count >= chooseCardNum;
            var anew = GameUtils.IsCrazyMj() ? full : GetChooseCards() is [var first, ..] && first.GetCardInfo()?.Type != tile.Type;
            if (anew)
                chosen.Clear();
            else if (full)
                chosen.RemoveAt(chosen.Count - 1);
            chosen.Add(tile.Sid);
        }
        Hand.SetUpCards(chosen);
        UpdateButton();
    }

    void UpdateButton()
    {
        if (App.WindowManager.GetWindow<ScmjChangeCardWindow>(WindowConst.ScmjChangeCard) is not { btn: { } confirm })
            return;
        confirm.Interactable = chosen.Count >= chooseCardNum;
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
                hand.PlaySelectSound();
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
            Overlay?.matchTask.ShowClose();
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
            hand.HideTingMark();
    }

    public void Clear()
    {
        if (IsChoosing)
            interrupted = [.. chosen];
        chosen.Clear();
        chooseCardNum = 0;
        hasHuPai = false;
        (upCard, lastUpCard) = (null, null);
    }
}
