/*
 * Starts the game as on iOS and checks what differs there: the guest login behind a second window
 * and a disclaimer, and launch links that name a room. The tests drive the real login screen
 * through Press and read the outcome from the requested paths and the login state.
 */
namespace Lumora.Client.Tests.Login;

/// <summary>The login screen as the iOS build shows it.</summary>
public sealed class IosLoginTests : IDisposable
{
    /// <summary>
    /// The platform is set in the callback that runs before the login screen opens, because the
    /// screen is built for the platform it finds.
    /// </summary>
    readonly FreshStart start = new(_ => App.DeviceManager.Platform = RunningPlatform.Ios);
    OnlineGame Game => start.Game;

    public void Dispose() => start.Dispose();

    [Fact]
    public void A_guest_login_starts_through_the_other_ways_and_the_disclaimer()
    {
        Assert.Equal(Game.Stage.Single<ClientSettings>().MessengerAppId, WeChatController.Instance.APP_ID);
        Assert.True(Game.Host.Screen.KeepAwake);
        Press("gameLegalToggle");
        Press("IosOtherLogin");
        var others = App.WindowManager.GetWindow<OtherLoginWindow>(WindowConst.OtherLoginWindow)!;
        // The button is hidden by hand so that UpdateUI has to bring it back before the next
        // click.
        others.IosGuestLogin2.Object.SetActive(false);
        others.UpdateUI();
        Press("IosGuestLogin2");
        Press("DisclaimerWindow/guestBtn");
        Game.Until(() => start.Paths.Contains("login/game-login"), "the login");
        Assert.Equal(LoginRequestType.Guest, App.LoginManager.GetLoginRequest()!.type);
        Assert.Contains("wechat/check-wechat-accounts", start.Paths);
        Assert.DoesNotContain("vmr/config/app-update-config", start.Paths);
    }

    [Fact]
    public void A_launch_link_names_the_room_to_join()
    {
        App.MainController.OpenIosApp("lumora%3A%2F%2FroomId%3D654321%26from%3Da+b");
        Assert.Equal((654321, "a b"), (PlatformUtils.GetFriendRoomId(), PlatformUtils.runParam["from"].ToString()));
    }

    void Press(string target)
    {
        Game.Advance(0.5f);
        Game.Click(target);
    }
}
