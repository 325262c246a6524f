namespace Lumora.Client.Economy;

/// <summary>Shows a picture that a configuration names by a sprite or by a web address. The image keeps its box.</summary>
public static class ItemPicture
{
    /// <summary>Shows an amount of money. Where the server has a picture of its own for it, it sends the address.</summary>
    public static void ShowMoney(AsyncImage image, string nameOrAddress, RewardType currency, long amount) =>
        Show(image, IsAddress(nameOrAddress) ? nameOrAddress : MoneyPicture.Of(currency, amount) ?? nameOrAddress);

    public static void Show(AsyncImage image, string nameOrAddress)
    {
        var download = IsAddress(nameOrAddress);
        if (download && image.CheckSameUrl(nameOrAddress))
            return;
        image.ClearPicture();
        image.Sprite = download ? "" : nameOrAddress;
        if (download)
            image.SetAsyncUrl(nameOrAddress);
    }

    internal static bool IsAddress(string picture) => picture.Contains("http");
}
