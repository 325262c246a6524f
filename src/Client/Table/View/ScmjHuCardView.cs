namespace Lumora.Client.Table;

/// <summary>All four rows of won tiles.</summary>
public class ScmjHuCardView : BaseBehaviour
{
    readonly Dictionary<Direction, IWonTileRow> rows = [];
    readonly List<Bean_Card_RiverCardInfo> wonTiles = [];

    /// <summary>Every tile that has won in this round, also those that a full row no longer shows.</summary>
    public IReadOnlyList<Bean_Card_RiverCardInfo> WonTiles => wonTiles;

    public void AddRow(Direction seat, IWonTileRow row) => rows[seat] = row;

    /// <param name="dir">Who has won it.</param>
    /// <param name="card">The tile.</param>
    /// <param name="srcDir">Changes nothing: the row finds out where the player sees the tile.</param>
    /// <param name="hasEffect">The win happens now.</param>
    public virtual void AddHuCard(Direction dir, Bean_Card_RiverCardInfo card, Direction srcDir, bool hasEffect)
    {
        if (!rows.TryGetValue(dir, out var row))
            return;
        wonTiles.Add(card);
        row.NewOpenCards(card, hasEffect);
        if (GameUtils.IsCrazyMj())
            TableNow.Overlay?.seats.At(dir)?.ShowWins(row.HuPaiNum);
    }

    [CalledByPatches]
    public void Open(object?[] datas) => Clear();

    public virtual void Clear()
    {
        wonTiles.Clear();
        foreach (var row in rows.Values)
            row.Clear();
    }

    public int GetHuPaiNum(Direction dir) => rows.GetValueOrDefault(dir)?.HuPaiNum ?? 0;

    public virtual int FrontHuPaiNum() => GetHuPaiNum(Direction.Front);

    [CalledByPatches]
    public bool MyIsHu() => FrontHuPaiNum() > 0;
}
