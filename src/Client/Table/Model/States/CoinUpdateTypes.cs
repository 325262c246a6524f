namespace Lumora.Client.Table;

static class CoinUpdateTypes
{
    /// <summary>Whether the update carries the points of a friend room instead of a balance.</summary>
    public static bool IsOfPoints(this CoinUpdateType type) =>
        type
            is CoinUpdateType.PointUpdateKong
                or CoinUpdateType.PointUpdateFollowDealer
                or CoinUpdateType.PointUpdateRoundEnd
                or CoinUpdateType.Hu
                or CoinUpdateType.ZiMo;
}
