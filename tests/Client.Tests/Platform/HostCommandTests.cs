/*
 * Listens in on the commands that features send to the host. The test class is itself the bridge:
 * the constructor puts it in place of the former one, and Command parses and stores the JSON
 * before passing it on, so the game still gets its usual answers. Sent then picks the stored
 * commands of one type.
 */
namespace Lumora.Client.Tests.Platform;

/// <summary>The commands that features send to the host.</summary>
public sealed class HostCommandTests : IDisposable, IHostBridge
{
    readonly Table.ScriptedTable table = new();
    readonly List<JsonNode?> commands = [];
    readonly IHostBridge host;

    public HostCommandTests()
    {
        // The tuple below reads the old bridge before it is overwritten. Host therefore holds the
        // former bridge, and forwarding to it does not come back to this class.
        var connection = table.Game.Stage.Single<HostConnection>();
        (host, connection.Bridge) = (connection.Bridge, this);
    }

    public void Dispose() => table.Dispose();

    IEnumerable<JsonNode?> Sent(string type) => commands.Where(command => command.Text("type") == type);

    [Fact]
    public void A_shared_link_takes_its_thumbnail_from_the_share_host()
    {
        table.Game.Stage.Single<ClientSettings>().ShareDomain = "https://share.test";
        WeChatController.Instance.ShareWebpageToWX(0, "https://page.test", "title", "text");
        var share = Sent(AndroidType.ShareWeixin).Single().Get("param");
        Assert.Equal("https://share.test/web/dev/share/shareThumbImg.png", share.Text("imagePath"));
    }

    [Theory]
    [InlineData(RunningPlatform.Android, 1)]
    [InlineData(RunningPlatform.Ios, 0)]
    public void An_iPhone_does_not_ask_the_Android_host_for_a_portrait(RunningPlatform platform, int requests)
    {
        var window = App.WindowManager.Open<SelectAvatarWindow>(WindowConst.SelectAvatarWindow, 1)!;
        // Set before the click, since the button's action is where the platform matters: Android
        // leads to one SelectImage command, an iPhone to none.
        App.DeviceManager.Platform = platform;
        window.UpdateAvatar.GetComponent<Button>()!.OnClick.Invoke();
        Assert.Equal(requests, Sent(AndroidType.SelectImage).Count());
    }

    string IHostBridge.Command(string json)
    {
        commands.Add(Json.Parse(json));
        return host.Command(json);
    }

    byte[]? IHostBridge.LoadFile(string path) => host.LoadFile(path);
}
