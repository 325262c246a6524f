/*
 * Applies one recorded hand move to the table model and, in play, to the views. ApplyMove picks
 * Draw, Discard or Meld by the move's action code. Each first writes what both modes share; then a
 * seek edits the hand map and returns, while play passes the move on to the views. Steps must be
 * applied in order: a claim searches the rivers that earlier discards filled, and an added kong
 * looks up an earlier pong. The field cur must already hold the step's index, since it numbers
 * drawn tiles and starts the search for later plays.
 */
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>
/// Draws, discards and melds of a replay. The hand views show the model's own tile maps and change them as they play, so only a
/// seek changes a hand here; rivers and melds go into the model in both modes.
/// </summary>
public sealed partial class RecordManager
{
    /// <summary>Draws are numbered after the dealt tiles, so that a rebuilt hand lays the newest tile apart.</summary>
    const int FirstDraw = 100;

    void ApplyMove(Step step, HI move)
    {
        switch ((ActionType)move.Lt)
        {
            case ActionType.Unknown:
                Log.Debug("过");
                if (!step.IsData)
                    ShowChoice(step, move);
                break;
            // A win moves no tile here; the table's final state comes from the round's end.
            case ActionType.Ron or ActionType.Tumo:
                ShowChoice(step, move);
                break;
            case ActionType.Order:
                Draw(step, move);
                break;
            case ActionType.Put:
                ShowChoice(step, move);
                Discard(step, move);
                break;
            case var action when MeldOf(action) is { } type:
                ShowChoice(step, move);
                Meld(step, type, move.Pk);
                break;
        }
    }

    /// <summary>
    /// Null means "not a meld". PauseAfterMove asks this too, so a kind added here changes both the
    /// dispatch and the replay's timing.
    /// </summary>
    internal static FuuroType? MeldOf(ActionType action) =>
        action switch
        {
            ActionType.Chii => FuuroType.Chii,
            ActionType.Pon => FuuroType.Pong,
            ActionType.MinKong => FuuroType.MinKong,
            ActionType.AnKong => FuuroType.AnKong,
            ActionType.KaKong => FuuroType.KaKong,
            _ => null,
        };

    /// <summary>
    /// Hiding the tile choice also cancels a kong choice still waiting for its delay, which would
    /// otherwise open after the move was made.
    /// </summary>
    static void ShowChoice(Step step, HI move)
    {
        Player?.HideActionPanel(step.Seat, move.Lt);
        Player?.HideCardSelectPanel();
    }

    /// <summary>
    /// A player without a hand gets a fresh empty map, so callers need no null check, but what they
    /// write to it does not reach the model.
    /// </summary>
    static MapField<int, Bean_Card_HandCardInfo> HandOf(Step step) =>
        step.Model.handCardMap?.GetValueOrDefault(step.Uid)?.HandCardMap ?? [];

    void Draw(Step step, HI move)
    {
        // At step 7 the tile gets number 107, so a later draw has a higher number than an earlier
        // one.
        var tile = HandTile(move.Vl, step.Uid, FirstDraw + cur);
        var wall = step.Model.wallInfo!;
        wall.RemainCardNum = move.Rc;
        Player?.HideAllActionPanel();
        if (step.IsData)
        {
            HandOf(step)[tile.Sid] = tile;
            return;
        }
        View?.DoPickup(new Push_Desk_NewPickupCardInfo { BeanCardHandCardInfo = tile, WallInfo = wall }, step.Seat, false, true);
        Overlay?.wallCount.Show(move.Rc);
    }

    static void Discard(Step step, HI move)
    {
        var cid = KindOf(move.Vl);
        var tile = new Bean_Card_RiverCardInfo
        {
            Sid = move.Vl,
            Cid = cid,
            Type = App.CommonUtils.CidToType(cid),
            Uid = step.Uid,
        };
        var rivers = step.Model.riverInfo!;
        if (!rivers.PartnerRiverMap.TryGetValue(step.Uid, out var river))
            rivers.PartnerRiverMap[step.Uid] = river = new();
        river.RiverCardList.Add(tile);
        rivers.LastRiverCardInfo = tile;
        // Rc depends on the move: tiles left in the wall for a draw, the red dragon count for a
        // discard. The count replaces the stored one, and zero leaves that untouched.
        if (move.Rc >= 1)
            (step.Model.redDragonCountMap ??= [])[step.Uid] = move.Rc;
        if (step.IsData)
        {
            HandOf(step).Remove(tile.Sid);
            Log.Debug($"进入牌河：{cid} sid：{tile.Sid}");
            return;
        }
        var push = new Push_Desk_NewPutdownCardInfo
        {
            BeanCardRiverCardInfo = tile,
            BeanCardHandCardLineInfo = LaidAsideTiles.IsLaidAside(cid) ? new() { RedDragonCnt = move.Rc } : null,
        };
        View?.DoPutDown(push, false);
        Overlay?.laidAside.DoPutDown(push);
    }

