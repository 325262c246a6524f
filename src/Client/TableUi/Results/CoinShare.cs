namespace Lumora.Client.TableUi;

/// <summary>What a seat won or lost in a coin round, in one form for all rule families.</summary>
public sealed record CoinShare(long Uid, int FanNum, long Coins)
{
    /// <summary>The losers held less than they owed.</summary>
    public bool WinOverHoldCoin { get; init; }

    /// <summary>The seat lost all that it held.</summary>
    public bool LoseOverHoldCoin { get; init; }

    /// <summary>A bonus on top.</summary>
    public long extraCoin { get; init; }

    /// <summary>The tiles that it won on.</summary>
    public IReadOnlyList<Bean_Card_HandCardInfo> Wins { get; init; } = [];

    public Bean_Desk_ResultItemInfo? Guangdong { get; init; }
    public Bean_Desk_SCMJ_ResultItemInfo? Sichuan { get; init; }

    /// <summary>What this seat won or paid for one horse of a player; null when that horse did not concern it.</summary>
    public Bean_Desk_HorseWinInfo? PaymentFor(long owner, int cid) =>
        Guangdong?.OpenHorseResult.LastOrDefault(payment => payment.SourceUid == owner && payment.Cid == cid);
}
