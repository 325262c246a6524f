namespace Lumora.Client.Table;

/// <summary>A controller's rule component, with event listeners.</summary>
public abstract class BaseControllerCompt : BaseCompt
{
    public virtual void AddListener() { }

    public virtual void RemoveListener() { }

    protected override void OnDestroy()
    {
        RemoveListener();
        base.OnDestroy();
    }
}
