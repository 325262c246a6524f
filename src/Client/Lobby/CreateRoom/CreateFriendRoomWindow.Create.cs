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
        var location = DeviceLocation.Instance;
        Log.Debug("开始获取定位信息");
        if (!location.EnabledByUser)
        {
            Log.Debug("未授权定位权限，启动定位服务");
            location.Start(Metres, Metres);
            yield return null;
        }
        location.Start(Metres, Metres);
        Log.Debug("启动定位服务");
        var checks = 20;
        for (; location.Status == LocationStatus.Initialising && checks > 0; checks--)
        {
            Log.Debug("unit定位服务正在初始化...");
            yield return Wait.Seconds(1);
        }
        SendMsg(checks > 0 && location.Status != LocationStatus.Failed);
        if (checks == 0)
            Log.Debug("获取定位信息超时");
        yield return Wait.Seconds(100);
        location.Stop();
    }
}
