using System.Net;
using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Platform;
using Lumora.Engine;
using Lumora.TableServer;

namespace Lumora.Desktop.Host;

/// <summary>Opens the player's own server to friends in the network when he invites them, and closes it again.</summary>
public sealed partial class DesktopHost
{
    /// <summary>A server takes four ports in a row.</summary>
    const int FirstPort = 9100,
        PortStep = 4,
        Attempts = 10,
        AnyPort = 0;

    /// <summary>An invitation that a friend has kept still leads here as long as the port stays the same.</summary>
    const string PortKey = "host.open-port";

    HostQuestion? openingQuestion;
    bool isOpening;

    /// <summary>The local server, also while the player is a guest on another one; null when he has none.</summary>
    public GameServer? OwnServer { get; set; }

    /// <summary>Only this computer reaches the game: nobody could follow an invitation.</summary>
    bool IsPrivate => OwnServer is { IsOpen: false } && !Visits.Current.IsGuest;

    /// <summary>Where the settings want the game to be reached; null leaves that to the game.</summary>
    IPEndPoint? Wanted => settings.NetworkAddress.Length > 0 ? IPEndPoint.Parse(settings.NetworkAddress) : null;

    /// <summary>Whether the invitation leads to the player's own game.</summary>
    public bool IsOwn(Client.Login.Invitation invitation) => OwnServer != null && invitation.Game == OwnServer.GameId;

    /// <summary>Asks the neighbours in all networks for the room with this number.</summary>
    /// <param name="game">The id of the game that has it; empty when it is not known.</param>
    public async Task<Client.Login.Invitation?> FindRoom(int number, string game)
    {
        var found = await Task.Run(() =>
            RoomFinder.Find(
                number,
                game,
                Wanted is { } wanted && IPAddress.IsLoopback(wanted.Address)
                    ? [LocalNetwork.Loopback(wanted.Address)]
                    : OwnServer?.Networks ?? LocalNetwork.All()
            )
        );
        return found == null ? null : new(number, found.Host, GameUtils.GetCategroyDes(found.Game), [found.Server]) { Game = found.GameId };
    }

    void ShowWhetherOpen()
    {
        var sign = stage.Single<OpenGame>();
        sign.IsOpen = OwnServer is { IsOpen: true };
        sign.IsInNewNetwork = OwnServer is { IsInNewNetwork: true };
    }

    void OpenHere()
    {
        if (OwnServer?.OpenHere() == true)
            GameUtils.ToastTips("这个网络的好友也可以进来了");
    }

    /// <summary>The links to a game's pages are written for one address. Friends get all by which they may reach it.</summary>
    string ForFriends(string text) =>
        Visits.Current.Visit is { } visit ? Client.Login.Invitation.Readdress(text, visit.Servers, visit.Game)
        : OwnServer is { IsOpen: true } own ? Client.Login.Invitation.Readdress(text, own.OpenAddresses, own.GameId!)
        : text;

    /// <summary>The button itself says what it does, so nothing is asked.</summary>
    void LetIn()
    {
        if (!isOpening)
            _ = OpenFor(null);
    }

    void OfferToOpen(JsonNode? share)
    {
        if (openingQuestion.IsAlive() || isOpening)
            return;
        GameUtils.HideTips();
        openingQuestion = HostQuestion.Offer(
            "让好友进来？",
            "好友通过网络进来，要先为他们打开您的游戏",
            "打开并邀请",
            () => _ = OpenFor(share)
        );
    }

    async Task OpenFor(JsonNode? share)
    {
        isOpening = true;
        string? fault;
        try
        {
            fault = await Open(OwnServer!);
        }
        catch (Exception e)
        {
            stage.Log.Warn($"The game could not be opened to friends: {e}");
            fault = "游戏遇到了问题。请重开游戏，再试一次";
        }
        isOpening = false;
        if (fault != null)
            HostQuestion.Tell("没能打开", fault);
        else if (share != null)
            Share(share);
    }

    /// <returns>What the player can do when it did not work; null when it did.</returns>
    async Task<string?> Open(GameServer server)
    {
        if (!server.CanOpen)
            return "用 --debug 打开的游戏不让别人进来。请不带这个选项，再重开游戏";
        var address = Wanted?.Address ?? IPAddress.Any;
        if (!IPAddress.IsLoopback(address))
        {
            if (server.Networks.Count == 0)
                return "这台电脑没有连上网络。请连上好友所在的网络，再试一次";
            if (!address.Equals(IPAddress.Any) && !server.Networks.Any(network => network.Address.Equals(address)))
                return $"设置里的 NetworkAddress 是 {address}，这台电脑现在没有这个地址。请先连上那个网络；如果不再用它，就从 settings.json 里删掉这一项，再重开游戏";
        }
        if (server.OpenHere())
            return null;
        var first = Wanted?.Port ?? App.LocalStorage.GetInt(PortKey, FirstPort);
        // Windows may keep all of them for itself. Then any free ones do, since invitations and answers to room numbers name the port.
        int[] ports = Wanted != null ? [first] : [.. Enumerable.Range(0, Attempts).Select(attempt => first + attempt * PortStep), AnyPort];
        foreach (var port in ports)
            try
            {
                await server.Open(new(address, port));
                if (Wanted == null && port != AnyPort && !App.LocalStorage.HasKey(PortKey))
                    App.LocalStorage.SetInt(PortKey, port);
                return null;
            }
            catch (IOException e)
            {
                // Another game on this computer may have taken the ports.
                stage.Log.Warn(e.Message);
            }
        return $"从 {first} 开始的网络端口都被其他程序占用了。请关掉别的游戏窗口，再试一次";
    }

    void AskToClose()
    {
        if (openingQuestion.IsAlive() || OwnServer?.OpenAddress is not { } address)
            return;
        openingQuestion = HostQuestion.Ask(
            "不再让好友进来？",
            $"好友现在可以从 {address.Authority} 进来。关闭以后，正在您的游戏里玩的好友也会断开",
            "关闭",
            () => _ = Close()
        );
    }

    async Task Close()
    {
        await OwnServer!.Close();
        GameUtils.ToastTips("已关闭，好友进不来了");
    }
}
