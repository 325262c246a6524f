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

    /// <summary>The player is shown what is no window, such as a question of the host: a late answer opens nothing below it.</summary>
    public void CountOpening() => Openings++;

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

    public bool AnyShown(params string[] keys) => keys.Any(IsShow);

    [CalledByPatches]
    public int ShowWindowCount() => openViews.Count;

    /// <summary>Whether such a window is open, even if it is hidden for the moment.</summary>
    public bool HasOpen(Predicate<BaseWindow> kind) => openViews.Exists(key => GetWindow<BaseWindow>(key) is { } window && kind(window));

    /// <summary>Whether a window other than these is open.</summary>
    public bool HasOpenExcept(string[] keys)
    {
        foreach (var open in openViews)
            if (!keys.Contains(open))
                return true;
        return false;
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
}
