using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Platform;
using Lumora.Engine;
using Lumora.TableServer.Accounts;

namespace Lumora.Desktop.Host;

/// <summary>The command handlers. Every command that expects an answer gets exactly one, even when it cannot be carried out.</summary>
public sealed partial class DesktopHost
{
    /// <summary>The secrets that sign the player in: one for his own server, and one from which the codes for all others are made.</summary>
    const string OwnIdentity = "host.own-identity",
        Identity = "host.identity";

    /// <summary>The secret from which the device's id for each server is made.</summary>
    const string Device = "host.device";

    /// <summary>Which identity the local server knows: <see cref="OwnIdentity"/> once the server was told of it.</summary>
    string homeIdentity = Identity;

    Dictionary<string, Func<JsonNode?, string>> Handlers() =>
        new()
        {
            // The player and the device.
            [AndroidType.WechatLogin] = Does(_ => ServerKey.Check(() => LoginAnswer(Identify()))),
            [AndroidType.GetDeviceId] = _ => ForServer(SecretOf(Device)),
            [AndroidType.IS_DEBUG] = _ => debug ? "1" : "0",
            [AndroidType.GetDeviceLevel] = _ =>
                $"{settings.DeviceLevel ?? (int)(stage.Host.Screen.Graphics.IsSoftware ? DeviceLevel.Middle : DeviceLevel.High)}",
            [AndroidType.GetStatisticChannel] = _ => "",
            [AndroidType.GET_VIVOAD_CHANNELINFO] = _ => "",
            [AndroidType.check_file_exists] = path => HostReplies.FileOf(Text(path)) == null ? "false" : "true",

            // Web pages, versions and quitting.
            [AndroidType.SHOW_LEGAL] = Does(page => OpenPage(Text(page), () => ShowOwnPage(Text(page)))),
            [AndroidType.SHOW_FEEDBACK] = Does(page => OpenPage(Text(page), () => Toast("客服暂未开通"))),
            [AndroidType.Update] = Does(offer =>
            {
                Toast($"请下载新版本 {Text(offer, "version")}");
                var page = Text(offer, "url");
                OpenPage(page, () => ShowAddress(page));
            }),
            [AndroidType.JumpToMarket] = Does(_ => OpenPage(settings.DownloadPage, () => Toast("暂无下载页面"))),
            [AndroidType.LaunchMiniGame] = Does(game =>
                OpenPage(
                    ShareUtils.HasMiniProgram ? stage.Single<ClientSettings>().MiniGamePage + Text(game, "path") : "",
                    () => Toast("电脑上打不开小程序")
                )
            ),
            [AndroidType.RECALL_PERMISSION] = Does(_ => answers.Enqueue(AskToRecallPermission)),
            [AndroidType.Exit] = Does(_ => answers.Enqueue(stage.Host.System.Quit)),

            // Sharing, pictures, voice and location.
            [AndroidType.ShareWeixin] = Does(share => Share(share)),
            [AndroidType.ShareZFB] = Does(share => Share(share)),
            [AndroidType.SelectImage] = Does(_ => pictures.Choose()),
            [AndroidType.REQUEST_LOCATION_PERMISSION] = Does(_ => answers.Enqueue(AskForLocation)),
            [AndroidType.HasPermission] = name => HasPermission(Text(name)) ? "1" : "0",
            [AndroidType.REQUEST_MICROPHONE_PERMISSION] = Does(_ => Toast(NoMicrophone)),
            [AndroidType.START_RECORD_VOICE] = Does(_ => StartRecording()),
            [AndroidType.END_RECORD_VOICE] = Does(_ => EndRecording()),
            [AndroidType.PLAY_BINARY_VOICE] = Does(clip => PlayVoice(Text(clip))),

            // Money and videos.
            [AndroidType.Pay] = Does(order => answers.Enqueue(() => Pay(order))),
            [AndroidType.GetHasVideo] = _ => "1",
            [AndroidType.PlayVideoAd] = Does(_ => answers.Enqueue(PlayVideo)),

            // Notices.
            [AndroidType.IsNotifyEnabled] = _ => "1",
            [AndroidType.OpenNoticeSetting] = Does(_ => Toast("电脑版没有系统通知")),

            // Phone-only features.
            [AndroidType.isWeixinAvilible] = _ => "0",
            [AndroidType.HasVibrator] = _ => "0",
            [AndroidType.getui_is_push_turnedon] = _ => "0",
            [AndroidType.InitDozSdk] = Nothing,
            [AndroidType.OpenDozLogin] = Nothing,
            [AndroidType.check_update] = Nothing,
            [AndroidType.Logout] = Nothing,
            [AndroidType.vibrate] = Nothing,
            [AndroidType.StartVibrator] = Nothing,
            [AndroidType.StopVibrator] = Nothing,
            [AndroidType.ShowBannerAd] = Nothing,
            [AndroidType.ClearBannerAd] = Nothing,
            [AndroidType.ShowInteractionAd] = Nothing,
            [AndroidType.ClearInteractionAd] = Nothing,
            [AndroidType.push_show_notification] = Nothing,
            [AndroidType.push_cancel_show_notification] = Nothing,
            [AndroidType.push_get_clientid_new] = Nothing,
            [AndroidType.push_bind_alias] = Nothing,
            [AndroidType.push_unbind_all_alias] = Nothing,
            [AndroidType.getui_turn_on_push] = Nothing,
            [AndroidType.getui_turn_off_push] = Nothing,
            [AndroidType.getui_push_set_tag] = Nothing,
            [AndroidType.getui_push_msg_click] = Nothing,
            [AndroidType.getui_push_msg_arrived] = Nothing,
            [AndroidType.getui_push_token] = Nothing,
            [AndroidType.gt_get_notify_info] = Nothing,
            [AndroidType.getui_set_hwbadge_num] = Nothing,
            [AndroidType.getui_clear_notify_info] = Nothing,
        };

