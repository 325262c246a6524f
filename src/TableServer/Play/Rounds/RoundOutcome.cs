using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>What a room needs to know of a round that is over.</summary>
/// <param name="Result">The push for the players; the room adds what concerns the match.</param>
/// <param name="Balances">Reads everybody's new balance, which the client expects right behind the result.</param>
sealed record RoundOutcome(
    Push_Desk_RoundEndInfo Result,
    long NextDealer,
    IReadOnlyDictionary<long, int> Points,
    Func<Push_Desk_CoinUpdate> Balances
);
