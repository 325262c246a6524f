namespace Lumora.Client.Platform;

/// <summary>The package id under which each store publishes the game. They are settings, plain or enciphered.</summary>
public static class AndroidPackageName
{
    public static string OFFICIAL => Of(AndroidChannel.OFFICIAL);
    public static string HUAWEI => Of(AndroidChannel.HUAWEI);
    public static string OPPO => Of(AndroidChannel.OPPO);
    public static string VIVO => Of(AndroidChannel.VIVO);
    public static string VIVOAD => Of(AndroidChannel.VIVOAD);
    public static string YINGYONGBAO => Of(AndroidChannel.YINGYONGBAO);

    static string Of(string channel) => Android.PackageIds.GetValueOrDefault(channel, "");
}
