using System.Web;

namespace Lumora.Client.Helpers;

/// <summary>Invitations, and the pages that open outside the game.</summary>
public static partial class GameUtils
{
    public static bool isShareOpen() =>
        App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || PlayerInfoMgr.Instance.loginData?.sw?.shareOpen == 1;

    /// <summary>Hands a prepared share to the messaging platform; its "type" decides what is added.</summary>
    public static void share(Dictionary<string, object?> obj)
    {
        string kind;
        switch (obj.GetValueOrDefault("type")?.ToString())
        {
            case "friendRoom":
                foreach (var (key, text) in GetShareStr())
                    obj[key] = text;
                kind =
                    GetHomeType() != HomeType.FriendGame ? ""
                    : Room?.GroupId > 0 ? "friendRoomClub"
                    : "friendRoom";
                break;
            case "inviteNew":
                kind = "default";
                break;
            case "friendRoomClub":
                kind = "friendRoomClub";
                break;
            default:
                return;
        }
        ShareUtils.share(kind, obj, 0);
    }

    /// <summary>The invitation to the open friend room; its room number is what the clipboard is searched for.</summary>
    public static Dictionary<string, object?> GetShareStr()
    {
        var room = Room;
        var rules = Json.Parse(room?.HomeConfig);
        var rounds = Rule("roundNum") is var count and (4 or 8 or 16 or 32) ? $"{count}局" : "";
        var ghosts = (WildRule)Rule("openGhostType") switch
        {
            WildRule.None => "无鬼",
            WildRule.White => "白板做鬼",
            WildRule.Red => "红中做鬼",
            WildRule.Next => "翻鬼",
            WildRule.NextTwo => "翻双鬼",
            WildRule.Flowers => "花牌做鬼",
            _ => "",
        };
        var dealer = Rule("confirmDealer") switch
        {
            1 => "随机坐庄",
            2 => "房主坐庄",
            _ => "",
        };
        var change = Rule("roundDealer") switch
        {
            2 => "赢家坐庄",
            1 => "逆时针轮换",
            _ => "",
        };
        var help = Rule("systemCountdownTime") != 0 ? $"托管{rules.Get("systemCountdownTime")}S" : "无托管";
        string[] options = [$"{rules.Get("playerNum")}人", help, ghosts, dealer, change];
        return new()
        {
            ["title"] =
                $"{PlayerInfoMgr.Instance.loginData?.userInfo.nickname}{Invitation.Invites}{GetCategroyDes((GameType)(room?.Category ?? 0))} {Invitation.RoomMark}{room?.HomeId ?? 0} ({rounds})",
            ["des"] = string.Join('、', options.Where(option => option != "")),
            ["roomId"] = room?.HomeId ?? 0,
        };

        int Rule(string name) => GetIntFromJson(rules, name);
    }

    // ---- pages ----

    public static bool HasCustomService => ClientSettings.IsPage(Settings.ServiceChatHost);

    /// <summary>What a player can do about a fault.</summary>
    public static string WhereToTurn => HasCustomService ? "请联系客服" : "请稍后再试";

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
                Android.SendToJava(AndroidType.SHOW_LEGAL, ofChannel(Android.GetChannel()) is { } file ? host + folder + file : "");
                break;
            case RunningPlatform.Ios when onPhone != null:
                Stage.Current.Host.System.OpenUrl(host + folder + onPhone);
                break;
        }
    }

    public static void CustomService(string userSourceId = "")
    {
        var page = $"{Settings.ServiceChatHost}/wapchat.html?accessId=";
        var rest =
            $"&fromUrl=&urlTitle=&language=ZHCN&clientId={GameContext.Uid}&otherParams=&customField=&priority=false&showFileUpload=true&showAnnexUrl=true";
        var address = page + HttpUtility.UrlEncode(Settings.ServiceChatAccessId) + rest;
        Log.Debug($"GameUtils.CustomService 客服的链接内容为: {page}{rest}");
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                Android.SendToJava(AndroidType.SHOW_FEEDBACK, address);
                break;
            case RunningPlatform.Ios:
                Log.Trace("ios customerService Open");
                goto default;
            default:
                Stage.Current.Host.System.OpenUrl(address);
                break;
        }
    }

    /// <summary>The picture URL of a shop currency, by the size of the pile.</summary>
    public static string GetIconUrl(int type, int index)
    {
        var name = type switch
        {
            1 => "app_jinbi",
            2 => "app_zuanshi",
            3 => "app_clb",
            4 => "app_goldenbean_",
            _ => "",
        };
        var url = $"{Settings.DeliveryHost}/shop/{name}{Math.Clamp(index, 1, 6)}.png";
        Log.Debug($"++++++++ url = {url}");
        return url;
    }

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
}
