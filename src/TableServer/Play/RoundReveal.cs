using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>How long the clients show the end of a friends' round before they open its result. What depends on the hand counts in full.</summary>
static class RoundReveal
{
    // In milliseconds, as the clients take it; the quick mode skips the patterns and turns all horses over at once.
    const int Hands = 6000,
        QuickHands = 1500,
        SichuanHands = 2000;
    const int Horses = 2000,
        EachHorse = 240,
        QuickHorses = 1500;

    /// <summary>Steps of the settlement at an empty Sichuan wall, and the words that end it.</summary>
    const int EachCheck = 2000,
        EndOfChecks = 1000;

    public static int Time(Push_Desk_RoundEndInfo end, bool isQuick)
    {
        if (end.BeanDeskSCMJRoundItemInfo is { } sichuan)
            return SichuanHands + EndOfChecks + EachCheck * Checks(sichuan);
        var horses = end.BeanDeskRoundItemInfo?.HorseInfo.Values.Max(row => (int?)row.HorseList.Count) ?? 0;
        return (isQuick ? QuickHands : Hands)
            + (
                horses == 0 ? 0
                : isQuick ? QuickHorses
                : Horses + EachHorse * horses
            );
    }

    static int Checks(Bean_Desk_SCMJ_RoundItemInfo round) =>
        round
            .ResultList.SelectMany(result => result.ResultPointInfo)
            .Select(line => (SettlementLine)line.WinType)
            .Where(line => line is SettlementLine.NotReady or SettlementLine.ThreeSuits or SettlementLine.Refund)
            .Distinct()
            .Count();
}
