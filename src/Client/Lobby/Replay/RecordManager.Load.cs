/*
 * Sets the table model to the start of a recorded round, both when a replay opens and when a seek
 * rebuilds it. Parser fills in the room, dice and wall, clears what a live round left, and then
 * seats the players, deals, lays tiles aside and turns up the wild tiles. The order matters:
 * SeatPlayers fills dwMap, through which the later steps turn a wind into a uid, and LayAside
 * creates the river that TurnUpWildTiles writes to. BuildFrames gets the record last, when the
 * model is complete.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>Fills the table model with the start of the recorded round.</summary>
public sealed partial class RecordManager
{
    /// <summary>
    /// Rdn gives only a number per wind, so LayAside repeats the first kind that many times. A
    /// first Gid value above the second is not taken for an indicator.
    /// </summary>
    const int RedDragonKind = 35,
        LastIndicatorKind = 39;

    /// <summary>Stands for the indicator tile, of which only the kind is recorded.</summary>
    const int Indicator = -1;

    /// <param name="isBack">The same replay is rebuilt for a seek: the players and their names stay.</param>
    public void Parser(bool isBack)
    {
        // Without a recorded start or a model nothing is changed.
        if (msg is not { Rb: { } start } record || Model is not { } model)
            return;
        Log.Debug($"RecordManager :: this.msg :: {LogText.Of(record)}");
        var session = PlayerInfoMgr.Instance.curServerConfigInfo ??= new();
        // Read before the room is marked as a replay and the category is overwritten below. A seek
        // skips it, as the session then holds the replay's own category.
        if (!isBack && GameUtils.GetHomeType() != HomeType.REPLAY)
            lastCategory = session.category;
        // Do not carry over the rules of the room played last.
        var room = model.homeInfo = isBack && model.homeInfo != null ? model.homeInfo : new();
        (room.HomeId, room.HomeType) = (start.Hid, (int)HomeType.REPLAY);
        session.category = room.Category = start.Cid;
        totalNum = start.Tn;
        model.roundInfo = new() { RoundNum = start.Rn, DealerUid = start.Did };
        model.diceInfo = new()
        {
            DealerUid = start.Did,
            DiceInfo = new() { Point1 = start.Din.ElementAtOrDefault(0), Point2 = start.Din.ElementAtOrDefault(1) },
        };
        model.wallInfo = new() { OriginCardNum = start.On, RemainCardNum = start.Rmn };
        ForgetLiveRound(model);
        SeatPlayers(model, room, start, isBack);
        DealHands(model, start);
        LayAside(model, start);
        TurnUpWildTiles(model, start);
        BuildFrames(record);
    }

    /// <summary>A round that was left midway has set these, and the table's views read them.</summary>
    static void ForgetLiveRound(GameModel model)
    {
        (model.handCardTingInfo, model.lastTingInfo, model.MingPaiHandCardMaps, model.guoHuCountMap) = (null, null, null, null);
        (model.offlineDisbandInfo, model.huScore, model.roundStatus) = (null, 0, ERoundStatus.Idle);
        model.MingPaiDirList.Clear();
        model.readyList.Clear();
        PlayerInfoMgr.Instance.isReloadStatus = PlayerInfoMgr.Instance.isInResult = false;
        GameUtils.showFrontHandGhost = true;
    }

    void SeatPlayers(GameModel model, Bean_Home_HomeInfo room, HRB start, bool isBack)
    {
        // A seek keeps the partner list and the joined players, and only the loops below run
        // again.
        if (!isBack)
        {
            dwMap.Clear();
            model.partnerList = [.. start.Pl.Select(player => new Bean_Desk_PartnerInfo { Uid = player.Uid })];
            foreach (var player in start.Pl)
                room.JoinPlayerMap[player.Dw] = new() { Uid = player.Uid };
            // Each uid is followed by a comma, the last one too: 11 and 12 give "11,12,".
            uids = string.Concat(start.Pl.Select(player => $"{player.Uid},"));
        }
        foreach (var player in start.Pl)
        {
            dwMap[player.Dw] = player.Uid;
            // Oid is matched against Dw and not against Uid, so the owner's uid has to be found
            // here.
            if (player.Dw == start.Oid)
                room.OwnerUid = player.Uid;
            // Also puts points and flags back to the round's start after a seek. A player without
            // partner information is passed over.
            if (model.GetPartnerInfo(player.Uid) is { } seat)
                (seat.DoorWind, seat.PointNum, seat.IsTrust, seat.IsAuto) = (player.Dw, player.Pt, false, false);
        }
        foreach (var player in room.JoinPlayerMap.Values)
            player.Status = 0;
    }

    void DealHands(GameModel model, HRB start)
    {
        model.handCardMap = [];
        model.handCardNumInfo = [];
        foreach (var (wind, dealt) in start.Hif)
        {
            var uid = dwMap[wind];
            // An entry in Fif decides even when its list is empty; only without one does the
            // number in Rdn count, or 0 if that is missing too. Two flowers and an Rdn of 1 give
            // 2.
            var hand = model.handCardMap[uid] = new()
            {
                Uid = uid,
                RedDragonCnt = start.Fif.TryGetValue(wind, out var flowers) ? flowers.Sid.Count : start.Rdn.GetValueOrDefault(wind),
            };
            // The position in the dealt list becomes Wid, so the recorded order survives the map,
            // which is keyed by sid.
            foreach (var (place, sid) in dealt.Sid.Index())
                hand.HandCardMap[sid] = HandTile(sid, uid, place);
            model.handCardNumInfo[uid] = dealt.Sid.Count;
        }
    }

    /// <summary>Moves the dealt red dragons or flowers into the rivers.</summary>
    void LayAside(GameModel model, HRB start)
    {
        model.riverInfo = new();
        model.fuuroInfo.Clear();
        model.redDragonCountMap = [];
        foreach (var (wind, count) in start.Rdn)
            Lay(dwMap[wind], [.. Enumerable.Repeat(RedDragonKind, count)]);
        // Runs after the red dragons, and Lay replaces a river whole, so a wind found in both ends
        // with its flowers, as in DealHands.
        foreach (var (wind, flowers) in start.Fif)
            Lay(dwMap[wind], [.. flowers.Sid.Select(KindOf)]);

        void Lay(long uid, int[] kinds)
        {
            FillRiver(model, uid, kinds);
            model.redDragonCountMap[uid] = kinds.Length;
        }
    }

    /// <summary>Of several values the first is the indicator tile, unless it is a flower.</summary>
    static void TurnUpWildTiles(GameModel model, HRB start)
    {
        // Needs at least two values. [12, 13] makes 12 the indicator and 13 wild; [12] alone makes
        // 12 wild; [41, 42] has no indicator and makes both wild.
        var hasIndicator = start.Gid is [<= LastIndicatorKind, _, ..];
        if (hasIndicator)
        {
            FillRiver(model, start.Did, [start.Gid[0]], Indicator);
            model.wallInfo!.GhostTipInfo = new() { Cid = start.Gid[0], Sid = Indicator };
        }
        // Parser has just created wallInfo, so the list does not grow with each seek.
        model.wallInfo!.GhostList.AddRange(start.Gid.Skip(hasIndicator ? 1 : 0));
    }

    /// <summary>
    /// Replaces the player's whole river. The tiles share one sid, 0 for those laid aside and -1
    /// for the indicator, so they cannot be told apart by it.
    /// </summary>
    static void FillRiver(GameModel model, long uid, int[] kinds, int sid = 0) =>
        model.riverInfo!.PartnerRiverMap[uid] = new()
        {
            RiverCardList =
            {
                kinds.Select(cid => new Bean_Card_RiverCardInfo
                {
                    Cid = cid,
                    Sid = sid,
                    Uid = uid,
                }),
            },
        };

    static int KindOf(int sid) => App.CommonUtils.SidToCid(sid);

    /// <summary>
    /// Kind and type are worked out from the sid, the only thing recorded of a dealt tile.
    /// </summary>
    static Bean_Card_HandCardInfo HandTile(int sid, long uid, int order = 0) =>
        new()
        {
            Sid = sid,
            Cid = KindOf(sid),
            Type = App.CommonUtils.CidToType(KindOf(sid)),
            Uid = uid,
            Wid = order,
        };
}
