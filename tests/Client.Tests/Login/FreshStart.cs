using Lumora.Desktop.Host;

namespace Lumora.Client.Tests.Login;

/// <summary>
/// The whole game as a player starts it: login screen, host and server. <see cref="Again"/> starts it once more with the same data.
/// </summary>
public sealed class FreshStart : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("lumora-login").FullName;

    public FreshStart(Action<OnlineGame>? before = null) => Game = Open(before);

    public OnlineGame Game { get; private set; }
    public DesktopHost Host { get; private set; } = null!;
    public string Data => data;

    /// <summary>The paths asked over HTTP so far, without the event log.</summary>
    public string[] Paths => [.. Game.Road.Asked.Select(asked => PathOf(asked.What)).Where(path => path != "statistic/event")];

    /// <param name="before">Runs before the login screen opens.</param>
    /// <param name="isRemote">The server counts as somebody else's.</param>
    /// <param name="move">The game comes from another server.</param>
    public void Again(Action<OnlineGame>? before = null, bool isRemote = false, Move? move = null)
    {
        Game.Dispose();
        Game = Open(before, isRemote, move);
    }

    /// <summary>Ticks the consent box and clicks the login button, as a new player does.</summary>
    public void TickAndClick()
    {
        Game.Until(() => Game.Find("OfficialWeixinLogin") != null, "the login button");
        Game.Click("gameLegalToggle");
        Game.Click("OfficialWeixinLogin");
    }

    /// <summary>Clicks the login button again; consent is already given.</summary>
    public void ClickAgain()
    {
        Game.Until(() => Game.Find("OfficialWeixinLogin") != null, "the login button");
        Game.Advance(0.5f); // two clicks in a row count as one
        Game.Click("OfficialWeixinLogin");
    }

    public void UntilHall() => Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Hall, "the lobby", 30);

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(data, true);
    }

    OnlineGame Open(Action<OnlineGame>? before, bool isRemote = false, Move? move = null)
    {
        var game = new OnlineGame(data, serverData: Path.Combine(data, "server"));
        before?.Invoke(game);
        Host = new() { Cashier = new(game.Server.BaseAddress, game.Server.PaymentToken) };
        if (!isRemote)
            Host.Watch(game.Server);
        GameStart.Begin(game.Server.BaseAddress.ToString(), isRemote, move);
        game.Until(() => App.ViewManager.GetView<LoadingView>(ViewConst.Loading) is { Ready: true }, "the login screen");
        return game;
    }

    static string PathOf(string url) => new Uri(url).AbsolutePath["/server1/".Length..];
}
