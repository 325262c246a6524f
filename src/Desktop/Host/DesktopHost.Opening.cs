using System.Net;
using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Platform;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.TableServer;

namespace Lumora.Desktop.Host;

/// <summary>Opens the player's own server to friends in the network when he invites them, and closes it again.</summary>
public sealed partial class DesktopHost
{
    /// <summary>A server takes four ports in a row.</summary>
    const int FirstPort = 9100,
        PortStep = 4,
        Attempts = 10;

    /// <summary>Friends find their accounts here again as long as the port stays the same.</summary>
    const string PortKey = "host.open-port";

    GameServer? ownServer;
    HostQuestion? openingQuestion;
    bool isOpening;

    /// <summary>The local server; null when the player is on another one.</summary>
    public GameServer? OwnServer
    {
        get => ownServer;
        set
        {
            ownServer = value;
            stage.Single<OpenGame>().Manage = AskToClose;
            ShowWhetherOpen();
        }
    }

    /// <summary>Only this computer reaches the game: nobody could follow an invitation.</summary>
    bool IsPrivate => OwnServer is { IsOpen: false };

    /// <summary>Whether friends reach the player's own server there, or have done so before.</summary>
    public bool IsOwn(Uri server)
    {
        if (server.Authority == OwnServer?.OpenAddress?.Authority)
            return true;
        var usualPlace =
            settings.NetworkAddress.Length > 0
                ? settings.NetworkAddress
                : $"{LocalNetwork.Address()}:{App.LocalStorage.GetInt(PortKey, FirstPort)}";
        return server.Authority == usualPlace;
    }

    /// <summary>Asks the neighbours in the network for the room with this number.</summary>
    public async Task<Client.Login.Invitation?> FindRoom(int number)
    {
        var own = settings.NetworkAddress.Length > 0 ? IPEndPoint.Parse(settings.NetworkAddress).Address : null;
        var found = await Task.Run(async () =>
            (own ?? LocalNetwork.Address()) is { } address ? await RoomFinder.Find(number, address, CancellationToken.None) : null
        );
        return found == null ? null : new(number, found.Host, GameUtils.GetCategroyDes(found.Game), [found.Server]);
    }

    void ShowWhetherOpen() => stage.Single<OpenGame>().IsOpen = OwnServer is { IsOpen: true };

    void OfferToOpen(JsonNode? share)
    {
        if (openingQuestion.IsAlive() || isOpening)
            return;
        GameUtils.HideTips();
        openingQuestion = HostQuestion.Ask(
            "让好友进来？",
            "好友通过网络进来，要先为他们打开您的游戏",
            share == null ? "打开" : "打开并邀请",
            () => _ = OpenFor(share)
        );
        openingQuestion.hostYes.GetComponent<Button>()!.Style = "primary";
    }

    async Task OpenFor(JsonNode? share)
    {
        isOpening = true;
        var before = OwnServer!.BaseAddress;
        var fault = await Open(OwnServer);
        isOpening = false;
        ShowWhetherOpen();
        if (fault != null)
            HostQuestion.Tell("没能打开", fault);
        else if (share != null)
            // Its link was made while the game was private.
            Share(JsonNode.Parse(share.ToJsonString().Replace(Root(before), Root(OwnServer.OpenAddress!), StringComparison.Ordinal)));

        static string Root(Uri server) => server.GetLeftPart(UriPartial.Authority);
    }

    /// <returns>What the player can do when it did not work; null when it did.</returns>
    async Task<string?> Open(GameServer server)
    {
        var wanted = settings.NetworkAddress.Length > 0 ? IPEndPoint.Parse(settings.NetworkAddress) : null;
        if ((wanted?.Address ?? LocalNetwork.Address()) is not { } address)
            return "这台电脑没有连上网络。请连上好友所在的网络，再邀请一次";
        var first = wanted?.Port ?? App.LocalStorage.GetInt(PortKey, FirstPort);
        for (var attempt = 0; attempt < Attempts; attempt++)
            try
            {
                var port = first + attempt * PortStep;
                await server.Open(new(address, port));
                if (wanted == null && !App.LocalStorage.HasKey(PortKey))
                    App.LocalStorage.SetInt(PortKey, port);
                return null;
            }
            catch (IOException e)
            {
                // Another game on this computer may have taken the ports.
                stage.Log.Warn(e.Message);
            }
        return "网络端口都被其他程序占用了。请关掉别的游戏窗口，再邀请一次";
    }

    void AskToClose()
    {
        if (openingQuestion.IsAlive() || OwnServer?.OpenAddress is not { } address)
            return;
        openingQuestion = HostQuestion.Ask(
            "不再让好友进来？",
            $"好友现在可以从 {address.Authority} 进来。关闭以后，正在这里玩的好友也会断开",
            "关闭",
            () => _ = Close()
        );
    }

    async Task Close()
    {
        await OwnServer!.Close();
        ShowWhetherOpen();
        GameUtils.ToastTips("已关闭，好友进不来了");
    }
}
