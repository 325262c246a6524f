/*
 * Forwards the table's location calls to the two overlay elements that do the work, and keeps no
 * state of its own beyond the references to them. Both must be set before an instance method is
 * called.
 */
namespace Lumora.Client.TableUi;

/// <summary>What the table asks of <see cref="LocationCheck"/>, <see cref="LocationTest"/> and <see cref="PositionOnEntry"/>.</summary>
public partial class GameUIView
{
    public LocationCheck location = null!;
    public LocationTest locationTest = null!;

    public void CheckGPS(bool myJoin) => location.CheckGPS();

    public void HideGPS() => location.HideGPS();

    public void ShowGPS() => location.ShowGPS();

    public static bool GetIsGpsTest() => LocationCheck.GetIsGpsTest();

    public void UpdateRoundCardNum() => location.UpdateRoundCardNum();

    public void OnShowGPSNewMap(int e) => location.OnShowGPSNewMap(e);

    public void PopGpsTest() => locationTest.PopGpsTest();

    public void ShowGpsWarning() => locationTest.ShowGpsWarning();

    public void ShowGpsTestHint() => locationTest.ShowGpsTestHint();

    public void ShowGPSUseTip(bool success) => location.ShowGPSUseTip(success);

    /// <summary>
    /// Reporting on entry belongs to an element held by location, which CheckGPS also uses when the
    /// player enters a room.
    /// </summary>
    public void ReportGps(bool isGpsTest) => location.positionOnEntry.ReportGps(isGpsTest);

    public void GetCityFromThird() => location.positionOnEntry.GetCityFromThird();
}
