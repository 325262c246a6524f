namespace Lumora.Client.Economy;

/// <summary>Shows a picture that a configuration names by a sprite or by a web address. The image keeps its box.</summary>
public static class ItemPicture
{
    public static void Show(AsyncImage image, string nameOrAddress)
    {
        var download = nameOrAddress.Contains("http");
        if (download && image.CheckSameUrl(nameOrAddress))
            return;
        image.ClearPicture();
        image.Sprite = download ? "" : nameOrAddress;
        if (download)
            image.SetAsyncUrl(nameOrAddress);
    }
}
