namespace Lumora.Client.Framework;

public enum ControllerConst
{
    Default,
    Loding,
    Login,
    Game,
    FriendRoom,
    Result,
    Hall,
    PopUp,
    BroadCast,
}

/// <summary>A controller function that others call by its key.</summary>
public delegate object? ControllerApplyFunc(object?[] datas);

/// <summary>Holds the controllers by key, as components that survive scene changes.</summary>
public sealed class ControllerManager : MonoSingleton<ControllerManager>
{
    readonly Dictionary<ControllerConst, BaseController> modules = [];

    public void Register<T>(ControllerConst key)
        where T : BaseController, new()
    {
        if (!modules.ContainsKey(key))
            modules[key] = Object.AddComponent<T>();
    }

    [CalledByPatches]
    public void Unregister(ControllerConst key, BaseController controller)
    {
        if (modules.Remove(key))
            controller.Remove();
    }

    [CalledByPatches]
    public bool IsExist(ControllerConst key) => modules.ContainsKey(key);

    public T? GetController<T>(ControllerConst key)
        where T : BaseController => (T?)modules.GetValueOrDefault(key);

    public T? GetControllerModel<T>(ControllerConst key)
        where T : BaseModel => modules.GetValueOrDefault(key)?.GetModel<T>();

    public object? ApplyFunc(ControllerConst controllerKey, int funcKey, params object?[] datas) =>
        modules.GetValueOrDefault(controllerKey)?.ApplyFunc(funcKey, datas);

    public void Clear() => modules.Clear();
}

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

/// <summary>Base of a feature's data. Models held by <see cref="UIModelManager"/> are told of login and logout.</summary>
public abstract class BaseModel
{
    protected BaseController? controller;

    public virtual void Login(object?[] data) { }

    public virtual void Logout(object?[] data) { }

    public virtual bool IsModelReady() => true;

    public void SetController(BaseController targetController) => controller = targetController;
}
