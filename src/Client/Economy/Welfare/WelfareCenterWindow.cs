namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class WelfareCenterWindow : BaseWindow
{
    public void UpdateShow() { }
}
