namespace Lumora.Client.Helpers;

/// <summary>All horses of one player that fell on the same seat with the same outcome, with the sum of their multiples.</summary>
public sealed record BeanResultHourseInfo(long SourceUid, long TargetUid, bool Win, long Multi)
{
    public static IEnumerable<BeanResultHourseInfo> Fold(IEnumerable<Bean_Desk_HorseWinInfo> hits) =>
        hits.GroupBy(hit => (hit.SourceUid, hit.TargetUid, hit.Win))
            .Select(same => new BeanResultHourseInfo(
                same.Key.SourceUid,
                same.Key.TargetUid,
                same.Key.Win,
                same.Sum(hit => (long)hit.Multi)
            ));
}
