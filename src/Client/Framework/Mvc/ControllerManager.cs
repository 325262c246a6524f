/*
 * Keeps one controller per key, each a component on the manager's own object, and forwards calls
 * to it by key. Looking up or calling a key that is not registered gives null.
 */
namespace Lumora.Client.Framework;

/// <summary>Holds the controllers by key, as components that survive scene changes.</summary>
public sealed class ControllerManager : MonoSingleton<ControllerManager>
{
    readonly Dictionary<ControllerConst, BaseController> modules = [];

    public void Register<T>(ControllerConst key)
        where T : BaseController, new()
    {
        // The first registration of a key stays, even if a later one names another type.
        if (!modules.ContainsKey(key))
            modules[key] = Object.AddComponent<T>();
    }

    [CalledByPatches]
    public void Unregister(ControllerConst key, BaseController controller)
    {
        // The caller must pass the controller held under this key, since the argument is what gets
        // removed.
        if (modules.Remove(key))
            controller.Remove();
    }

    [CalledByPatches]
    public bool IsExist(ControllerConst key) => modules.ContainsKey(key);

    /// <summary>
    /// A controller of another type than T makes the cast throw.
    /// </summary>
    public T? GetController<T>(ControllerConst key)
        where T : BaseController => (T?)modules.GetValueOrDefault(key);

    public T? GetControllerModel<T>(ControllerConst key)
        where T : BaseModel => modules.GetValueOrDefault(key)?.GetModel<T>();

    public object? ApplyFunc(ControllerConst controllerKey, int funcKey, params object?[] datas) =>
        modules.GetValueOrDefault(controllerKey)?.ApplyFunc(funcKey, datas);

    public void Clear() => modules.Clear();
}
