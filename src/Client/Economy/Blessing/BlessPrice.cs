namespace Lumora.Client.Economy;

/// <summary>A blessing's price, or the mark that it is free.</summary>
public sealed class BlessPrice : Component
{
    public Text price = null!;
    public SceneObject goFree = null!,
        goPrice = null!;

    public void UpdatePrice(int priceNum)
    {
        goFree.SetActive(priceNum < 1);
        goPrice.SetActive(priceNum >= 1);
        price.Value = priceNum.ToString();
    }
}
