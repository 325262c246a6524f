namespace Lumora.Client.TableUi;

/// <summary>A tile that would win, as the panel shows it.</summary>
public sealed record CardTingInfo(int Cid, int RemainCount, int Multi) : IComparable<CardTingInfo>
{
    /// <summary>All flowers count as this one kind.</summary>
    public const int Flower = TileKind.FirstFlower;

    public static bool IsHuaCard(int cid) => TileKind.IsFlower(cid);

    /// <summary>The best first, then by kind.</summary>
    public int CompareTo(CardTingInfo? other) =>
        other == null ? -1
        : Multi != other.Multi ? other.Multi.CompareTo(Multi)
        : Cid.CompareTo(other.Cid);

    /// <summary>The tiles in the order in which they are shown. The unlimited games fold their flowers into one entry that leads the row.</summary>
    public static List<CardTingInfo> Sort(IEnumerable<Bean_Card_TingInfo> waits, bool foldFlowers)
    {
        var tiles = new List<CardTingInfo>();
        CardTingInfo? flower = null;
        foreach (var wait in waits)
            if (foldFlowers && IsHuaCard(wait.Cid))
                flower = new(Flower, (flower?.RemainCount ?? 0) + wait.RemainCount, wait.Multi);
            else
                tiles.Add(new(wait.Cid, wait.RemainCount, wait.Multi));
        tiles.Sort();
        if (flower != null)
            tiles.Insert(0, flower);
        return tiles;
    }
}
