/*
 * Covers the parts of the client that touch the device: log viewer, stored secrets, analytics,
 * address lookup, package channel, Apple sign-in and the choice between two accounts. Tests that
 * need a login use FreshStart, whose callback arranges things before the player signs in, and the
 * others make do with a bare Game. The native plugin and the analytics SDK are replaced by objects
 * whose answers the test sets or whose calls it reads.
 */
using System.Net;
using System.Net.Sockets;
using Lumora.Client.Tests.Login;

namespace Lumora.Client.Tests.Platform;

/// <summary>Diagnostics, reports, stored secrets, and what only a phone has, with stand-ins.</summary>
public sealed class PlatformTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_debug_run_has_the_log_viewer_and_logs_the_device_but_no_secret(bool debug)
    {
        using var start = new FreshStart(game =>
        {
            // Set in the callback, since the device is logged and the viewer created while the
            // game starts, before the constructor hands it back.
            GlobalConst.IsDebug = debug;
            ((HeadlessScreen)game.Host.Screen).Graphics = new("Card 9", "OpenGL 4.6", 46, 2048, 8192, 16384);
        });
        start.TickAndClick();
        start.UntilHall();
        var game = start.Game;
        Assert.Equal(debug, game.Find("Reporter") != null);
        Assert.Equal(debug, game.Lines.Any(line => line.Contains("Card 9 图形API和驱动程序版本:OpenGL 4.6 着色器级别:46 显存容量:2048")));
        // Single also demands that the launch configuration was asked for just once. No player is
        // known at that time, so the request must not name one.
        Assert.DoesNotContain("uid=", game.Road.Asked.Single(asked => asked.What.Contains("launch-config")).What);
        // The rest looks into the detailed log and the viewer, which a run without debugging does
        // not have.
        if (!debug)
            return;
        var login = PlayerInfoMgr.Instance.loginData;
        // Gathered only after the login, because the session's values do not exist before it.
        string[] secrets =
        [
            PlatformUtils.GetGuestId(),
            App.LoginManager.loginRequest!.code,
            login.socketSecret,
            App.LocalStorage.GetString(LocalStorageKey.SessionKey),
            TAUtils.GET_APPID(),
        ];
        Assert.All(secrets, secret => Assert.DoesNotContain(game.Lines, line => line.Contains(secret)));

        game.Advance(1);
        game.Click("logTab");
        Log.Warn("look here");
        game.Frame();
        Assert.Contains(game.Get<Reporter>("Reporter").rows, row => row.Value.Contains("look here"));
    }

    [Fact]
    public void A_secret_among_the_plain_preferences_moves_to_the_protected_store()
    {
        using var game = new Game();
        var plain = game.Stage.Single<Preferences>();
        plain.SetString(LocalStorageKey.GuestCode, "old guest code");
        // Reading is what moves the secret: the first GetString returns the old value, stores it
        // in the protected store and removes the plain copy.
        Assert.Equal("old guest code", App.LocalStorage.GetString(LocalStorageKey.GuestCode));
        Assert.False(plain.Has(LocalStorageKey.GuestCode));
        Assert.Equal("old guest code", game.Stage.Single<ProtectedStore>().Get(LocalStorageKey.GuestCode));

        // A deleted credential must not come back from the plain copy.
        plain.SetString(LocalStorageKey.GuestCode, "older still");
        App.LocalStorage.DeleteKey(LocalStorageKey.GuestCode);
        Assert.False(App.LocalStorage.HasKey(LocalStorageKey.GuestCode));
    }

    [Fact]
    public void The_analytics_sdk_starts_with_consent_and_hears_login_and_purchase_in_order()
    {
        var sdk = new HeardAnalytics();
        using var start = new FreshStart(_ => TAUtils.Sdk = sdk);
        // Nothing may reach the SDK before the player has ticked the consent, not even the clock.
        Assert.Empty(sdk.Calls);
        start.TickAndClick();
        start.UntilHall();
        TAUtils.Recharge_click(7, 6, 4, -1);
        // The order is part of the check: the clock is set before the start, the login comes
        // before the common properties, and the purchase is flushed right after it is tracked.
        Assert.Equal(
            [
                "clock",
                "start 9f41d0a7e6c3b25f08e1d7a4c9b36e50",
                $"login {GameContext.Uid}",
                "common",
                "no automatic events",
                """recharge_click {"recharge_id":7,"recharge_value":6,"payment_platform":"APP","payment_channel":"official"}""",
                "flush",
            ],
            sdk.Calls
        );
        // The app id is chosen at each call, so switching to debug gives another one without a
        // restart.
        GlobalConst.IsDebug = true;
        Assert.Equal("e07b1d94c3a2f58e6b0d7c19a4e3f286", TAUtils.GET_APPID());
    }

    /// <summary>
    /// A numeric address is kept unless the plugin offers an IPv6 form, as for 10.0.0.6. A name
    /// with both kinds gives the IPv6 address, and one with only IPv4 gives the last in the list,
    /// 10.0.0.3. A failed lookup gives an empty text and the IPv4 family.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.1", "10.0.0.1", AddressFamily.InterNetwork)]
    [InlineData("10.0.0.6", "64:ff9b::a00:6", AddressFamily.InterNetworkV6)]
    [InlineData("both", "2001:db8::1", AddressFamily.InterNetworkV6)]
    [InlineData("old", "10.0.0.3", AddressFamily.InterNetwork)]
    [InlineData("nowhere", "", AddressFamily.InterNetwork)]
    public void A_host_becomes_an_address(string host, string address, AddressFamily family)
    {
        using var game = new Game();
        var native = game.Stage.Single<NativePlugin>();
        native.SupportsIPv6 = true;
        // The plugin answers with the address, two ampersands and the family. For ipv4 the given
        // address is kept, so the word other must never turn up in a result.
        native.GetIPv6 = ip => ip == "10.0.0.6" ? "64:ff9b::a00:6&&ipv6" : "other&&ipv4";
        native.Resolve = name =>
            name switch
            {
                "both" => [IPAddress.Parse("2001:db8::1"), IPAddress.Parse("10.0.0.2")],
                "old" => [IPAddress.Parse("10.0.0.2"), IPAddress.Parse("10.0.0.3")],
                _ => throw new SocketException(),
            };
        if (address == "")
        {
            // The failing lookup writes to the log, so both messages are announced before the
            // call.
            game.Tolerate("GetIPAddress error");
            game.Expect("Can't get IP address");
        }
        PluginHelper.Instance.ConvertIPOrHost(host, out var converted, out var convertedFamily);
        Assert.Equal((address, family), (converted, convertedFamily));
    }

    [Fact]
    public void An_enciphered_package_id_names_its_channel()
    {
        using var game = new Game();
        var settings = game.Stage.Single<ClientSettings>();
        // The game's own package id is enciphered and filed under oppo, so the channel can only be
        // found if Init reads the entry with the same CipherKey.
        settings.PackageIds = new Dictionary<string, string> { ["oppo"] = StringUtils.EncryptDES(settings.PackageId, settings.CipherKey) };
        Android.Init();
        Assert.Equal("oppo", Android.GetChannel());
    }

    [Fact]
    public void An_apple_sign_in_fails_with_a_toast_or_logs_in_without_a_name()
    {
        using var start = new FreshStart();
        App.LoginManager.OnAppleLogin(new() { error = "cancelled" });
        Assert.Equal("登录失败", start.Game.Text("tipsText"));
        // A failed sign-in must leave no request behind. The second call then starts from a clean
        // state and leads to the hall.
        Assert.Null(App.LoginManager.loginRequest);
        App.LoginManager.OnAppleLogin(new() { userId = "000123.abcdef", identityToken = "token" });
        start.UntilHall();
        // The values are escaped in the URL, so it is unescaped before the parts are compared.
        // With no name given, code carries the Chinese words for an anonymous user.
        var login = Uri.UnescapeDataString(start.Game.Road.Asked.Single(asked => asked.What.Contains("game-login")).What);
        Assert.All(["code=匿名用户", "identifier=000123.abcdef", "refresh=token", "_t=20"], part => Assert.Contains(part, login));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Of_two_accounts_the_player_keeps_the_chosen_one(int row)
    {
        using var start = new FreshStart();
        start.TickAndClick();
        start.UntilHall();
        var first = GameContext.Uid;
        // Starts the game again with a server that knows a second account beside the first, which
        // makes the client offer the choice.
        start.Again(game => game.TestControls.Pull(new() { ["lever"] = "secondAccount", ["uid"] = first }));
        var game = start.Game;
        game.Until(() => game.Find("BindAccountWindow") != null, "the choice");
        // The login has to wait for the choice, otherwise the player would already be in with one
        // of the accounts.
        Assert.DoesNotContain("login/game-login", start.Paths);
        game.Advance(0.5f);
        game.Get<BindAccountWindow>("BindAccountWindow").renders[row].Object.GetComponentsInChildren<Button>().Last().OnClick.Invoke();
        game.Advance(0.5f);
        game.Click("确定选择");
        start.UntilHall();
        // The second account's id is one above the first, so row 0 gives the first id and row 1
        // the next.
        Assert.Equal(first + row, GameContext.Uid);
    }

    /// <summary>
    /// Writes down the calls to the SDK as short texts in the order they come. It is internal
    /// because AddressSettingsTests uses it too and reads Address there.
    /// </summary>
    internal sealed class HeardAnalytics : IAnalyticsSdk
    {
        public List<string> Calls { get; } = [];
        public string Address { get; private set; } = "";

        /// <summary>
        /// The time itself is left out, as it would differ from run to run and spoil the
        /// comparison.
        /// </summary>
        public void CalibrateTime(long unixMilliseconds) => Calls.Add("clock");

        public void Start(string appId, string serverAddress)
        {
            Address = serverAddress;
            Calls.Add($"start {appId}");
        }

        public void Login(string accountId) => Calls.Add($"login {accountId}");

        public void SetCommonProperties(JsonObject properties) => Calls.Add("common");

        public void DisableAutoTrack() => Calls.Add("no automatic events");

        public void Track(string eventName, JsonObject properties, bool firstEvent) =>
            Calls.Add($"{eventName} {properties.ToJsonString()}");

        public void Flush() => Calls.Add("flush");
    }
}
