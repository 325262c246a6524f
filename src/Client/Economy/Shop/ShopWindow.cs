namespace Lumora.Client.Economy;

/// <summary>The window itself: not built yet.</summary>
public sealed partial class ShopWindow : BaseWindow
{
    public void UpdateTicketTab() => NotThereYet.Tell("ShopWindow.UpdateTicketTab");
}
