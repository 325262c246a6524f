namespace Lumora.Client.TableUi;

/// <summary>The carnival task tip on the overlay. Not built yet.</summary>
public partial class GameUIView
{
    public void ShowCarnivalTaskTips() => NotThereYet.Tell("GameUIView.ShowCarnivalTaskTips");
}
