using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The end of a round in every game type: the next dealer, the result message and the stored record.</summary>
sealed partial class Round
{
    enum EndType
    {
        OnDiscard = 1,
        SelfDrawn = 2,
        WallEmpty = 3,
    }

    EndType HowItEnded =>
        lastWin is null ? EndType.WallEmpty
        : lastWin.SelfDrawn ? EndType.SelfDrawn
        : EndType.OnDiscard;
    long Duration => (room.Loop.Now - startedAt) / 1000;

    void EndDrawn()
    {
        if (rules.Family == Family.Guangdong)
            EndGuangdongDrawn();
        else
            EndSichuan(wallEmpty: true);
    }

    void End(Push_Desk_RoundEndInfo record)
    {
        Abandon();
        foreach (var clock in rechargeClocks.Values)
            clock.Dispose();
        record.BasePoint = Records.Narrow(room.BasePoint);
        result = record;

        var nextDealer = Rules.Dealer.Next(
            rules,
            Dealer.Index,
            winners.ConvertAll(seat => seat.Index),
            lastWin is { SelfDrawn: false } ? lastWin.From.Index : -1
        );
        CountForSummary();
        room.RoundEnded(
            new RoundOutcome(
                record,
                seats[nextDealer].Uid,
                seats.ToDictionary(seat => seat.Uid, seat => Records.Narrow(Income(seat))),
                Balances
            )
        );
        if (Replay.IsKept)
            room.Keep(Recorded());
    }

    void CountForSummary()
    {
        foreach (var win in allWins)
        foreach (var (seat, _) in win.Winners)
        {
            if (win.SelfDrawn)
                seat.Player.Tally.SelfDrawn++;
            else if (win.RobbedKong)
                seat.Player.Tally.RobbedKong++;
            else
                seat.Player.Tally.OnDiscard++;
            if (!win.SelfDrawn)
                win.From.Player.Tally.Fed++;
        }
    }
}

/// <summary>What a room needs to know of a round that is over.</summary>
/// <param name="Result">The push for the players; the room adds what concerns the match.</param>
/// <param name="Balances">Reads everybody's new balance, which the client expects right behind the result.</param>
sealed record RoundOutcome(
    Push_Desk_RoundEndInfo Result,
    long NextDealer,
    IReadOnlyDictionary<long, int> Points,
    Func<Push_Desk_CoinUpdate> Balances
);
