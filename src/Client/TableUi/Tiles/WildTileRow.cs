using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The round's wild tiles, at the edge of the table.</summary>
public sealed class WildTileRow : OverlayElement
{
    const float Pitch = 50;

    /// <summary>Games whose wild tiles are shown elsewhere, or by their own mark.</summary>
    static readonly GameType[] withoutRow =
    [
        GameType.TypeBaiDaJiHu,
        GameType.TypeHuiZhouZhuangGuiPai,
        GameType.TYPE_HONGZHONGXUELIU,
        GameType.TYPE_HONGZHONGXUELIU_BXP,
        GameType.TypeJiPingHu,
    ];

    public ShowCardItem[] ghostCards = null!;

    /// <summary>What stands right of the row, and moves with its length.</summary>
    public Transform ghostRightItem = null!;

    public override void Reset()
    {
        foreach (var tile in ghostCards)
            tile.Object.SetActive(false);
        UpdateGhostRightPos();
    }

    public void DisplayGhostCard(IReadOnlyList<int> cidList)
    {
        var shown = !withoutRow.Contains((GameType)(Model?.homeInfo?.Category ?? 0));
        foreach (var (tile, cid) in ghostCards.Zip(cidList))
        {
            tile.Object.SetActive(shown);
            if (shown)
                tile.SetCardInfo(new() { Cid = cid });
        }
        UpdateGhostRightPos();
    }

    void UpdateGhostRightPos() => App.DisplayUtils.SetLocalPosX(ghostRightItem, Pitch * ghostCards.Count(tile => tile.Object.ActiveSelf));
}
