using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>
/// Opens windows by key (one instance per key), stacks them in the canvas's layers and shows one dimmed mask per layer.
/// It owns no window: they belong to their scene.
/// </summary>
public sealed partial class WindowManager : MonoSingleton<WindowManager>
{
    static readonly string[] layerNames = [.. Enum.GetValues<WindowLayer>().Select(NameOf)];

    /// <summary>The windows that <see cref="HideWindow"/> has hidden, the latest last.</summary>
    readonly List<SceneObject> hideViews = [];

    /// <summary>The keys of the open windows.</summary>
    readonly List<string> openViews = [];
    Transform? canvas;

    /// <summary>How many windows have been opened so far, without short notices.</summary>
    public int Openings { get; private set; }

    /// <summary>Opens the window, or brings it to the front with the new data.</summary>
    public void Open(string key, params object?[] data)
    {
        var scene = WindowConst.GetWindowScene(key);
        if (scene != SceneConst.Default && scene != App.SceneController.GetCurSceneKey())
        {
            Log.Trace($"window key {key} cannot open in {App.SceneController.GetCurSceneKey()} target scene is {scene}");
            return;
        }
        if (GetRoot(key) is not { } root)
            return;
        if (!WindowConst.Read(WindowConst.ConvertPath(key), nameof(BaseWindow.isNotice), false))
            Openings++;
        if (!HandleExistWindow(key, data))
            Create(key, root, data);
        CheckMaskBg(key);
    }

    /// <summary>Opens the window and returns it; null while its template is still loading.</summary>
    public T? Open<T>(string key, params object?[] data)
        where T : BaseWindow
    {
        Open(key, data);
        return GetWindow<T>(key);
    }

    public T? GetWindow<T>(string key)
        where T : BaseWindow => GetWindowObject(key)?.GetComponent<T>();

    /// <summary>A window that is closing counts as closed, so its key can be opened again.</summary>
    public SceneObject? GetWindowObject(string key)
    {
        if (FindCanvas() is not { } root)
            return null;
        // In every layer: the window's own stands in its template, which takes long to compile if the window has never been open.
        foreach (var name in layerNames)
            if (root.Find(name) is { } layer && FindWindow(layer, key) is { } found)
                return found;
        return FindWindow(root, key);
    }

    static SceneObject? FindWindow(Transform root, string key)
    {
        for (var i = root.ChildCount - 1; i >= 0; i--)
            if (
                root.Child(i).Object is var found
                && found.Name == key
                && found.IsAlive()
                && found.GetComponent<BaseWindow>() is not { IsClosing: true }
            )
                return found;
        return null;
    }

    public bool IsShow(string key) => GetWindowObject(key) is { Active: true };

    [CalledByPatches]
    public int ShowWindowCount() => openViews.Count;

    /// <summary>Whether a window other than these is open.</summary>
    public bool HasOpenExcept(string[] keys)
    {
        foreach (var open in openViews)
            if (!keys.Contains(open))
                return true;
        return false;
    }

    public void Close(string key, params object?[] data) => CloseInner(key, false, data);

    /// <summary>Closes a window without its animation.</summary>
    public void CloseAtOnce(string key) => CloseInner(key, true, []);

    /// <summary>Closes the given window instance.</summary>
    public void CloseWindow(BaseWindow? window)
    {
        if (!window.IsAlive() || window!.IsClosing)
            return;
        window.IsClosing = true;
        window.Close([]);
        var name = window.Object.Name;
        RemoveOpenKey(name);
        window.CloseAction(() => Finish(window.Object, name));
        App.MessageCenter.Dispatch(EventConst.CloseWindow);
    }

    /// <summary>Closes the window on top as its own close button would. False when there is none that can be closed.</summary>
    public bool CloseTop()
    {
        var world = Stage.Single<FlatWorld>();
        var open = Stage.FindComponents<BaseWindow>().FindAll(window => window is { Running: true, IsClosing: false });
        // What lies below another window is covered there.
        var top =
            open.FindLast(window => window.IsPassing)
            ?? open.FindLast(window => window.CloseButton is { } way && IsOnTop(way.Transform))
            ?? world.HitTest(Vector2.Zero)?.GetComponentInParents<BaseWindow>();
        return top?.PressClose() == true;

        bool IsOnTop(Transform button)
        {
            var middle = button.ToWorld(new(button.Corner + button.Size / 2, 0));
            return world.HitTest(new(middle.X, middle.Y))?.GetComponentInParents<Button>()?.Transform == button;
        }
    }

    /// <summary>Notifies every open window that it is closed; the objects are destroyed with their scene.</summary>
    public void CloseAll()
    {
        // Closing one may close or open others: a copy would close some twice and miss others.
        for (var i = openViews.Count - 1; i >= 0; i = Math.Min(i, openViews.Count) - 1)
            CloseNotUnvisible(openViews[i]);
    }

    /// <summary>Closes every open window without its animation.</summary>
    public void RealCloseAll()
    {
        for (var i = openViews.Count - 1; i >= 0; i = Math.Min(i, openViews.Count) - 1)
            CloseInner(openViews[i], true, []);
    }

    public void HideWindow(string key)
    {
        if (GetWindowObject(key) is not { } window)
            return;
        window.SetActive(false);
        if (!hideViews.Contains(window))
            hideViews.Add(window);
        CheckMaskBg(key);
    }

