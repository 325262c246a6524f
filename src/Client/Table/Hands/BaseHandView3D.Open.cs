using System.Numerics;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>Open hands: declared open during the round, shown in a replay, or revealed at the round's end.</summary>
public partial class BaseHandView3D
{
    /// <summary>How far a winner's tiles slide back before they fall, in their thickness. Farther, the local player's would leave the picture.</summary>
    const float PulledBack = 1.4f;

    public override void ShowMingPai(MapField<int, Bean_Card_HandCardInfo> HandCardMap)
    {
        IsMingPai = true;
        ShowOpenCards(HandCardMap, null, false);
    }

    public override void ShowOpenCards(MapField<int, Bean_Card_HandCardInfo> handCards, Bean_Card_HandCardInfo? insertCardInfo, bool isAni)
    {
        const float winningTileTime = 0.3f;
        openCards = handCards;
        var drawn = HandSize.HasExtraTile(cardList.Count) ? cardList[^1].Transform.World : default(Matrix4x4?);
        Clear();
        var order = OrderOpenHand(handCards, ref insertCardInfo);
        var poses = new List<Vector3>();
        foreach (var tile in order)
        {
            var place = GetCardPos(cardList.Count) - Lowered;
            var card = Lay(tile, place);
            if (!isAni || !Stands(insertCardInfo != null))
                continue;
            if (insertCardInfo != null && (cardList.Count == 1 || cardList.Count == order.Count))
                poses.Add(card.Transform.Position);
            Fall(card, place, insertCardInfo != null);
        }
        if (insertCardInfo != null)
        {
            var winning = Lay(insertCardInfo, GetCardPos(cardList.Count + 0.5f) - Lowered);
            if (isAni)
            {
                Table3D?.AddHuEffect(winning.Transform.Position, x: 0, y: 0, isScreenPos: true);
                if ((Table3D?.TakeFromRiver(insertCardInfo) ?? drawn) is { } seen)
                    AddSequence(Stage.Tweens.Play(TileTravel.From(winning, seen, winningTileTime, new(0, 0.1f, 0))));
            }
        }
        if (isAni && poses.Count > 0 && Table3D is { } table)
            MarkAfter(table.handController.ShowOpenCard(direction, poses, delayTime: 1));
    }

    /// <summary>The marks of wild tiles are drawn over the 3D picture, so they would shine through the arms that open the hand.</summary>
    void MarkAfter(float seconds)
    {
        foreach (var card in cardList)
            card.HideGhostFlag();
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(seconds)
                .Set(() =>
                {
                    foreach (var card in cardList)
                        card.CheckGhostFlag();
                })
        );
    }

    public override void MarkWinningTile()
    {
        if (cardList.Count > 0)
            cardList[^1].Edge = 1;
    }

    BaseCard3D Lay(Bean_Card_HandCardInfo tile, Vector3 place)
    {
        var card = CardManager.Instance.BuildCard3d(true);
        card.Transform.SetParent(GetOpenCardRoot());
        card.Transform.LocalRotation = GetOpenCardRotation();
        card.Transform.LocalPosition = place;
        card.SetCardInfo(tile);
        card.SetLayer(LayerTag.Card);
        cardList.Add(card);
        Laid(tile);
        return card;
    }

    /// <summary>Whether the tiles still stand when the hand begins to open.</summary>
    protected virtual bool Stands(bool won) => true;

    /// <summary>A tile has been laid open.</summary>
    protected virtual void Laid(Bean_Card_HandCardInfo tile) { }

    /// <summary>Tips standing tiles over. A winner's tiles wait until the winning tile has been shown, and slide back first.</summary>
    void Fall(BaseCard3D card, Vector3 place, bool won)
    {
        const float untilShown = 1.3f,
            slideTime = 0.3f,
            fallTime = 0.2f;
        var t = card.Transform;
        // A hand that was played open lies face up already and does not stand up again.
        t.LocalRotation = GetCardRotation();
        var start = t.LocalPosition = t.LocalRotation.X == 0 ? place + Lowered : place;
        var fall = Stage.Tweens.Sequence();
        if (won)
            fall.AppendInterval(untilShown)
                .Append(Tween.MoveLocal(t, start + GameUtils.GetDirctionDelta(direction, 0, PulledBack * Size.Z), slideTime));
        fall.Append(Tween.MoveLocal(t, place, fallTime)).Join(Tween.Rotate(t, GetOpenCardRotation(), fallTime));
        AddSequence(fall);
    }
}
