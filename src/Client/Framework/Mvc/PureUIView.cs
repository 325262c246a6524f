namespace Lumora.Client.Framework;

/// <summary>Base of a view that is a plain object rather than a component.</summary>
public abstract class PureUIView
{
    public void CreateView(Transform trans) => OnInit(trans);

    protected virtual void OnInit(Transform trans) { }
}
