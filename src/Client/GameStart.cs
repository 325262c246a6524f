namespace Lumora.Client;

/// <summary>Entry point of the game on a fresh stage, shared by the program, the tools and the tests.</summary>
public static class GameStart
{
    /// <summary>Opens the login screen, which continues by itself.</summary>
    /// <param name="server">Base address of the game server; its own when empty.</param>
    /// <param name="isRemote">It is somebody else's server, which must not learn what signs the player in on his own.</param>
    public static void Begin(string server = "", bool isRemote = false)
    {
        var settings = Stage.Current.Single<ClientSettings>();
        (settings.ServerAddress, settings.IsRemote) = (server, isRemote);
        var scenes = Stage.Current.Scenes;
        foreach (var name in (string[])[SceneName.LoadingScene, SceneName.NewHallScene, SceneName.GameScene3D])
            scenes.Register(name, () => Templates.Instantiate(name));
        scenes.Load(SceneName.LoadingScene);
    }

    /// <summary>Called on exit: sends the remaining analytics events.</summary>
    public static void End()
    {
        if (App.MainController.hasInit)
            MWStatistic.Instance.CheckSendEvent(true);
    }

    /// <summary>Sets up only a canvas and the timers, to show single windows without a scene or server.</summary>
    public static void EmptySheet()
    {
        Templates.Instantiate("parts/ui-canvas");
        _ = App.MainController;
    }
}
