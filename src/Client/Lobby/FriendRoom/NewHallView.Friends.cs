namespace Lumora.Client.Lobby;

/// <summary>Shows the friend-room panel in place of the lobby's content.</summary>
public sealed partial class NewHallView
{
    public FriendRoomWindow friendRoomWindow = null!;

    SceneObject[] Hidden => [Left.Object, CardGroup, Down, AvatarNode.Object, SettingBtn, topRight];

    public void OnCreateRoom()
    {
        friendRoomWindow.Object.SetActive(true);
        friendRoomWindow.PlayShowWindow();
        foreach (var group in Hidden)
            group.SetActive(false);
        Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Lobby);
        Statistic.HallAbBtnClick(Statistic.WayIn.FriendRooms, GameType.TypeFriendRoom);
    }

    public void CloseFriendRoom() => friendRoomWindow.PlayHideWindow(CloseFriendRoomCallback);

    void CloseFriendRoomCallback()
    {
        friendRoomWindow.Object.SetActive(false);
        foreach (var group in Hidden)
            group.SetActive(true);
        ShowOpenAnimate();
        if (checkPopNotice)
        {
            App.PopWindowManager.ClearActivities();
            StartGreetings(greetings[..^1]);
            checkPopNotice = false;
        }
        if (GameUtils.Gray)
            App.DisplayUtils.SetGray(Object);
    }
}
