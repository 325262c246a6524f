using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>The create button. A room with the position check first needs the permission to locate the device.</summary>
public sealed partial class CreateFriendRoomWindow
{
    /// <summary>Sends the request. Without the permission the room is created with the position check off.</summary>
    public void SendMsg(bool lactionAuthorised)
    {
        if (!lactionAuthorised && dingweiConfig?.GetValue() == 1)
            dingweiConfig.ResetByValue(0);
        var onlyGroup = OnlyGroupConfig?.GetValue() == 1 && onlyGroupCheckBox is { Object.ActiveSelf: true };
        contentGroup.SendMsg(lactionAuthorised, onlyGroup);
        App.LocalStorage.SetInt(LocalStorageKey.CreateRoomIndex, leftGroup.Index);
    }

    void OnCreateRoom()
    {
        if (dingweiConfig?.GetValue() != 1)
            SendMsg(false);
        else if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android)
            GameUtils.AuthLocation(granted =>
            {
                if (this.IsAlive())
                    SendMsg(granted);
            });
        else if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || App.DeviceManager.GetIsEditor())
            StartRoutine(StartGPS());
        Statistic.CreateRoomCreate();
    }

    /// <summary>Where no host asks for the permission, starting the location service does.</summary>
    public IEnumerator StartGPS()
    {
        const float Metres = 5;
        const int LongestStart = 20,
            InUse = 100;
        var location = DeviceLocation.Instance;
        if (!location.EnabledByUser)
        {
            // The first start only asks for the permission.
            location.Start(Metres, Metres);
            yield return null;
        }
        location.Start(Metres, Metres);
        var seconds = 0;
        for (; location.Status == LocationStatus.Initialising && seconds < LongestStart; seconds++)
            yield return Wait.Seconds(1);
        SendMsg(seconds < LongestStart && location.Status != LocationStatus.Failed);
        // The position itself is read later, at the table.
        yield return Wait.Seconds(InUse);
        location.Stop();
    }
}
