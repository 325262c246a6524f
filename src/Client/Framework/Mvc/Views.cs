using Lumora.Engine.Ui;

namespace Lumora.Client.Framework;

public enum ViewConst
{
    None,
    Game,
    GameUI,
    Hall,
    Loading,
    FrontHandView,
    CardTing,
    ActionSelect,
    DebugMixView,
}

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

    public void Close(ViewConst key, params object?[] datas)
    {
        if (!viewDic.TryGetValue(key, out var view))
            return;
        view.Close([key]);
        Shown(key, view)?.SetActive(false);
    }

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

    // The lobby's view is shown and hidden through its parent object.
    static SceneObject? Shown(ViewConst key, BaseView view) =>
        view.IsAlive()
            ? key == ViewConst.Hall
                ? view.Transform.Parent?.Object ?? view.Object
                : view.Object
            : null;
}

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

/// <summary>Base of a view with both 3D objects and widgets. It does not register with <see cref="ViewManager"/>.</summary>
public abstract class BaseMixView : BaseView
{
    public Canvas mixCanvas = null!;
    public SceneObject ThreeDRoot = null!;

    protected override void OnCreate()
    {
        mixCanvas =
            Transform.Find("MixCanvas")?.Object.GetComponent<Canvas>()
            ?? throw new InvalidOperationException($"\"{Object.Name}\" needs a child MixCanvas with a canvas");
        ThreeDRoot = Transform.Find("3DRoot")?.Object ?? throw new InvalidOperationException($"\"{Object.Name}\" needs a child 3DRoot");
    }
}

public sealed class DebugMixView : BaseMixView
{
    public override ViewConst GetViewKey() => ViewConst.DebugMixView;

    public void Test() { }
}

/// <summary>Base of a view that is a plain object rather than a component.</summary>
public abstract class PureUIView
{
    public void CreateView(Transform trans) => OnInit(trans);

    protected virtual void OnInit(Transform trans) { }
}
