namespace Lumora.Client.Framework;

/// <summary>Base of a scene's views; each registers with <see cref="ViewManager"/> under its key.</summary>
public abstract class BaseView : BaseBehaviour
{
    public abstract ViewConst GetViewKey();

    protected override void OnCreate() => App.ViewManager.RegisterDic(GetViewKey(), this);

    public virtual void Open(object?[] datas) => ClearSequences();

    public virtual void Close(object?[] datas) => ClearSequences();

    /// <summary>Unpacks the arguments of <see cref="Open"/> and logs wrong ones.</summary>
    protected WindowArgs Args(object?[] data) => new(Object.Name, data);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        App.ViewManager.UnRegisterDic(GetViewKey());
    }
}
