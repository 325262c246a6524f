namespace Lumora.Client.Platform;

/// <summary>Asks for the permission to send notifications, and notices when the game was opened from one.</summary>
public sealed class NotificationMgr : MonoSingleton<NotificationMgr>
{
    /// <summary>What the player had just done when he was asked for the permission, as analytics know it.</summary>
    public const string AfterOnlineReward = "1",
        AfterSignIn = "2",
        AfterRelief = "3";

    const string LastRequestKey = "RequestNotificationAuthorization_Data",
        SwitchedOnKey = "RequestNotificationAuth";

    /// <summary>The token for remote pushes. Only iOS hands one out.</summary>
    public string savedDeviceToken { get; set; } = "";

    public LocalNotifications? Platform { get; private set; }
    public bool Initialized => Platform != null;
    public bool inForeground { get; private set; } = true;

    public override void Init()
    {
        if (Initialized)
            return;
        Platform = new();
        OnForegrounding();
    }

    public void OnFocus(bool hasFocus)
    {
        if (Platform == null)
            return;
        inForeground = hasFocus;
        if (hasFocus)
            OnForegrounding();
        else
            Platform.OnBackground();
    }

    void OnForegrounding()
    {
        CheckClickNotification();
        Platform?.OnForeground();
    }

    void CheckClickNotification()
    {
        var clicked = Platform?.GetLastNotification() != null;
        Log.Debug(clicked ? "CheckClickNotification true" : "CheckClickNotification false");
        if (clicked)
            Statistic.NotificationClick();
    }

    // ---- the permission ----

    /// <summary>Asks for the permission in the lobby, at most once in the configured number of days.</summary>
    /// <param name="type">The occasion, such as <see cref="AfterSignIn"/>.</param>
    public void RequestNotificationAuthorization(string type) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                if (Json.Parse(text) is not { } config)
                    return;
                var now = GameUtils.GetTimestamp();
                var last = StoredTime.Get(LastRequestKey, now);
                if (last != 0 && now - last < config.FirstItem("data").Int("pushCD") * DateUtils.DayMs)
                    return;
                StoredTime.Set(LastRequestKey, now);
                if (App.ViewManager.IsShow(ViewConst.Hall))
                    AskIfSwitchedOff(type);
            }
        );

    void AskIfSwitchedOff(string type)
    {
        Android.SendToJava(AndroidType.getui_turn_on_push);
        if (Android.SendToJava(AndroidType.IsNotifyEnabled) != "0")
            return;
        Log.Debug("通知权限关闭");
        GameUtils.ShowSysTipsNew(
            PopUpType.NORMAL,
            "允许翠岭APP向您发送通知，以及时获取各类活动信息和奖励",
            sureCallBack: () =>
            {
                Statistic.NotificationsAsked(type, allowed: true);
                OpenNotificationSetting();
            },
            sureLabel: "前往设置",
            cancelLabel: "",
            clickBgClose: true,
            closeBgBack: () => Statistic.NotificationsAsked(type, allowed: false)
        );
    }

    public void OpenNotificationSetting() => Android.SendToJava(AndroidType.OpenNoticeSetting);

    /// <summary>Switches pushes on, once on this device; false when that was done before.</summary>
    [CalledByPatches]
    public bool TryRequestAuthorizationOnLauncher()
    {
        if (GameUtils.GetLocalStorage(SwitchedOnKey) == "1")
            return false;
        GameUtils.SetLocalStorage(SwitchedOnKey, "1");
        RequestAuthorizationOnLauncher();
        return true;
    }

    public void RequestAuthorizationOnLauncher() => Android.SendToJava(AndroidType.getui_turn_on_push);

    /// <summary>The question on iOS, at most once a day.</summary>
    [CalledByPatches]
    public void CheckReqPermission()
    {
        var now = GameUtils.GetTimestamp();
        if (
            App.DeviceManager.GetRunningPlatform() != RunningPlatform.Ios
            || App.LocalStorage.GetInt(LocalStorageKey.NotificationState) != 0
            || !GameUtils.CheckIsAnotherDay(StoredTime.Get(LocalStorageKey.NotificationPopDay, now) / 1000, now / 1000)
        )
            return;
        StoredTime.Set(LocalStorageKey.NotificationPopDay, now);
        GameUtils.ShowSysTipsNew(
            PopUpType.NORMAL,
            $"《{GlobalConst.ProductName}》想给您发送通知，下次奖励可领时提醒您领取。",
            sureCallBack: () =>
            {
                RequstDeviceToken(true);
                Statistic.OnlineRewardReminder(allowed: true);
            },
            cancelCallBack: () => Statistic.OnlineRewardReminder(allowed: false),
            sureLabel: "允许",
            cancelLabel: "不允许"
        );
    }

    // ---- the token for remote pushes ----

    /// <summary>Only writes to the log: this host has no token to ask for.</summary>
    /// <param name="reqPerm">Whether a phone may ask the player for the permission.</param>
    public void RequstDeviceToken(bool reqPerm)
    {
        Log.Debug("NotificationMgr RequstDeviceToken start");
        Log.Debug("NotificationMgr RequstDeviceToken end");
    }

    [CalledByPatches]
    public void SendToken()
    {
        App.MessageCenter.AddListener(HttpMsg.DEVICE_TOKEN, OnSendTokenEnd);
        MahjongHttpCmd.SendDeviceToken(savedDeviceToken);
        Platform?.DismissAllDisplayedNotifications();
    }

    void OnSendTokenEnd(object? answer) => Log.Debug($"NotificationMgr OnSendTokenEnd{answer}");

    public void OnSendTokenError() => Log.Debug("NotificationMgr OnSendTokenError");
}
