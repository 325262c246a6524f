using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>Small helpers that the carnival's windows share.</summary>
static class CarnivalUtils
{
    public static string Date(long milliseconds) => App.DateUtils.GetFormatBySecond(milliseconds, DateStyle.DateAndTime);

    /// <summary>Shows a sprite or the picture of an address at its natural size, and nothing until it has loaded.</summary>
    public static void ShowPicture(AsyncImage image, string nameOrAddress, float scale = 1, Action? loaded = null)
    {
        var download = ItemPicture.IsAddress(nameOrAddress);
        image.ClearPicture();
        image.Transform.SizeDelta = Vector2.Zero;
        image.Transform.LocalScale = new(scale);
        image.Sprite = download ? "" : nameOrAddress;
        image.SetAsyncUrl(
            download ? nameOrAddress : "",
            () =>
            {
                image.Transform.SizeDelta = image.NaturalSize;
                loaded?.Invoke();
            }
        );
    }

    public static void ShowSprite(Image image, string sprite)
    {
        image.Sprite = sprite;
        image.Transform.SizeDelta = image.NaturalSize;
    }

    /// <summary>Parses JSON that may have been escaped once more. Unescaping plain JSON would break a quote inside one of its strings.</summary>
    public static JsonNode? ParseEscaped(string text) =>
        Json.Parse(text.StartsWith("{\"", StringComparison.Ordinal) ? text : App.StringUtils.UnescapeStr(text));

    /// <summary>Starts a coin match of the game that the carnival advertises.</summary>
    public static void QuickStart() =>
        QuickStartNewMgr.Instance.QuickStartWithType(CategoryInfo.CreateWithSubType((int)GameType.TYPE_CRAZYMJ_BUXIPAI), true);
}
