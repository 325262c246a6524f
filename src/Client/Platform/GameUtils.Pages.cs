/*
 * Opens the game's web pages and builds the addresses of shop pictures, with the hosts taken from
 * ClientSettings. The Show methods differ only in what they hand to ShowPage: a folder, a function
 * from channel to file name, and the iPhone's file, if there is one. ShowPage sends the address to
 * the host application on Android and opens it through the system on an iPhone; other platforms
 * show nothing. CustomService builds its own address and opens it on those platforms too.
 */
using System.Web;

namespace Lumora.Client.Helpers;

/// <summary>What the game has on the web: legal texts, customer service and the pictures of the shop.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// WhereToTurn reads this, so that a player is sent to customer service only where its address
    /// passes IsPage.
    /// </summary>
    public static bool HasCustomService => ClientSettings.IsPage(Settings.ServiceChatHost);

    /// <summary>What a player can do about a fault.</summary>
    public static string WhereToTurn => HasCustomService ? "请联系客服" : "请稍后再试";

    /// <summary>
    /// The channel completes the file name: official gives /web/dev/ystk/ystk_official.htm.
    /// YINGYONGBAO and an empty channel give null.
    /// </summary>
    public static void ShowPrivateLegal() =>
        ShowPage(
            "/web/dev/ystk/ystk_",
            channel =>
                channel switch
                {
                    AndroidChannel.OFFICIAL or AndroidChannel.OPPO or AndroidChannel.VIVO => channel + ".htm",
                    AndroidChannel.HUAWEI => "huawei1.htm",
                    AndroidChannel.VIVOAD => "vivo.htm",
                    _ => null,
                },
            "ios.htm"
        );

    /// <summary>
    /// The null at the end means that an iPhone opens nothing.
    /// </summary>
    public static void ShowPersonalInformationList() =>
        ShowPage(
            "/web/dev/PersonalInformationList/",
            channel =>
                channel switch
                {
                    AndroidChannel.OFFICIAL or AndroidChannel.HUAWEI or AndroidChannel.OPPO or AndroidChannel.VIVO => channel + ".html",
                    AndroidChannel.VIVOAD => "vivo.html",
                    _ => null,
                },
            null
        );

    /// <summary>
    /// VIVOAD has a page of its own here, vivoad.html, where the two methods above use the one of
    /// VIVO.
    /// </summary>
    public static void ShowListOfSharedPersonalInformation() =>
        ShowPage(
            "/web/dev/ListOfSharedPersonalInformation/",
            channel =>
                channel
                    is AndroidChannel.OFFICIAL
                        or AndroidChannel.HUAWEI
                        or AndroidChannel.OPPO
                        or AndroidChannel.VIVO
                        or AndroidChannel.VIVOAD
                    ? channel + ".html"
                    : null,
            null
        );

    public static void ShowParentalSupervision() =>
        ShowPage("/web/dev/ParentalSupervision/", _ => "ParentalSupervision.htm", "ParentalSupervision.htm");

    static void ShowPage(string folder, Func<string, string?> ofChannel, string? onPhone)
    {
        var host = Settings.WebContentHost;
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                // The command goes out even without a page, then with an empty param.
                Android.SendToJava(AndroidType.SHOW_LEGAL, ofChannel(Android.GetChannel()) is { } file ? host + folder + file : "");
                break;
            case RunningPlatform.Ios when onPhone != null:
                Stage.Current.Host.System.OpenUrl(host + folder + onPhone);
                break;
        }
    }

    /// <param name="userSourceId">Not used: the service knows the player by his id.</param>
    public static void CustomService(string userSourceId = "")
    {
        // Split around the access id, so that the log gets the address without it.
        var page = $"{Settings.ServiceChatHost}/wapchat.html?accessId=";
        var rest =
            $"&fromUrl=&urlTitle=&language=ZHCN&clientId={GameContext.Uid}&otherParams=&customField=&priority=false"
            + "&showFileUpload=true&showAnnexUrl=true";
        Log.Debug($"GameUtils.CustomService 客服的链接内容为: {page}{rest}");
        // Encoding keeps signs such as & in the id from starting a new parameter.
        var address = page + HttpUtility.UrlEncode(Settings.ServiceChatAccessId) + rest;
        var platform = App.DeviceManager.GetRunningPlatform();
        if (platform == RunningPlatform.Android)
        {
            Android.SendToJava(AndroidType.SHOW_FEEDBACK, address);
            return;
        }
        if (platform == RunningPlatform.Ios)
            Log.Trace("ios customerService Open");
        Stage.Current.Host.System.OpenUrl(address);
    }

    /// <summary>The picture URL of a shop currency, by the size of the pile.</summary>
    /// <param name="type">1 coins, 2 diamonds, 3 premium currency, 4 beans.</param>
    /// <param name="index">The size, from 1 to 6.</param>
    public static string GetIconUrl(int type, int index)
    {
        // Only the bean name ends in an underscore: type 4 with index 3 gives
        // app_goldenbean_3.png, type 1 gives app_jinbi3.png.
        var name = type switch
        {
            1 => "app_jinbi",
            2 => "app_zuanshi",
            3 => "app_clb",
            4 => "app_goldenbean_",
            _ => "",
        };
        // An index of 0 becomes 1, and 9 becomes 6.
        var url = $"{Settings.DeliveryHost}/shop/{name}{Math.Clamp(index, 1, 6)}.png";
        Log.Debug($"++++++++ url = {url}");
        return url;
    }

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
}
