namespace Lumora.Client.Framework;

/// <summary>Base of a feature's data. Models held by <see cref="UIModelManager"/> are told of login and logout.</summary>
public abstract class BaseModel
{
    [CalledByPatches]
    protected BaseController? controller;

    public virtual void Login(object?[] data) { }

    public virtual void Logout(object?[] data) { }

    public virtual bool IsModelReady() => true;

    public void SetController(BaseController targetController) => controller = targetController;
}
