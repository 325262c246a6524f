namespace Lumora.TableServer;

/// <summary>A finished round as stored for statistics, the record windows and replays.</summary>
/// <param name="HomeType">A <see cref="Play.RoomKind"/>.</param>
/// <param name="Replay">An <c>SRI</c> in its plain form.</param>
/// <param name="CoinRecord">A <c>Game_Coin_Record</c> without the journals, which the seats hold; coin rooms only.</param>
public sealed record PlayedRound(
    long BattleId,
    int RoundNumber,
    int HomeId,
    int HomeType,
    int Category,
    int ServerId,
    long OwnerUid,
    long Started,
    long Ended,
    string HomeConfig,
    string FanConfig,
    IReadOnlyList<PlayedSeat> Seats,
    byte[] Replay,
    byte[] CoinRecord
);
