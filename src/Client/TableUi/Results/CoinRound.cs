using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>A finished coin round as its window shows it.</summary>
public sealed class CoinRound
{
    public EndType EndType { get; private init; }
    public long DealerUid { get; private init; }

    /// <summary>The coins that one multiple is worth.</summary>
    public long Stake { get; private init; }
    public IReadOnlyList<CoinShare> Shares { get; private init; } = [];
    public Bean_Desk_RoundItemInfo? Guangdong { get; private init; }
    public IReadOnlyDictionary<long, Bean_Card_HandCardLineInfo> Hands { get; private init; } =
        new Dictionary<long, Bean_Card_HandCardLineInfo>();
    public IReadOnlyDictionary<long, Push_Desk_PartnerFuuroInfo> Melds { get; private init; } =
        new Dictionary<long, Push_Desk_PartnerFuuroInfo>();

    /// <param name="end">What the server said at the end of the round.</param>
    /// <param name="category">The game that was played.</param>
    public static CoinRound Of(Push_Desk_RoundEndInfo end, int category)
    {
        var beans = GameUtils.IsBeanType(category);
        return end switch
        {
            { BeanDeskSCMJRoundItemInfo: { } sichuan } => Round(
                sichuan,
                sichuan.ResultList.Select(one => Share(one) with { Wins = one.WinCardInfo, Sichuan = one })
            ),
            { BeanDeskRoundItemInfo: { } guangdong } => Round(
                guangdong,
                guangdong.ResultList.Select(one => Share(one) with { Wins = one.WinCardInfo is { } tile ? [tile] : [], Guangdong = one })
            ),
            _ => new(),
        };

        CoinRound Round(IRoundResult result, IEnumerable<CoinShare> shares) =>
            new()
            {
                EndType = (EndType)result.EndType,
                DealerUid = result.DealerUid,
                Stake = end.BasePoint > 0 ? end.BasePoint : Room?.basePoint ?? 0,
                Guangdong = result as Bean_Desk_RoundItemInfo,
                Hands = result.HandCardInfoList,
                Melds = result.FuuroList,
                Shares = [.. shares],
            };

        // Bean amounts can overflow the older field.
        CoinShare Share(IPlayerResult one) =>
            new(one.Uid, one.FanNum, beans && one.ActualCoinIncome64 != 0 ? one.ActualCoinIncome64 : one.ActualCoinIncome)
            {
                WinOverHoldCoin = one.WinOverHoldCoin,
                LoseOverHoldCoin = one.LoseOverHoldCoin,
                extraCoin = one.ExtraCoin,
            };
    }

    /// <summary>Whether a Guangdong round was won on this seat's discard.</summary>
    public bool DiscardedWinningTile(CoinShare share) =>
        Guangdong != null && EndType == EndType.Ron && Shares.Any(other => other.Wins.Any(tile => tile.Uid == share.Uid));

    /// <summary>The label for how a seat won or what it is liable for; null when there is none.</summary>
    /// <returns>The words, and whether the seat may be glad of them.</returns>
    public (string Words, bool Glad)? Mark(CoinShare share)
    {
        if (Guangdong is not { } round)
            return null;
        (string, bool)? mark = null;
        if (EndType == EndType.Ron)
        {
            if (share.Wins.Count > 0)
                mark = (round.RobbedKong ? "抢杠胡" : "吃胡", true);
            else if (DiscardedWinningTile(share))
                mark = (GameUtils.GaveTile(round.RobbedKong), false);
        }
        if (share.Uid == round.Contractor)
            return (Contract)round.ContractType switch
            {
                Contract.TwelveTiles => ("落地承包", false),
                Contract.RobbedKong => ("抢杠承包", false),
                Contract.KongBloom => ("杠爆承包", false),
                _ => mark,
            };
        return EndType == EndType.Tumo && share.Wins.Count > 0 ? ("自摸", true) : mark;
    }

    /// <summary>The lines that make up the seat's sum.</summary>
    public List<ResultLine> Lines(CoinShare share, int category) =>
        share switch
        {
            { Guangdong: { } result } => [.. GuangdongLines(Guangdong!, result).Select(line => new ResultLine(line.key, line.value, []))],
            { Sichuan: { } result } => ScmjScoreLines.Apart(result, share.Uid, category),
            _ => [],
        };

    public static List<BeanResultMap> GuangdongLines(Bean_Desk_RoundItemInfo round, Bean_Desk_ResultItemInfo result) =>
        GameUtils.ParseExtralMulti(result, round.Contractor, result.Uid, round);

    /// <summary>The local player's own share.</summary>
    public CoinShare? Own => Shares.FirstOrDefault(share => Model?.GetPlayerRelativeDirection(share.Uid) == Direction.Front);
}
