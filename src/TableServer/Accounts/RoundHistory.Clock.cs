namespace Lumora.TableServer.Accounts;

/// <summary>Keeps the records through evenings on which the clock was wrong, ahead or behind. Battle ids tell the true order.</summary>
public sealed partial class RoundHistory
{
    const long Day = LocalDay.Milliseconds;

    /// <summary>Records can be asked for during this time, in milliseconds.</summary>
    const long Kept = 31 * Day;

    /// <summary>The third last day with a round, as a Unix time. By then the clock has gone on for some days, and is believed.</summary>
    long TrustedTime =>
        database.Number("SELECT DISTINCT ended / $1 FROM rounds ORDER BY 1 DESC LIMIT 1 OFFSET $2", Day, AccountStore.DaysToTrustClock - 1)
        * Day;

    /// <summary>
    /// Runs at each start; the order of its steps matters. "moved" is how many milliseconds a round was moved back because it seemed to be
    /// from the future. For example, the clock falls from day 100 to day 50: older rounds are moved to day 50, and moved = 50 days. Once the
    /// clock is right they go back, and what was played on "day 50" is put behind them.
    /// </summary>
    void CorrectTimes()
    {
        // The clock was behind when these were moved, and is right again.
        database.Run(
            "UPDATE rounds SET started = started + moved, ended = ended + moved, moved = 0 WHERE moved > 0 AND ended + moved <= $1",
            loop.Now
        );
        // Whoever has played on three days since believes the clock: what is older stays where it is.
        database.Run("UPDATE rounds SET moved = 0 WHERE ended < $1", TrustedTime);
        // No record is from the future: those count as played just now, a second apart, since clients ask for a round by its time.
        database.Run(
            """
            UPDATE rounds SET started = started - rounds.ended + past.ended, moved = moved + rounds.ended - past.ended, ended = past.ended
            FROM (
                SELECT battle, round, $1 + 1000 - 1000 * row_number() OVER (ORDER BY battle DESC, round DESC) AS ended
                FROM rounds WHERE ended > $1) AS past
            WHERE (rounds.battle, rounds.round) = (past.battle, past.round)
            """,
            loop.Now
        );
        // What was played while the clock was behind follows the rounds before it.
        database.Run(
            """
            UPDATE rounds SET started = started + lag, ended = ended + lag FROM (
                SELECT battle, round, max(latest - ended) OVER () + 1000 AS lag FROM (
                    SELECT battle, round, ended, max(ended) OVER (ORDER BY battle, round) AS latest FROM rounds)
                WHERE ended < latest - $1) AS late
            WHERE (rounds.battle, rounds.round) = (late.battle, late.round)
            """,
            Day
        );
    }

    void DeleteOld()
    {
        var oldest = TrustedTime - Kept;
        database.Run("DELETE FROM seats WHERE battle IN (SELECT battle FROM rounds WHERE ended < $1)", oldest);
        database.Run("DELETE FROM rounds WHERE ended < $1", oldest);
    }
}
