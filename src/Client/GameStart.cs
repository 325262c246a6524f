namespace Lumora.Client;

/// <summary>Entry point of the game on a fresh stage, shared by the program, the tools and the tests.</summary>
public static class GameStart
{
    /// <summary>Seconds after which a move to another server shows the login screen's progress.</summary>
    const float MoveTime = 5;

    /// <summary>Opens the login screen, which continues by itself.</summary>
    /// <param name="server">Base address of the game server; its own when empty.</param>
    /// <param name="isRemote">It is somebody else's server, which must not learn what signs the player in on his own.</param>
    /// <param name="move">What has led here from another server; null when the program starts.</param>
    public static void Begin(string server = "", bool isRemote = false, Move? move = null)
    {
        var settings = Stage.Current.Single<ClientSettings>();
        (settings.ServerAddress, settings.IsRemote) = (server, isRemote);
        if (isRemote && server.Length > 0)
            ServerKey.Insist(new(server), move?.Visit?.Game ?? ServerKey.Kept(new(server)));
        var scenes = Stage.Current.Scenes;
        foreach (var name in (string[])[SceneName.LoadingScene, SceneName.NewHallScene, SceneName.GameScene3D])
            scenes.Register(name, () => Templates.Instantiate(name));
        scenes.Load(SceneName.LoadingScene);
        if (move == null)
            return;
        Visits.Current.Begin(move);
        HideFirstLogin(scenes);
    }

    /// <summary>
    /// A player who only changes servers has not left the game, so he does not see it start: the last picture leads to the lobby or the
    /// table. When he signs out later, he does see the login screen.
    /// </summary>
    static void HideFirstLogin(Scenes scenes) =>
        scenes.Register(
            SceneName.LoadingScene,
            () =>
            {
                Templates.Instantiate(SceneName.LoadingScene);
                scenes.CompleteWhen(() => App.WindowManager.IsShow(WindowConst.SmallPopWindow), MoveTime);
                scenes.Register(SceneName.LoadingScene, () => Templates.Instantiate(SceneName.LoadingScene));
            }
        );

    /// <summary>Called on exit: frees the player's seat at a table that has not begun, and sends the remaining analytics events.</summary>
    public static void End()
    {
        if (!App.MainController.hasInit)
            return;
        // The player's own server ends too.
        if (Stage.Current.Single<ClientSettings>().IsRemote && TableNow.IsWaitingRoom)
        {
            MahjongSocketCmd.HomeQuit(false);
            App.Socket.Close(); // once that is sent; the answer would lead to the lobby
        }
        MWStatistic.Instance.CheckSendEvent(true);
    }

    /// <summary>Sets up only a canvas and the timers, to show single windows without a scene or server.</summary>
    public static void BeginEmpty()
    {
        Templates.Instantiate("parts/ui-canvas");
        _ = App.MainController; // it runs the timers once it has been asked for
    }
}
