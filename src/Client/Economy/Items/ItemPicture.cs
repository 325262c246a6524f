using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>Shows a picture that a configuration names by a sprite or by a web address.</summary>
public static class ItemPicture
{
    /// <summary>Shows an amount of money. Where the server has a picture of its own for it, it sends the address.</summary>
    public static void ShowMoney(AsyncImage image, string nameOrAddress, RewardType currency, long amount) =>
        Show(image, IsAddress(nameOrAddress) ? nameOrAddress : MoneyPicture.Of(currency, amount) ?? nameOrAddress);

    /// <summary>Shows the picture within the image's box.</summary>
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

    /// <summary>Gives the image the size of the picture. Until that has loaded, nothing shows.</summary>
    public static void ShowAtNaturalSize(AsyncImage image, string nameOrAddress, float scale = 1, Action? loaded = null)
    {
        var download = IsAddress(nameOrAddress);
        image.ClearPicture();
        image.Transform.SizeDelta = Vector2.Zero;
        image.Transform.LocalScale = new(scale);
        image.Sprite = download ? "" : nameOrAddress;
        image.SetAsyncUrl(
            download ? nameOrAddress : "",
            () =>
            {
                image.SetNativeSize();
                loaded?.Invoke();
            }
        );
    }

    static bool IsAddress(string picture) => picture.Contains("http");
}
