namespace Lumora.Client;

/// <summary>Where the game begins on a fresh stage, for the program, the tools and the tests alike.</summary>
public static class GameStart
{
    /// <param name="server">Base address of the game server; its own when empty.</param>
    public static void Begin(string server = "")
    {
        Stage.Current.Single<ClientSettings>().ServerAddress = server;
        Templates.Instantiate("parts/ui-canvas");
        _ = App.MainController;     // drives the timers
    }
}
