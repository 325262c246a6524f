/*
 * Names the texts that the game and the host must agree on. Android.SendToJava puts an AndroidType
 * value into the type field of a command, and Android.ReceiveJava compares the type of an incoming
 * message with the ReceiveType values. AndroidChannel names the stores; on Android, GetChannel
 * returns one of them, or an empty text when the package matches none. The comparisons are exact,
 * including case, so a constant may be renamed but its text has to stay as the host knows it.
 */
namespace Lumora.Client.Platform;

/// <summary>The commands that the host understands.</summary>
public static class AndroidType
{
    /// <summary>
    /// GetChannel and GetStatisticChannel use the reply that comes back from the call itself.
    /// SHOW_LEGAL and SHOW_FEEDBACK carry a web address as param, and SHOW_LEGAL an empty text
    /// where the channel has no page.
    /// </summary>
    public const string InitDozSdk = "InitDozSdk",
        WechatLogin = "WechatLogin",
        isWeixinAvilible = "isWeixinAvilible",
        vibrate = "vibrate",
        ShareWeixin = "ShareWeixin",
        ShareZFB = "ShareZFB",
        LaunchMiniGame = "LaunchMiniGame",
        ShowBannerAd = "ShowBannerAd",
        ShowInteractionAd = "ShowInteractionAd",
        ClearBannerAd = "ClearBannerAd",
        ClearInteractionAd = "ClearInteractionAd",
        PlayVideoAd = "PlayVideoAd",
        GetHasVideo = "GetHasVideo",
        getPackageName = "getPackageName",
        GetDeviceId = "GetDeviceId",
        GetVersionName = "GetVersionName",
        GetVersionCode = "GetVersionCode",
        Update = "Update",
        Logout = "Logout",
        Exit = "Exit",
        OpenDozLogin = "OpenDozLogin",
        Pay = "Pay",
        SelectImage = "SelectImage",
        PLAY_BINARY_VOICE = "PLAY_BINARY_VOICE",
        START_RECORD_VOICE = "START_RECORD_VOICE",
        END_RECORD_VOICE = "END_RECORD_VOICE",
        GET_VIVOAD_CHANNELINFO = "GET_VIVOAD_CHANNELINFO",
        REQUEST_LOCATION_PERMISSION = "REQUEST_LOCATION_PERMISSION",
        HasPermission = "HasPermission",
        REQUEST_MICROPHONE_PERMISSION = "REQUEST_MICROPHONE_PERMISSION",
        RECALL_PERMISSION = "RECALL_PERMISSION",
        IS_DEBUG = "IS_DEBUG",
        JumpToMarket = "JumpToMarket",
        GetStatisticChannel = "GetStatisticChannel",
        SHOW_LEGAL = "SHOW_LEGAL",
        SHOW_FEEDBACK = "SHOW_FEEDBACK",
        GetDeviceLevel = "GetDeviceLevel",
        HasVibrator = "HasVibrator",
        StartVibrator = "StartVibrator",
        StopVibrator = "StopVibrator",
        push_show_notification = "push_show_notification",
        push_cancel_show_notification = "push_cancel_show_notification",
        push_get_clientid_new = "push_get_clientid_new",
        push_bind_alias = "push_bind_alias",
        push_unbind_all_alias = "push_unbind_all_alias",
        getui_turn_on_push = "getui_turn_on_push",
        getui_turn_off_push = "getui_turn_off_push",
        getui_is_push_turnedon = "getui_is_push_turnedon",
        getui_push_set_tag = "getui_push_set_tag",
        getui_push_msg_click = "getui_push_msg_click",
        getui_push_msg_arrived = "getui_push_msg_arrived",
        getui_push_token = "getui_push_token",
        gt_get_notify_info = "gt_get_notify_info",
        getui_set_hwbadge_num = "getui_set_hwbadge_num",
        getui_clear_notify_info = "getui_clear_notify_info",
        OpenNoticeSetting = "OpenNoticeSetting",
        IsNotifyEnabled = "IsNotifyEnabled",
        check_update = "check_update",
        check_file_exists = "check_file_exists";
}

/// <summary>The messages that the host sends asynchronously.</summary>
public static class ReceiveType
{
    /// <summary>
    /// The switch in ReceiveJava needs constants for its case labels. A new message takes a
    /// constant here and a case there; without the case it is only logged.
    /// </summary>
    public const string PlayVideoAdSuccess = "PlayVideoAdSuccess",
        PlayVideoAdFail = "PlayVideoAdFail",
        SHAREURL_QUERY = "SHAREURL_QUERY",
        OPEN_UPDATE_WINDOW = "OPEN_UPDATE_WINDOW",
        PAY_SUCCESS = "PAY_SUCCESS",
        AvatarPath = "AvatarPath",
        OnVoiceBase64 = "OnVoiceBase64",
        REQUEST_LOCATION_PERMISSION_CALLBACK = "REQUEST_LOCATION_PERMISSION_CALLBACK",
        RESUME_MUSIC = "RESUME_MUSIC",
        LEBIAN_UPDATE = "LEBIAN_UPDATE";
}

/// <summary>The stores in which the game is published.</summary>
public static class AndroidChannel
{
    /// <summary>
    /// These texts are also the keys of the PackageIds setting and parts of web file names: OPPO
    /// leads to ystk_oppo.htm in GameUtils.ShowPrivateLegal. Changing one breaks the package lookup
    /// and those addresses.
    /// </summary>
    public const string OFFICIAL = "official",
        HUAWEI = "huawei",
        OPPO = "oppo",
        VIVO = "vivo",
        VIVOAD = "vivoad",
        YINGYONGBAO = "yingyongbao";
}
