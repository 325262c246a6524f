/*
 * Swaps the lobby's content for the friend-room panel and back. Opening activates the panel, lets
 * it slide in and fades the lobby groups out; closing goes through the panel's PlayHideWindow,
 * which calls back here to fade the panel and bring the groups back. Both directions first clear
 * the running sequences, then queue their own fades through Leave.
 */
namespace Lumora.Client.Lobby;

/// <summary>Shows the friend-room panel in place of the lobby's content.</summary>
public sealed partial class NewHallView
{
    public FriendRoomWindow friendRoomWindow = null!;

    SceneObject[] Hidden => [Left.Object, CardGroup, Down, AvatarNode.Object, SettingBtn, topRight];

    public void OnCreateRoom()
    {
        ClearSequences();
        friendRoomWindow.Object.SetActive(true);
        friendRoomWindow.PlayShowWindow();
        Leave(Hidden);
        Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Lobby);
        Statistic.HallAbBtnClick(Statistic.WayIn.FriendRooms, GameType.TypeFriendRoom);
    }

    public void CloseFriendRoom() => friendRoomWindow.PlayHideWindow(CloseFriendRoomCallback);

    /// <summary>
    /// PlayHideWindow runs this before it clears friendRoomIsOpen and raises the window-closed
    /// hook.
    /// </summary>
    void CloseFriendRoomCallback()
    {
        // Must come before the groups are shown: a fade left over from opening would deactivate
        // them again when it ends.
        ClearSequences();
        Leave(friendRoomWindow.Object);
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

    /// <summary>Fades the objects out and hides them. They take no presses meanwhile.</summary>
    void Leave(params SceneObject[] objects)
    {
        foreach (var leaving in objects)
        {
            var sheet = leaving.GetComponent<CanvasGroup>() ?? leaving.AddComponent<CanvasGroup>();
            sheet.BlocksPresses = false;
            AddSequence(
                Stage
                    .Tweens.Play(Tween.FadeGroup(sheet, 0, BaseWindow.AnimationTime))
                    .Set(() =>
                    {
                        // Alpha and presses are restored once the object is hidden, so a later
                        // SetActive(true) is enough to show it opaque and usable.
                        leaving.SetActive(false);
                        (sheet.Alpha, sheet.BlocksPresses) = (1, true);
                    })
            );
        }
    }
}
