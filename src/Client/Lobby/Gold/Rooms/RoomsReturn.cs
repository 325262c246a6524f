namespace Lumora.Client.Lobby;

/// <summary>The way back to the list of rooms for a player who has gone from there to a table and gives up the search for others.</summary>
public sealed class RoomsReturn
{
    BeanHomeInfo? rooms;
    bool isDue;

    public static RoomsReturn Current => Stage.Current.Single<RoomsReturn>();

    /// <summary>The player enters a coin room. From one table he goes on to the next without a list.</summary>
    public void Leave()
    {
        if (App.SceneController.GetCurSceneKey() == SceneConst.Hall)
            rooms = App.WindowManager.GetWindow<NewHallMainWindow>(WindowConst.NewHallMainWindow)?.data;
    }

    /// <param name="givesUp">False as soon as a table has been found after all.</param>
    public void SetSearch(bool givesUp) => isDue = givesUp;

    /// <summary>The lobby has opened.</summary>
    public void Arrive()
    {
        var list = isDue ? rooms : null;
        (rooms, isDue) = (null, false);
        if (list != null)
            App.WindowManager.Open(WindowConst.NewHallMainWindow, list);
    }
}
