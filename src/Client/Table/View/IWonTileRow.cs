namespace Lumora.Client.Table;

/// <summary>The tiles that one seat has won with, on either table.</summary>
public interface IWonTileRow
{
    int HuPaiNum { get; }

    /// <summary>Adds a tile; <paramref name="isAni"/> plays the effect of a win that happens now.</summary>
    void NewOpenCards(Bean_Card_RiverCardInfo info, bool isAni);

    void Clear();
}
