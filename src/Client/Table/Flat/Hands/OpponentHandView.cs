using System.Numerics;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>Another seat's hand on the flat table: a row of backs, or in a replay the open tiles.</summary>
public abstract class OpponentHandView : FlatHandView
{
    /// <summary>From one tile to the next in the open hand of a side seat, which runs up the screen and a little towards its middle.</summary>
    protected const float OpenStepX = 6.2f,
        OpenStepY = 35;

    protected readonly List<BaseHandCard> cardList = [];

    public override int ShownCount => cardList.Count + openHandCards.Count;

    protected static bool IsReplay => GameUtils.GetHomeType() == HomeType.REPLAY;

    public override void Clear()
    {
        cardList.Clear();
        base.Clear();
    }

    public override void ResetHandCard(int count, bool isAni)
    {
        Clear();
        var drew = HandSize.HasExtraTile(count);
        while (cardList.Count < (drew ? count - 1 : count))
            AddCard(count, drawn: false);
        if (drew)
            DoPickup(null);
    }

    public override void DoPickup(Push_Desk_NewPickupCardOthersInfo? data) => AddCard(cardList.Count + 1, drawn: true);

    public override void DoPickupReplay(Push_Desk_NewPickupCardInfo data)
    {
        if (!IsReplay || data.BeanCardHandCardInfo is not { } drawn)
            return;
        handCards[drawn.Sid] = drawn;
        ShowOpenCards(handCards, drawn, false);
    }

    public override void DoPutdown(int sid, float time, int outIndex)
    {
        if (IsReplay)
        {
            handCards.Remove(sid);
            ShowOpenCards(handCards, null, false);
        }
        else if (cardList.Count > 0)
        {
            cardList[^1].Object.DestroyNow();
            cardList.RemoveAt(cardList.Count - 1);
        }
    }

    public override void OrderHandCard()
    {
        foreach (var card in cardList)
        {
            card.SetTotalCardCount(cardList.Count);
            card.Transform.LocalPosition = card.GetPos();
        }
    }

    /// <summary>Always the position of the last tile, since that is the one discarded.</summary>
    public override Vector3 GetCardPos(int sid, bool isGlobal) =>
        (openHandCards.LastOrDefault()?.Transform ?? cardList.LastOrDefault()?.Transform) is not { } last ? Vector3.Zero
        : isGlobal ? last.Position
        : last.LocalPosition;

    public override void ShowOpenCards(MapField<int, Bean_Card_HandCardInfo> handCards, Bean_Card_HandCardInfo? insertCardInfo, bool isAni)
    {
        this.handCards = handCards;
        base.ShowOpenCards(handCards, insertCardInfo, isAni);
    }

    /// <summary>Adjusts a standing tile that has just been added at its default place.</summary>
    protected virtual void Adjust(Transform card, int index, bool drawn) { }

    void AddCard(int total, bool drawn)
    {
        var card = cardPrefab.Instantiate<BaseHandCard>(Transform);
        card.Init(cardList.Count, total);
        (card.Transform.LocalPosition, card.Transform.LocalScale) = (card.GetPos(), new(card.GetScale(), card.GetScale(), 1));
        Adjust(card.Transform, cardList.Count, drawn);
        cardList.Add(card);
    }
}
