namespace Lumora.Client.Table;

/// <summary>Why coins or points move. The protocol has another one of this name, for a single player's entry.</summary>
public enum CoinUpdateType
{
    CoinUpdateKong = 1,
    CoinUpdateFollowDealer = 2,
    CoinUpdateGameConsume = 3,
    CoinUpdateRoundEnd = 4,
    ReliefFundUpdate = 5,
    PointUpdateKong = 6,
    PointUpdateFollowDealer = 7,
    PointUpdateRoundEnd = 8,
    SystemPaid = 9,
    ShareDouble = 10,
    Hu = 11,
    ZiMo = 12,
    CoinUpdateHu = 13,
    CoinUpdateZiMo = 14,
}
