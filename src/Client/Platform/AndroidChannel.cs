namespace Lumora.Client.Platform;

/// <summary>The stores in which the game is published.</summary>
public static class AndroidChannel
{
    public const string OFFICIAL = "official",
        HUAWEI = "huawei",
        OPPO = "oppo",
        VIVO = "vivo",
        VIVOAD = "vivoad",
        YINGYONGBAO = "yingyongbao";
}
