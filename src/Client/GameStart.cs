namespace Lumora.Client;

/// <summary>Where the game begins on a fresh stage, for the program, the tools and the tests alike.</summary>
public static class GameStart
{
    /// <summary>Opens the login screen, which leads on by itself.</summary>
    /// <param name="server">Base address of the game server; its own when empty.</param>
    public static void Begin(string server = "")
    {
        Stage.Current.Single<ClientSettings>().ServerAddress = server;
        var scenes = Stage.Current.Scenes;
        foreach (var name in (string[])[SceneName.LoadingScene, SceneName.NewHallScene, SceneName.GameScene3D])
            scenes.Register(name, () => Templates.Instantiate(name));
        scenes.Load(SceneName.LoadingScene);
    }

    /// <summary>The player leaves: the last events go out.</summary>
    public static void End()
    {
        if (App.MainController.hasInit)
            MWStatistic.Instance.CheckSendEvent(true);
    }

    /// <summary>A sheet for single windows, and the timers that move them; no scene, no server.</summary>
    public static void EmptySheet()
    {
        Templates.Instantiate("parts/ui-canvas");
        _ = App.MainController;
    }
}
