using Lumora.TableServer.Accounts;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Which coin rounds have been doubled or refunded. Each is once at most, whether by a video or by cards.</summary>
sealed class PaidRounds(AccountStore accounts)
{
    /// <summary>The account note with the number of the last round that was paid.</summary>
    const string Note = "lastGift";

    /// <summary>A player's coin change in a round. 0 for bean rounds: beans are worth far less and must not be refunded as coins.</summary>
    public static long CoinChange(KeptRound? round, long uid) =>
        round is null || GameRules.UsesBeans((GameType)round.Category) ? 0 : round.Changes.GetValueOrDefault(uid);

    /// <summary>Whether this round or a later one has been paid.</summary>
    public bool Contains(long uid, KeptRound round) => Contains(uid, round.BattleId, round.RoundNumber);

    public bool Contains(long uid, long battle, int round) => accounts.Find(uid)!.Note(Note, 0L) >= Number(battle, round);

    public void Add(long uid, KeptRound round) => accounts.SetNote(uid, Note, Number(round.BattleId, round.RoundNumber));

    // A sort key over all rounds; match ids only increase.
    static long Number(long battle, int round) => battle * 10_000 + round;
}
