namespace Lumora.Client.Table;

/// <summary>All four rows of won tiles.</summary>
public class ScmjHuCardView : BaseBehaviour
{
    readonly Dictionary<Direction, IWonTileRow> rows = [];

    public void AddRow(Direction seat, IWonTileRow row) => rows[seat] = row;

    public virtual void AddHuCard(Direction dir, Bean_Card_RiverCardInfo card, Direction srcDir, bool hasEffect)
    {
        if (!rows.TryGetValue(dir, out var row))
            return;
        row.NewOpenCards(card, hasEffect);
        if (GameUtils.IsCrazyMj())
            TableNow.Overlay?.ShowHu(dir, row.HuPaiNum);
    }

    public virtual void Clear()
    {
        foreach (var row in rows.Values)
            row.Clear();
    }

    public int GetHuPaiNum(Direction dir) => rows.GetValueOrDefault(dir)?.HuPaiNum ?? 0;

    public virtual int FrontHuPaiNum() => GetHuPaiNum(Direction.Front);

    public bool MyIsHu() => FrontHuPaiNum() > 0;
}
