namespace Lumora.Client.TableUi;

/// <summary>The coin award tip on the overlay. Not built yet.</summary>
public partial class GameUIView
{
    public void ShowGoldAwardTips(string text, long amount) => NotThereYet.Tell("GameUIView.ShowGoldAwardTips");
}
