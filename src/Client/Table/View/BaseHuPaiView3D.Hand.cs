using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// The row can also be a seat's hand view. It then holds standing tiles without faces. The game itself never uses it so, but downloaded
/// windows and patches may.
/// </summary>
public sealed partial class BaseHuPaiView3D
{
    const int DealGroup = 4;
    const float DealTime = 0.3f;

    public override void ResetHandCard(int count, bool isAni)
    {
        Clear();
        if (isAni)
            PickUp4Card(count);
        else
            while (cardList.Count < count)
                CreateCard();
    }

    public BaseCard3D CreateCard()
    {
        var tile = CardManager.Instance.BuildCard3d(false);
        tile.Transform.SetParent(Transform);
        tile.Transform.LocalPosition = GetCardPos(cardList.Count);
        tile.Transform.LocalRotation = GetCardRotation();
        tile.Transform.LocalScale = new(Scale);
        tile.SetLayer(LayerTag.Card);
        cardList.Add(tile);
        return tile;
    }

    /// <summary>Slides tiles in, four at a time, until the row holds <paramref name="count"/>.</summary>
    public void PickUp4Card(int count)
    {
        var deal = Stage.Tweens.Sequence();
        for (var i = 0; i < DealGroup && cardList.Count < count; i++)
        {
            var tile = CreateCard().Transform;
            var place = tile.LocalPosition;
            tile.LocalPosition += new Vector3(0, 0, CardManager.GetCardSize(false).Z * Scale);
            deal.Join(Tween.MoveLocal(tile, place, DealTime));
        }
        if (cardList.Count < count)
            deal.AppendCallback(() => PickUp4Card(count));
        AddSequence(deal);
        App.SocketMessageHandler.LockByTime(DealTime);
    }

    public override void DoPickup(Push_Desk_NewPickupCardOthersInfo? data)
    {
        Log.Debug("new DoPickup left ");
        CreateCard();
    }

    public override void DoPutdown(int sid, float time, int outIndex)
    {
        Log.Debug("new DoPickup left DoPutdown");
        if (GameUtils.GetHomeType() == HomeType.REPLAY || cardList.Count == 0)
            return;
        CardManager.Instance.RecycleCard3D(cardList[^1]);
        cardList.RemoveAt(cardList.Count - 1);
    }

    public override void OrderHandCard()
    {
        for (var i = 0; i < cardList.Count; i++)
            cardList[i].Transform.LocalPosition = GetCardPos(i);
    }
}
