namespace Lumora.Client.TableUi;

/// <summary>The position report that the overlay sends by itself when the player enters a friend room.</summary>
public sealed class PositionOnEntry : OverlayElement
{
    const float ReportDelay = 2;

    /// <summary>The last position read, as GCJ-02.</summary>
    Point? ownPosition;
    PositionReporter? reporter;
    StreetLookup? streetLookup;

    PositionReporter Reporter => reporter ??= new(this);

    public override void Open() => Listen(EventConst.GET_GEO_LOCATION, OnGeoLocation);

    /// <param name="isGpsTest">With it the report carries an address.</param>
    public void ReportGps(bool isGpsTest) => this.Delay(ReportDelay, () => GetLocation(isGpsTest));

    void GetLocation(bool isGpsTest)
    {
        if (!DeviceLocation.Instance.EnabledByUser)
        {
            Log.Debug("未授权定位权限");
            return;
        }
        Reporter.Locate(position =>
            LocationConfig.Fetch(
                this,
                LocationConfig.Reporting,
                entry =>
                {
                    if (entry == null || TableNow.Model?.homeInfo == null)
                        return;
                    ownPosition = position;
                    if (isGpsTest)
                        Reporter.ReportWithAddress(position);
                    else
                        PositionReporter.Send(PositionReporter.Body(position).ToJsonString());
                }
            )
        );
    }

    void OnGeoLocation(object? result) => Reporter.ReportAndStore(result);

    /// <summary>Reports the last position again, with the address that the map web service gives.</summary>
    public void GetCityFromThird()
    {
        if (ownPosition != null)
            (streetLookup ??= new(this, retryDelay: 0.2f)).GetCityFromThird(ownPosition, Reporter.ReportAndStore);
    }
}
