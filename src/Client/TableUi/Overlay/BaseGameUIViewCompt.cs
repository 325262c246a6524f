namespace Lumora.Client.TableUi;

/// <summary>What the overlay shows otherwise in each family of rules.</summary>
public abstract class BaseGameUIViewCompt : BaseCompt
{
    public virtual void Reset() { }

    public virtual void UpdateUI() { }

    public virtual void UpdateReadyBtn() { }
}
