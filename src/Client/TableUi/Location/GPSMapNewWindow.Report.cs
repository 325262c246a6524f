namespace Lumora.Client.TableUi;

/// <summary>Asking for the location permission, and the position report that the player starts from the map.</summary>
public sealed partial class GPSMapNewWindow
{
    const float SampleLatitude = 39.342793f,
        SampleLongitude = 116.72424f;

    /// <summary>Seconds between the first position that an iPhone gives and the report of it.</summary>
    const float FirstReportDelay = 2.8f;

    public SceneObject BtnAuth = null!,
        BtnReport = null!;

    bool autoReported;

    /// <summary>The next report follows a permission that was just given.</summary>
    bool ByAuth;

    /// <summary>The iOS host was asked for the permission's state because the player pressed the button.</summary>
    bool isAuth;
    PositionReporter? reporter;
    StreetLookup? streetLookup;

    PositionReporter Reporter => reporter ??= new(this) { Reported = OnReported };

    void OnAuth()
    {
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios)
        {
            isAuth = true;
            WeChatController.Instance.CheckIOSLocation();
            return;
        }
        if (App.DeviceManager.GetRunningPlatform() is RunningPlatform.Editor or RunningPlatform.Windows)
        {
            // Development builds have no location service.
            GameUtils.GetGeoLocation(SampleLatitude, SampleLongitude);
            return;
        }
        BtnReport.SetActive(true);
        GameUtils.AuthLocation(AuthBack);
    }

    /// <summary>The answer to the permission request.</summary>
    public void AuthBack(bool success)
    {
        if (!this.IsAlive())
            return;
        Log.Debug($"获取定位信息{(success ? "成功" : "失败")}");
        if (!success)
        {
            GameUtils.ToastTips("授权失败");
            return;
        }
        BtnAuth.SetActive(false);
        ByAuth = true;
        OnReport();
    }

    /// <param name="type">The permission's state on iOS: "4" not asked yet, "3" and "5" refused.</param>
    [CalledByPatches]
    public void IOSCheckLocationCallBack(string type)
    {
        Log.Debug($"检查定位权限 type:{type} isAuth:{isAuth}");
        var asked = isAuth;
        isAuth = false;
        if (type is not ("3" or "4" or "5"))
            return;
        if (!asked)
        {
            BtnAuth.SetActive(true);
            Addresss[0].Value = NotAuthorised;
        }
        else if (type == "4")
            AuthorizeLocation();
        else
            WeChatController.Instance.OpentLocation();
    }

    /// <summary>On iOS, starting the service is what asks the player.</summary>
    void AuthorizeLocation() => Reporter.Locate(_ => this.Delay(FirstReportDelay, () => AuthBack(true)));

    void OnReport()
    {
        BtnReport.SetActive(false);
        ReportGPS();
    }

    void ReportGPS()
    {
        if (!DeviceLocation.Instance.EnabledByUser)
            Log.Debug("未授权定位权限");
        if (TableNow.Model?.homeInfo != null)
            Reporter.Locate(Reporter.ReportWithAddress);
    }

    void OnGeoLocation(object? result) => Reporter.ReportAndStore(result);

    /// <summary>Reports a position with the address that the map web service gives.</summary>
    [CalledByPatches]
    public void GetCityFromThird(float lat, float lon) =>
        (streetLookup ??= new(this, retryDelay: 0)).GetCityFromThird(new(lat, lon), Reporter.ReportAndStore);

    void OnReported(bool hasAddress)
    {
        BtnReport.SetActive(false);
        if (!hasAddress)
            return;
        GameUtils.ToastTips(ByAuth ? "授权成功" : "同步成功");
        ByAuth = false;
    }
}
