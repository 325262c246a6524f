namespace Lumora.Client.Lobby;

/// <summary>
/// Plays the lobby's music outside the table, hides the lobby's "more" menu whenever a window closes, and greets the player on a new day.
/// </summary>
sealed class HallSetup : IFeatureSetup
{
    public void Register(FeatureHooks hooks)
    {
        hooks.WindowClosed += () => App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.HideMore();
        hooks.WindowClosed += () => App.PopWindowManager.OnWindowClosed();
        hooks.DayChanged += GreetNewDay;
        hooks.SceneLoaded += PlayMusic;
        hooks.ScreenCovered += NewHallBg.SetCovered;
    }

    static void GreetNewDay()
    {
        // From his second day on, a player is greeted like all others.
        PlayerInfoMgr.Instance.loginData.isNew = false;
        App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.GreetNewDay();
    }

    static void PlayMusic(string sceneName)
    {
        if (sceneName != SceneName.GameScene3D)
            App.AudioManager.PlayMusic(PlayerInfoMgr.Instance.loginData?.fc?.newHallBgm > 0 ? AudioPath.HallBgmNew : AudioPath.HallBgm);
    }
}
