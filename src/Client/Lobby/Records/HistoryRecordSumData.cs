namespace Lumora.Client.Lobby;

/// <summary>One player's line of the record summary. Lines sort by points, highest first.</summary>
public sealed class HistoryRecordSumData(long uid, long point, bool win) : IComparable<HistoryRecordSumData>
{
    public readonly long uid = uid;
    public long point = point;

    /// <summary>The big winner.</summary>
    public bool win = win;
    public string nickname = "",
        avatarUrl = "";

    public int CompareTo(HistoryRecordSumData? other) => other?.point.CompareTo(point) ?? -1;
}
