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
    public IEnumerator StartGPS() => DeviceLocation.Instance.Run(SendMsg);
}
