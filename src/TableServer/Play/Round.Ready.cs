using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The ready-hand analysis, sent privately to a player after every change of the hand.</summary>
sealed partial class Round
{
    /// <summary>Before a discard: sends the waits that each possible discard would leave.</summary>
    void TellReadiness(Seat seat)
    {
        if (seat.Player.IsRobot)
            return;
        Tell(seat, Readiness(seat));
    }

    /// <summary>After a discard: sends the tiles that the hand now waits on.</summary>
    void TellWaits(Seat seat)
    {
        if (seat.Player.IsRobot)
            return;
        var waits = Waits(seat);
        Replay.NoteReady(seat, waits.TingListMap.ContainsKey(0) || waits.TingAllInfoMap.ContainsKey(0));
        Tell(seat, waits);
    }

    void Tell(Seat seat, Bean_Desk_HandCardTingInfo info) =>
        room.Tell(seat.Player, new() { PushDeskHandCardTingInfo = new() { BeanDeskHandCardTingInfo = info } });

    Bean_Desk_HandCardTingInfo Readiness(Seat seat)
    {
        var info = new Bean_Desk_HandCardTingInfo { UpdateType = UpdateType(seat) };
        if (seat.IsLocked)
            return info;
        var ready = board.Judge.ReadyDiscards(seat.Holding(keptDeals: board.KeptDeals(seat)));
        if (ready.Count == 0)
            return info;
        var unseen = board.Unseen(seat);
        foreach (var (cid, waits) in ready)
            Add(info, cid, waits, unseen);
        return info;
    }

    /// <param name="seat">The seat whose hand is analysed.</param>
    /// <param name="without">A tile to leave out, such as the one just drawn.</param>
    Bean_Desk_HandCardTingInfo Waits(Seat seat, Piece? without = null)
    {
        var info = new Bean_Desk_HandCardTingInfo { IsLastTing = true, UpdateType = UpdateType(seat) };
        if (seat.IsOut)
            return info; // a player who is out of the round has no waits
        var waits = board.Judge.Waits(seat.Holding(without, board.KeptDeals(seat)));
        if (waits.Count > 0)
            Add(info, 0, waits, board.Unseen(seat));
        return info;
    }

    /// <summary>2 keeps the ready-hand panel open: in the crazy games a winner plays on and can win again.</summary>
    int UpdateType(Seat seat) => rules.Family == Family.Crazy && seat.Won.Count > 0 ? 2 : 0;

    void Add(Bean_Desk_HandCardTingInfo info, int discard, IReadOnlyList<Wait> waits, int[] unseen)
    {
        var list = new Bean_Card_Ting_List();
        foreach (var wait in waits)
        {
            var entry = new Bean_Card_TingInfo
            {
                Cid = wait.Cid,
                RemainCount = unseen[wait.Cid],
                Multi = wait.Total,
            };
            entry.AllFanDetail.AddRange(
                wait.Fans.Select(fan => new Bean_Desk_PerFanDetail
                {
                    FanType = fan.Id,
                    Point = fan.Point,
                    FanCount = fan.Count,
                })
            );
            list.BeanCardTingInfo.Add(entry);
        }
        if (waits.Count < board.Judge.DrawableKinds)
        {
            info.TingListMap[discard] = list;
            return;
        }
        info.TingAllListMap[discard] = list;
        info.TingAllInfoMap[discard] = new()
        {
            MinMulti = waits.Min(wait => wait.Total),
            MaxMulti = waits.Max(wait => wait.Total),
            AllCount = list.BeanCardTingInfo.Sum(entry => entry.RemainCount),
        };
    }

    public (Round, string, IDictionary<int, int>)? CheckWaits(Player player, int discard)
    {
        var seat = board.SeatOf(player)!;
        // When the player must discard and the request names no tile, it means the newest one.
        Piece? gone =
            discard == 0
                ? seat.MustDiscard
                    ? seat.Hand.MaxBy(wall.LeftAs)
                    : null
                : seat.Hand.Exists(piece => piece.Cid == discard)
                    ? seat.Hand.Find(piece => piece.Cid == discard)
                    : null;
        var holding = seat.Holding(gone);
        if (holding.Concealed.Count % 3 != 1)
            return null;
        var left = board.Judge.Waits(holding).ToDictionary(wait => wait.Cid, wait => WallTiles.Count(piece => piece.Cid == wait.Cid));
        return (this, string.Concat(holding.Concealed.Select(cid => $"_{cid}")), left);
    }

    /// <summary>The counts that the client's tile counter must show; it ignores other players' open hands.</summary>
    public int[] Unseen(long uid) => board.Unseen(seats.First(seat => seat.Uid == uid), seesOpenHands: false);
}