    static string Nothing(JsonNode? param) => "";

    static string Text(JsonNode? param) => param is JsonValue ? param.ToString() : "";

    static string Text(JsonNode? param, string key) => Text((param as JsonObject)?[key]);

    static Func<JsonNode?, string> Does(Action<JsonNode?> act) =>
        param =>
        {
            act(param);
            return "";
        };

    /// <summary>Null when the identity can be neither read nor stored: logging in would create a new account each time.</summary>
    string? Identify()
    {
        try
        {
            var key = App.GlobalData.RemoteServer.Length == 0 ? homeIdentity : Identity;
            var secret = SecretOf(key);
            if (!stage.Single<ProtectedStore>().IsStored(key))
                throw new IOException(); // told below, like any other fault of the disk
            return CodeFrom(secret);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException)
        {
            stage.Log.Warn($"The player's identity cannot be kept: {e.GetType().Name}");
            Toast("登录信息无法保存，请检查磁盘空间");
            return null;
        }
    }

    /// <summary>A random secret, created once per profile; anyone who knows an identity can sign in as this player.</summary>
    string SecretOf(string key)
    {
        var store = stage.Single<ProtectedStore>();
        if (!store.Has(key))
        {
            store.Set(key, Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)));
            store.Flush();
        }
        return store.Get(key);
    }

    static string ForServer(string secret) =>
        App.GlobalData.RemoteServer is { Length: > 0 } server ? PlayerIdentity.CodeFor(server, secret) : secret;

    /// <summary>What signs the player in. A friend's game may know him by its address, from older versions.</summary>
    string CodeFrom(string secret) =>
        stage.Single<ClientSettings>().RemoteGame is { Length: > 0 } game
            ? PlayerIdentity.CodesFor(game, [App.GlobalData.RemoteAddress], secret)
            : ForServer(secret);

    // ---- pages ----

    void OpenPage(string address, Action otherwise)
    {
        if (ClientSettings.IsPage(address))
            stage.Host.System.OpenUrl(address);
        else
            otherwise();
    }

    /// <summary>Lets the player copy an address to which the game does not take him itself.</summary>
    void ShowAddress(string address)
    {
        if (address.Length > 0)
            answers.Enqueue(() =>
                HostQuestion.Offer("新版本的下载地址", address, "复制地址", () => Copy(address, "已复制，请粘贴到浏览器的地址栏"))
            );
    }

    /// <summary>Shows the privacy policy that ships with the game; the other pages have no host here.</summary>
    void ShowOwnPage(string address)
    {
        if (address.Contains("/ystk/", StringComparison.Ordinal))
            answers.Enqueue(() => App.WindowManager.Open(WindowConst.GameLegalWindow, GameLegelType.PrivateLegal));
        else
            Toast("暂无页面");
    }

    // ---- multi-step commands ----

    static void AskToRecallPermission() =>
        HostQuestion.Ask(
            "要撤回同意吗？",
            "撤回后会退出登录，进行中的牌局将由系统托管。再次同意用户协议和隐私政策才能继续游戏",
            "确定撤回",
            RecallPermission
        );

    static void RecallPermission()
    {
        SetLocation(null);
        App.ConnManager.ClearSession();
        GameUtils.Logout(false);
        GameUtils.ToastTips("已撤回授权");
    }

    void PlayVideo() =>
        SandboxVideo.Play(seen =>
        {
            Answer(seen ? ReceiveType.PlayVideoAdSuccess : ReceiveType.PlayVideoAdFail);
            Answer(ReceiveType.RESUME_MUSIC);
        });
}
