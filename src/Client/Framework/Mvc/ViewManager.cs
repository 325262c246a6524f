namespace Lumora.Client.Framework;

/// <summary>Holds the current scene's views by key. If two share a key, the first one is kept.</summary>
public sealed class ViewManager : Singleton<ViewManager>
{
    readonly Dictionary<ViewConst, BaseView> viewDic = [];

    public void RegisterDic(ViewConst key, BaseView view)
    {
        if (key != ViewConst.None)
            viewDic.TryAdd(key, view);
    }

    public void UnRegisterDic(ViewConst key)
    {
        if (key == ViewConst.None || !viewDic.TryGetValue(key, out var view))
            return;
        view.Close([]);
        viewDic.Remove(key);
    }

    public BaseView? Open(ViewConst key, params object?[] datas)
    {
        if (!viewDic.TryGetValue(key, out var view))
            return null;
        Shown(key, view)?.SetActive(true);
        view.Open(datas);
        return view;
    }

    /// <summary>Closes and hides a view.</summary>
    /// <param name="key">The view, which gets it as its only argument.</param>
    /// <param name="datas">Has no effect.</param>
    public void Close(ViewConst key, params object?[] datas)
    {
        if (!viewDic.TryGetValue(key, out var view))
            return;
        view.Close([key]);
        Shown(key, view)?.SetActive(false);
    }

    /// <summary>As <see cref="Close"/>, but its object stays as it is.</summary>
    public void CloseNotUnvisible(ViewConst key, params object?[] datas)
    {
        if (viewDic.TryGetValue(key, out var view))
            view.Close([key]);
    }

    public bool IsShow(ViewConst key) => viewDic.TryGetValue(key, out var view) && view.Object.ActiveSelf;

    public T? GetView<T>(ViewConst key)
        where T : BaseView => viewDic.GetValueOrDefault(key) as T;

    public void CloseAll()
    {
        foreach (var key in viewDic.Keys.ToArray())
            CloseNotUnvisible(key);
    }

    public void Clear()
    {
        CloseAll();
        viewDic.Clear();
    }

    /// <summary>The object that is shown and hidden with a view: for the lobby its parent.</summary>
    static SceneObject? Shown(ViewConst key, BaseView view)
    {
        if (!view.IsAlive())
            return null;
        var parent = key == ViewConst.Hall ? view.Transform.Parent : null;
        return parent?.Object ?? view.Object;
    }
}
