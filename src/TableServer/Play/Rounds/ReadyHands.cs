using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The ready-hand analysis, sent privately to a player after every change of the hand.</summary>
sealed class ReadyHands(Room room, Board board, Replay replay)
{
    /// <summary>The value that lets the client update the panel of waits where it is open; with any other it closes.</summary>
    const int KeepsPanelOpen = 2;

    /// <summary>Stands in place of a discarded kind for the waits of a hand as it is.</summary>
    const int NoDiscard = 0;

    /// <summary>The waits that each player knows.</summary>
    readonly Dictionary<Seat, Bean_Desk_HandCardTingInfo> told = [];

    /// <summary>Whether the player has seen his waits in this round: nobody does before his first discard.</summary>
    public bool HasTold(Seat seat) => told.ContainsKey(seat);

    /// <summary>Before a discard: sends the waits that each possible discard would leave.</summary>
    public void TellReadiness(Seat seat)
    {
        if (!seat.Player.IsRobot)
            Tell(seat, Readiness(seat));
    }

    /// <summary>After a discard: sends the tiles that the hand now waits on.</summary>
    public void TellWaits(Seat seat)
    {
        if (seat.Player.IsRobot)
            return;
        var waits = told[seat] = Waits(seat);
        replay.NoteReady(seat, IsReady(waits));
        Tell(seat, waits);
    }

    /// <summary>
    /// After a player has laid tiles open: tells the others who wait how many are left for them now, and what they are worth. Whoever
    /// sees no difference gets no message.
    /// </summary>
    public void TellOthers(Seat player)
    {
        foreach (var seat in board.Seats)
        {
            if (seat == player || seat.MustDiscard || !told.TryGetValue(seat, out var known) || !IsReady(known))
                continue;
            var waits = Waits(seat);
            if (waits.TingListMap.Equals(known.TingListMap) && waits.TingAllListMap.Equals(known.TingAllListMap))
                continue;
            waits.UpdateType = KeepsPanelOpen;
            told[seat] = waits;
            Tell(seat, waits);
        }
    }

    static bool IsReady(Bean_Desk_HandCardTingInfo waits) =>
        waits.TingListMap.ContainsKey(NoDiscard) || waits.TingAllInfoMap.ContainsKey(NoDiscard);

    void Tell(Seat seat, Bean_Desk_HandCardTingInfo info) =>
        room.Tell(seat.Player, new() { PushDeskHandCardTingInfo = new() { BeanDeskHandCardTingInfo = info } });

    public Bean_Desk_HandCardTingInfo Readiness(Seat seat)
    {
        var info = new Bean_Desk_HandCardTingInfo { UpdateType = UpdateType(seat) };
        if (seat.IsLocked)
            return info;
        var hand = board.HandOf(seat) with { ReadySinceDeal = false };
        var ready = board.Judge.ReadyDiscards(hand);
        if (ready.Count == 0)
            return info;
        var unseen = board.Unseen(seat);
        foreach (var (cid, waits) in ready)
        {
            // What a win is worth can depend on the discard itself.
            var after = board.HandAfter(seat, seat.Hand.Find(piece => piece.Cid == cid));
            var same = !after.ReadySinceDeal && after.LastCopies == hand.LastCopies;
            Add(info, cid, same ? waits : board.Judge.Waits(after), unseen);
        }
        return info;
    }

    /// <param name="seat">The seat whose hand is analysed.</param>
    /// <param name="without">A tile to leave out, such as the one just drawn.</param>
    public Bean_Desk_HandCardTingInfo Waits(Seat seat, Piece? without = null)
    {
        var info = new Bean_Desk_HandCardTingInfo { IsLastTing = true, UpdateType = UpdateType(seat) };
        if (seat.IsOut)
            return info; // a player who is out of the round has no waits
        var waits = board.Judge.Waits(board.HandOf(seat, without));
        if (waits.Count > 0)
            Add(info, NoDiscard, waits, board.Unseen(seat));
        return info;
    }

    /// <summary>In the crazy games a winner plays on and can win again.</summary>
    int UpdateType(Seat seat) => board.Rules.Family == Family.Crazy && seat.Won.Count > 0 ? KeepsPanelOpen : 0;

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
            entry.AllFanDetail.AddRange(wait.Fans.Select(ToProtocol.Fan));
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

    /// <summary>
    /// The hand in the client's notation after discarding a tile of this kind (0: no discard), and how many of each wait the wall holds.
    /// </summary>
    public (string Hand, IDictionary<int, int> Left)? Check(Player player, int discard)
    {
        var seat = board.SeatOf(player)!;
        Piece? gone = null;
        if (discard != NoDiscard)
            gone = seat.Hand.Where(piece => piece.Cid == discard).Cast<Piece?>().FirstOrDefault();
        else if (seat.MustDiscard)
            gone = seat.Hand.MaxBy(board.Wall.LeftAs); // the request names no tile, and means the newest one
        var holding = seat.Holding(gone);
        if (holding.Concealed.Count % 3 != 1)
            return null;
        var wall = board.Wall.Rest.ToArray();
        var left = board.Judge.Waits(holding).ToDictionary(wait => wait.Cid, wait => wall.Count(piece => piece.Cid == wait.Cid));
        return (string.Concat(holding.Concealed.Select(cid => $"_{cid}")), left);
    }
}
