namespace Lumora.Client.TableUi;

/// <summary>Not built yet.</summary>
public abstract class GPSMapWindow : BaseWindow
{
    public abstract void UpdateView();
}
