namespace Lumora.Client.Framework;

/// <summary>A controller function that others call by its key.</summary>
public delegate object? ControllerApplyFunc(object?[] datas);

/// <summary>
/// Base of a feature's logic. <see cref="Init"/> runs when the controller is made and again whenever its scene becomes current,
/// followed by <see cref="AddListener"/>; <see cref="RemoveListener"/> runs when that scene is left.
/// </summary>
public abstract class BaseController : BaseBehaviour
{
    readonly Dictionary<int, ControllerApplyFunc> funcMap = [];
    BaseModel? model;

    protected override void OnCreate() => Init();

    public virtual void Init() { }

    public virtual void AddListener() { }

    public virtual void RemoveListener() { }

    public void RegisterFunc(int key, ControllerApplyFunc func) => funcMap[key] = func;

    public void UnRegisterFunc(int key) => funcMap.Remove(key);

    public object? ApplyFunc(int funcKey, params object?[] datas) => funcMap.TryGetValue(funcKey, out var func) ? func(datas) : null;

    public object? ApplyControllerFunc(ControllerConst controllerKey, int funcKey, params object?[] datas) =>
        App.ControllerManager.ApplyFunc(controllerKey, funcKey, datas);

    [CalledByPatches]
    public void SetModel(BaseModel? value) => model = value;

    public T? GetModel<T>()
        where T : BaseModel => (T?)model;

    public void InitModel<T>()
        where T : BaseModel, new()
    {
        model = new T();
        model.SetController(this);
    }
}
