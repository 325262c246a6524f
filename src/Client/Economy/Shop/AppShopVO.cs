/*
 * Carries the numbers of a shop product, of which InitData reads only productId.
 */
namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class AppShopVO
{
    public int ProductId,
        Type,
        Extra,
        FirstExtra;
    public long Num;

    public void InitData(JsonNode json) => ProductId = json.Int("productId");
}
