using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Animates the drawn tile: its arrival in the hand, and its hop into place after the discard.</summary>
public sealed partial class FrontHandView3D
{
    public void DoPickup(Push_Desk_NewPickupCardInfo data)
    {
        if (data.BeanCardHandCardInfo is not { } drawn)
            return;
        var card = Join(drawn);
        if (Table3D is not { } table)
            return;
        if (
            CheckShowPickAction(drawn.Cid)
            && Overlay?.autoPlay.IsOn != true
            && !GameUtils.IsAreaScMj()
            && App.LocalStorage.GetBool(LocalStorageKey.HandOn)
        )
        {
            PlaceInHand? stood = table.DrawnFrom is { } wall ? new(table.cameras.TableToHand(wall), null) : null;
            var time = table.handController.GetHand(direction).ShowPickAction(drawn, Transform, card, stood);
            Pick(Stage.Tweens.Sequence().AppendInterval(time), card);
            App.SocketMessageHandler.LockByTime(time);
            return;
        }
        Fetch(card, table);
        table.OnUpdateView();
    }

    public void DoPickupInner(Bean_Card_HandCardInfo card) => Join(card);

    BaseCard3D Join(Bean_Card_HandCardInfo tile)
    {
        handCards[tile.Sid] = tile;
        if (HandSize.HasExtraTile(handCards.Count))
            maxCardInfo = tile;
        var card = GetCardObj(tile.Sid) ?? AddTile(tile);
        row.Remove(card);
        row.Add(card);
        card.Transform.LocalPosition = GetSlot(handCards.Count - 1 + Apart);
        App.MessageCenter.Dispatch(EventConst.SelectCard, upCard?.GetCardInfo() ?? tile);
        ability.DoPickupInner(tile);
        return card;
    }

    /// <summary>If the player is waiting for this tile or a neighbouring one, an arm reveals it slowly.</summary>
    static bool CheckShowPickAction(int cid)
    {
        if (Model?.handCardTingInfo is not { } ting)
            return false;
        return ting.TingAllInfoMap.Count > 0
            || ting.TingListMap.GetValueOrDefault(0)?.BeanCardTingInfo.Any(waited => Math.Abs(waited.Cid - cid) <= 1) == true;
    }

    /// <summary>Brings the drawn tile from the wall.</summary>
    void Fetch(BaseCard3D card, GameView3D table)
    {
        const float time = 0.25f;
        if (table.DrawnFrom is { } wall)
            Pick(fetching = Stage.Tweens.Play(TileTravel.From(card, table.cameras.TableToHand(wall), time)), card);
        if (!IsFriendRoom)
            App.SocketMessageHandler.LockByTime(GameUtils.IsAreaScMj() ? 0 : time);
    }

    Sequence? fetching;

    /// <summary>Friends need not wait for the drawn tile: a touch puts it into its place.</summary>
    void HurryFetch()
    {
        if (IsFriendRoom && fetching == pickSeq)
            EndPick();
    }

    BaseCard3D? picked;

    /// <summary>Touches wait until the tile has arrived.</summary>
    void Pick(Sequence motion, BaseCard3D card)
    {
        EndPick();
        (pickSeq, picked) = (motion, card);
        AddSequence(motion.AppendCallback(EndPick));
    }

    /// <summary>Ends the draw animation, finished or not, with the tile in its place.</summary>
    void EndPick()
    {
        if (pickSeq is not { } motion)
            return;
        pickSeq = null;
        motion.Complete();
        if (picked is not { Parked: false } card)
            return;
        card.Object.SetActive(true);
        card.Transform.LocalRotation = rotation;
        Lower(card);
    }

    /// <summary>Tiles that close the gap of a discard.</summary>
    readonly List<(BaseCard3D Tile, Sequence Motion)> inserting = [];

    /// <summary>Ends the motion of one tile, or of all.</summary>
    void EndInsert(BaseCard3D? tile = null)
    {
        foreach (var (moving, motion) in inserting)
            if (tile == null || tile == moving)
                motion.Complete();
        inserting.RemoveAll(static part => !part.Motion.IsActive);
    }

    void Insert(BaseCard3D tile, Sequence motion)
    {
        inserting.Add((tile, motion));
        AddSequence(motion);
    }

    /// <summary>Moves the drawn tile to its sorted place while the discard is still in the row; the others close the gap.</summary>
    public override void PlayInsert(int sid)
    {
        if (handCards.Count == 0 || row.Count < handCards.Count)
        {
            GameUtils.OnDataError();
            return;
        }
        EndPick();
        EndInsert();
        StopHover();
        var drawn = row[^1];
        if (GetCardObj(sid) is not { } leaving || leaving == drawn)
            return;
        if (upCard == drawn)
            UpCard = null; // the time ran out over it, and another tile goes
        var order = Ordered(handCards.Values.Where(tile => tile.Sid != sid));
        var (from, to) = (row.IndexOf(leaving), order.IndexOf(drawn.GetCardInfo()!.Sid));
        playWaitTimes++;
        // For how long the drawn tile rises or comes down, passes the others, or only moves up at the row's end; and the others close the gap.
        const float hopTime = 0.1f,
            passTime = 0.25f,
            moveUpTime = 0.3f,
            closeTime = 0.2f;
        var place = GetSlot(to);
        var hop = Stage.Tweens.Sequence();
        if (to < order.Count - 1)
        {
            hop.Append(Tween.MoveLocalY(drawn.Transform, place.Y + size.Y, hopTime));
            hop.Append(Tween.MoveLocalX(drawn.Transform, place.X, passTime).With(Eases.InOutSine)); // a wild tile passes the whole row
            hop.Append(Tween.MoveLocalY(drawn.Transform, place.Y, hopTime));
        }
        else
            hop.Append(Tween.MoveLocalX(drawn.Transform, place.X, moveUpTime));
        Insert(drawn, hop.Set(() => playWaitTimes = Math.Max(0, playWaitTimes - 1)));
        // The row is reordered now; the tiles are still moving there.
        row.RemoveAt(row.Count - 1);
        row.Insert(to > from ? to + 1 : to, drawn);
        for (int i = 0, slot = 0; i < row.Count; i++)
        {
            if (row[i] == leaving)
                continue;
            var x = GetSlot(slot++).X;
            if (row[i] != drawn && MathF.Abs(row[i].Transform.LocalPosition.X - x) > 1e-4f)
                Insert(row[i], Stage.Tweens.Play(Tween.MoveLocalX(row[i].Transform, x, closeTime)));
        }
    }
}
