namespace Lumora.Client.Economy;

/// <summary>The server's reasons to refuse an exchange in the shop.</summary>
static class ShopRefusals
{
    public const int UnknownProduct = 1400,
        TooPoor = 1401,
        WrongCurrency = 1402,
        AtStake = 1490;

    public const string NotDuringRound = "牌局结束后才能用金币购买";

    public static string? TextOf(int code) =>
        code switch
        {
            UnknownProduct => "商品不存在",
            TooPoor => "钻石不足！",
            WrongCurrency => "不能用钻石以外的货币购买",
            _ => null,
        };
}
