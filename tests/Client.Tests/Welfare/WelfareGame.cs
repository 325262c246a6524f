namespace Lumora.Client.Tests.Welfare;

/// <summary>A new player in the lobby, on a host that records its commands and answers as a test says.</summary>
public sealed class WelfareGame : OnlineGame, IHostBridge
{
    readonly IHostBridge host;

    public WelfareGame(Action<WelfareGame>? before = null)
    {
        var connection = Stage.Single<HostConnection>();
        (host, connection.Bridge) = (connection.Bridge, this);
        before?.Invoke(this);
        EnterLobby();
        Advance(3);
    }

    public List<string> Commands { get; } = [];
    public Dictionary<string, string> Replies { get; } = new() { [AndroidType.GetHasVideo] = "1" };

    public static long Coins => Wallet.Current.Coins;
    public long Ledger => Server.Accounts.Find(GameContext.Uid)!.Coin;

    /// <summary>The addresses asked so far that contain the text.</summary>
    public string[] Asked(string path) =>
        [.. Road.Asked.Select(asked => Uri.UnescapeDataString(asked.What)).Where(url => url.Contains(path))];

    public void Lever(string json) => TestControls.Pull(Json.Parse(json)!.AsObject());

    public void Open(string window, params object?[] data)
    {
        App.WindowManager.Open(window, data);
        Advance(0.5f);
    }

    /// <summary>Clicks, and waits longer than a double click takes.</summary>
    public void Press(string target)
    {
        Click(target);
        Advance(0.6f);
    }

    string IHostBridge.Command(string json)
    {
        Commands.Add(Json.Parse(json).Text("type"));
        return Replies.GetValueOrDefault(Commands[^1]) ?? host.Command(json);
    }

    byte[]? IHostBridge.LoadFile(string path) => host.LoadFile(path);
}