    void Meld(Step step, FuuroType type, SimPK tiles)
    {
        var (model, uid, seat, isData) = step;
        if (!model.fuuroInfo.TryGetValue(uid, out var melds))
            model.fuuroInfo[uid] = melds = [];
        // An added kong is recorded by its kind alone, in Scid. A chii's claimed tile carries
        // owner 0, unlike the two from the hand.
        var key = type == FuuroType.KaKong ? new() { Cid = tiles.Scid, Uid = uid } : HandTile(tiles.Rsid, type == FuuroType.Chii ? 0 : uid);
        var discarder = type is FuuroType.AnKong or FuuroType.KaKong ? null : TakeFromRiver(model, tiles.Rsid);
        var pong =
            type == FuuroType.KaKong
                ? melds.LastOrDefault(earlier => earlier.Type == (int)FuuroType.Pong && earlier.CardList[0].Cid == key.Cid)
                : null;
        // The giver is the river's owner for a claimed tile, the pong's giver for an added kong,
        // and otherwise the player.
        var meld = new Bean_Card_FuuroCardInfo
        {
            Uid = uid,
            Type = (int)type,
            PutdownSid = tiles.Rsid,
            PutdownUid = discarder ?? pong?.PutdownUid ?? uid,
            CardList = { key },
        };
        var hand = HandOf(step);
        // A chii names both its hand tiles; for other melds the map's order decides, so it is
        // arranged before tiles are taken.
        if (type == FuuroType.Chii)
            meld.CardList.Add([HandTile(tiles.Scid, uid), HandTile(tiles.Morescid, uid)]);
        else
            KeepTilesNamedLater(hand, key.Cid);
        melds.Add(meld);
        if (isData)
        {
            // Copied to an array first, because the loop below removes from the map being read.
            int[] taken =
                type == FuuroType.Chii
                    ? [tiles.Scid, tiles.Morescid]
                    : [.. hand.Keys.Where(sid => KindOf(sid) == key.Cid).Take(GameView.TilesFromHand(type))];
            foreach (var sid in taken)
                hand.Remove(sid);
            return;
        }
        View?.ClearFuuro(seat);
        var from = discarder is { } other ? model.GetPlayerRelativeDirection(other) : Direction.Unknown;
        foreach (var shown in melds)
            View?.NewFuuro(seat, shown, ReferenceEquals(shown, meld), ReferenceEquals(shown, meld), from);
    }

    /// <summary>Removes a claimed tile from its river and returns that river's owner.</summary>
    static long? TakeFromRiver(GameModel model, int sid)
    {
        // The record names only the tile, so its discarder is found by searching the rivers,
        // newest tile first.
        foreach (var (uid, river) in model.riverInfo!.PartnerRiverMap)
            if (river.RiverCardList.LastOrDefault(tile => tile.Sid == sid) is { } claimed)
            {
                river.RiverCardList.Remove(claimed);
                Log.Debug($"移除牌河sid:{sid}");
                return uid;
            }
        return null;
    }

    /// <summary>
    /// A recorded pong does not say which two of three identical tiles it used, and the first two in the hand's map are taken. A tile
    /// that a later step plays must stay, so it is moved to the end of the map.
    /// </summary>
    void KeepTilesNamedLater(MapField<int, Bean_Card_HandCardInfo> hand, int cid)
    {
        // With 11, 12 and 13 in hand and 11 discarded later, the order becomes 12, 13, 11, and a
        // pong takes 12 and 13.
        foreach (var tile in hand.Values.Where(tile => tile.Cid == cid && IsPlayedLater(tile.Sid)).ToArray())
        {
            hand.Remove(tile.Sid);
            hand[tile.Sid] = tile;
        }
    }

    /// <summary>
    /// Looks only past the current step, at discards and at the hand tiles of a chii, whoever makes
    /// the move.
    /// </summary>
    bool IsPlayedLater(int sid) =>
        origin
            .Skip(cur + 1)
            .Any(later =>
                later.Hi is { } move
                && (
                    move.Lt == (int)ActionType.Put && move.Vl == sid
                    || move is { Lt: (int)ActionType.Chii, Pk: { } run } && (run.Scid == sid || run.Morescid == sid)
                )
            );
}
