using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Platform;
using Lumora.Engine;

namespace Lumora.Desktop.Host;

/// <summary>What each command does here.</summary>
public sealed partial class DesktopHost
{
    const string Identity = "host.identity", Device = "host.device";

    /// <summary>A random name that is made once a profile; whoever knows it can sign in as this player.</summary>
    string NameOf(string key)
    {
        var store = stage.Single<ProtectedStore>();
        if (!store.Has(key))
        {
            store.Set(key, Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)));
            store.Flush();
        }
        return store.Get(key);
    }

    Dictionary<string, Func<JsonNode?, string>> Table() => new()
    {
        // The player and the device.
        [AndroidType.WechatLogin] = Quietly(() => LoginAnswer(NameOf(Identity))),
        [AndroidType.GetDeviceId] = _ => NameOf(Device),
        [AndroidType.IS_DEBUG] = _ => debug ? "1" : "0",
        [AndroidType.GetStatisticChannel] = _ => "",
        [AndroidType.GET_VIVOAD_CHANNELINFO] = _ => "",
        [AndroidType.check_update] = Quietly(() => { }),
        [AndroidType.Logout] = Quietly(() => { }),

        [AndroidType.check_file_exists] = path => HostReplies.FileOf((string?)path ?? "") == null ? "false" : "true",

        // Nothing on a desktop.
        [AndroidType.ClearBannerAd] = Quietly(() => { }),
        [AndroidType.ShowBannerAd] = Quietly(() => { }),
        [AndroidType.vibrate] = Quietly(() => { }),
    };

    static Func<JsonNode?, string> Quietly(Action act) => _ =>
    {
        act();
        return "";
    };
}
