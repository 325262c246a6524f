using Lumora.TableServer;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>A plain player: keeps pairs and neighbours, discards loners, claims whatever he is offered, and never opens his hand.</summary>
class Beginner(long uid, ServerLoop loop) : IPlayerLink
{
    const int TimeToAct = 900;

    IReadOnlyList<int> wild = [];

    public Tables Tables { get; set; } = null!;
    public long Uid => uid;
    public bool Online => true;

    /// <summary>The end of the last round.</summary>
    public Push_Desk_RoundEndInfo? Result { get; private set; }

    public virtual void Send(PbMessage message)
    {
        if (message.ResHomeHomePlay is { } deal)
            wild = deal.WallInfo.GhostList;
        else if (message.PushDeskRoundEndInfo is { } result)
            Result = result;
        else if (AnswerTo(message) is { } answer)
            loop.After(TimeToAct, () => Act(answer));
    }

    Action<Round, Player>? AnswerTo(PbMessage message) =>
        message switch
        {
            { PushDeskActionPickupInfo: { } own } => (round, self) => round.AnswerOwnTurn(self, Best(own.ActionMap.Keys)),
            { PushDeskActionPollingInfo: { } claim } => (round, self) => round.AnswerClaim(self, Best(claim.ActionMap.Keys)),
            { PushDeskDoingSelectCardListInfo: { } choice } => (round, self) =>
                round.ChooseTiles(self, [choice.SelectCardList[0].SidList[0].Sid]),
            { PushDeskPutdownReady: { } ready } when ready.Uid == uid => (round, self) => round.Putdown(self, LeastUseful(SeatOf(round))),
            { PushDeskChangeCard: { } three } => (round, self) => round.TileExchange.Give(self, three.Info.RecommendSids),
            { PushDeskShortCard: not null } => (round, self) => round.MissingSuits.Name(self, ShortestSuit(SeatOf(round))),
            _ => null,
        };

    void Act(Action<Round, Player> answer)
    {
        if (Tables.RunningRound(uid) is { } round)
            answer(round, SeatOf(round).Player);
    }

    Seat SeatOf(Round round) => round.Seats.First(seat => seat.Uid == uid);

    /// <summary>A win before a kong, a kong before a pong, a pong before a chow.</summary>
    static Act Best(IEnumerable<int> offers) => (Act)offers.Max();

    static int ShortestSuit(Seat seat) => Enumerable.Range(1, 3).MinBy(suit => seat.Hand.Count(piece => Tile.SuitOf(piece.Cid) == suit));

    int LeastUseful(Seat seat)
    {
        var missing = seat.Hand.FindAll(piece => Tile.IsIn(piece.Cid, Tile.Suits[seat.MissingSuit]) && !wild.Contains(piece.Cid));
        var free = seat.Hand.FindAll(piece => !wild.Contains(piece.Cid));
        var choices =
            missing.Count > 0 ? missing
            : free.Count > 0 ? free
            // From an all-wild hand only the tile just drawn may go.
            : seat.Drawn is { } drawn ? [drawn]
            : seat.Hand;
        return choices.MinBy(piece => Company(seat, piece.Cid)).Sid;
    }

    /// <summary>How well a tile fits the others: equal ones count most, then neighbours, then tiles two steps away.</summary>
    static int Company(Seat seat, int cid)
    {
        var company = 4 * (seat.CountOf(cid) - 1);
        if (!Tile.IsSuited(cid))
            return company;
        foreach (var (step, worth) in (ReadOnlySpan<(int, int)>)[(-2, 1), (-1, 3), (1, 3), (2, 1)])
            if (Tile.IsSuited(cid + step) && Tile.SuitOf(cid + step) == Tile.SuitOf(cid) && seat.CountOf(cid + step) > 0)
                company += worth;
        return company;
    }
}
