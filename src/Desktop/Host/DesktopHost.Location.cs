using Lumora.Client.Framework;
using Lumora.Client.Platform;

namespace Lumora.Desktop.Host;

/// <summary>
/// The location permission. A desktop has no location service, so the player enters a position. Every request shows the panel, where
/// the player can also change it or withdraw consent. Consent lasts for this run; the setting only prefills the fields.
/// </summary>
public sealed partial class DesktopHost
{
    int locationRequests;

    void AskForLocation()
    {
        if (locationRequests++ > 0)
            return;
        LocationPanel.Show(
            DeviceLocation.Instance.LastFix ?? LocationFix.Parse(settings.Location),
            fix =>
            {
                SetLocation(fix);
                for (; locationRequests > 0; locationRequests--)
                    Answer(ReceiveType.REQUEST_LOCATION_PERMISSION_CALLBACK, fix == null ? "0" : "1");
            }
        );
    }

    /// <summary>Null switches the location service off.</summary>
    static void SetLocation(LocationFix? fix)
    {
        DeviceLocation.Instance.EnabledByUser = fix != null;
        DeviceLocation.Instance.LastFix = fix;
    }
}
