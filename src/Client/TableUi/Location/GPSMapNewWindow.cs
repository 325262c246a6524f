namespace Lumora.Client.TableUi;

/// <summary>Not built yet.</summary>
public abstract class GPSMapNewWindow : BaseWindow
{
    public abstract void UpdateView(bool flag);
    public abstract void PlayAni();

    public virtual void AuthBack(bool allowed) { }
}
