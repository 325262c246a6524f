namespace Lumora.Client.TableUi;

/// <summary>The location check on the overlay. Not built yet.</summary>
public partial class GameUIView
{
    public void HideGPS() => NotThereYet.Tell("GameUIView.HideGPS");

    public void CheckGPS(bool myJoin) => NotThereYet.Tell("GameUIView.CheckGPS");

    public void PopGpsTest() => NotThereYet.Tell("GameUIView.PopGpsTest");

    public void ShowGPSUseTip(bool success) => NotThereYet.Tell("GameUIView.ShowGPSUseTip");
}