    /// <summary>Shows the window again that was hidden last.</summary>
    public void CheckShowHide()
    {
        if (hideViews.Count == 0)
            return;
        var window = hideViews[^1];
        hideViews.RemoveAt(hideViews.Count - 1);
        if (!window.IsAlive())
            return;
        window.SetActive(true);
        if (window.GetComponent<BaseWindow>() is not { } shown)
            return;
        shown.AppearAction();
        CheckMaskBg(window.Name);
    }

    /// <summary>Forgets everything, as the scene changes.</summary>
    public void Clear()
    {
        for (var i = hideViews.Count - 1; i >= 0; i--)
            hideViews[i].Destroy();
        hideViews.Clear();
        openViews.Clear();
    }

    /// <summary>The layer that the window's template names, or the canvas itself where a scene has no such layer.</summary>
    Transform? GetRoot(string key) => FindCanvas() is { } root ? root.Find(GetLayerName(key)) ?? root : null;

    static string GetLayerName(string key) =>
        NameOf(WindowConst.Read(WindowConst.ConvertPath(key), nameof(BaseWindow.windowLayer), WindowLayer.Default));

    static string NameOf(WindowLayer layer) => $"Layer{layer}";

    Transform? FindCanvas()
    {
        // Cached: this is called many times per frame, and the table's object tree is large.
        if (canvas is not { Object: { Destroyed: false, Active: true } })
            canvas = Stage.FindTag("UICanvas")?.Transform;
        return canvas;
    }

    bool HandleExistWindow(string key, object?[] data)
    {
        if (GetWindowObject(key) is not { } window)
            return false;
        hideViews.Remove(window);
        window.SetActive(true);
        window.Transform.SetAsLast();
        CheckShowIndex(key, window);
        if (window.GetComponent<BaseWindow>() is not { } shown)
            return true;
        PutInOpenList(key);
        shown.Open(data);
        PutAboveLower(shown);
        return true;
    }

    void InitWindowObj(SceneObject? window, string key, object?[] data)
    {
        if (window == null)
            return;
        CheckShowIndex(key, window);
        window.Name = key;
        if (window.GetComponent<BaseWindow>() is not { } made)
            return;
        made.AppearAction();
        made.InitUI();
        PutInOpenList(key);
        // Closing the other windows may have closed this one too.
        if (made.IsClosing)
            return;
        made.Open(data);
        PutAboveLower(made);
    }

    void PutInOpenList(string key)
    {
        if (WindowConst.GetWindowType(key) == (int)WindowType.ClosesOthers)
            CloseOthers(key);
        if (!openViews.Contains(key))
            openViews.Add(key);
    }

    /// <summary>Closes all windows but this one and those that stay open by their type.</summary>
    public void CloseOthers(string key)
    {
        for (var i = 0; i < openViews.Count; i++)
        {
            var other = openViews[i];
            if (other == key)
                continue;
            var type = WindowConst.GetWindowType(other);
            if (type == (int)WindowType.StaysOpen)
                Log.Debug($"排除类型============={other} type:{type}");
            else
            {
                Close(other);
                i--;
            }
        }
    }

    void CheckMaskBg(string key)
    {
        if (KeepsMasks(key) || openViews.Exists(other => KeepsMasks(other) && IsShow(other)))
            return;
        if (GetRoot(key) is not { } root)
            return;
        var found = false;
        for (var i = root.ChildCount - 1; i >= 0; i--)
        {
            if (!root.Child(i).Object.ActiveSelf || root.Child(i).Object.GetComponent<BaseWindow>() is not { } window)
                continue;
            if (found)
                window.HideMaskBg();
            else
                found = window.CheckShowMaskBg();
        }
    }

    static bool KeepsMasks(string key) => WindowConst.Read(key, nameof(BaseWindow.keepsMasks), false);

    /// <param name="forced">Without the closing animation.</param>
    void CloseInner(string key, bool forced, object?[] data)
    {
        Log.Debug($"Close Window 1 {key}");
        RemoveOpenKey(key);
        if (GetWindowObject(key)?.GetComponent<BaseWindow>() is not { } window)
            return;
        window.IsClosing = true;
        window.Close(data);
        if (forced)
            Done();
        else
            window.CloseAction(Done);

        void Done()
        {
            Finish(window.Object, key);
            App.MessageCenter.Dispatch(EventConst.CloseWindow);
        }
    }

    void Finish(SceneObject window, string key)
    {
        hideViews.Remove(window);
        if (window.IsAlive())
        {
            window.Transform.SetParent(null);
            window.Destroy();
        }
        CheckMaskBg(key);
    }

    /// <summary>Tells a window that it is closed. Its object stays as it is.</summary>
    void CloseNotUnvisible(string key)
    {
        Log.Debug($"Close Window 1 {key}");
        RemoveOpenKey(key);
        if (GetWindowObject(key) is not { } window)
            return;
        Log.Debug($"Close Window 2 {key}");
        if (window.GetComponent<BaseWindow>() is not { } shown)
            return;
        Log.Debug($"Close Window 3 {key}");
        shown.Close([]);
        CheckMaskBg(key);
    }

    void RemoveOpenKey(string key) => openViews.Remove(key);
}
