using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Closes windows, one by one or all at once.</summary>
public sealed partial class WindowManager
{
    public void Close(string key, params object?[] data) => CloseInner(key, false, data);

    /// <summary>Closes a window without its animation.</summary>
    public void CloseAtOnce(string key) => CloseInner(key, true, []);

    /// <summary>Closes the given window instance. Code patches hear of it at once, and of <see cref="Close"/> after the animation.</summary>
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

    /// <summary>
    /// The back key: closes what lies on top as its own close button would. False when nothing is open, so that the key may ask whether to
    /// quit. A window that waits for an answer takes the key and stays.
    /// </summary>
    public bool CloseTop()
    {
        if (Stage.FindComponents<Popup>() is [.., var popup])
        {
            popup.Close();
            return true;
        }
        if (Stage.FindComponents<DropDown>().Find(list => list.IsOpen) is { } list)
        {
            list.Close();
            return true;
        }
        var world = Stage.Single<FlatWorld>();
        var open = Stage.FindComponents<BaseWindow>().FindAll(window => window is { Running: true, IsClosing: false });
        // What lies below another window is covered there.
        var top =
            open.FindLast(window => window.IsPassing)
            ?? open.FindLast(window => window.CloseButton is { } way && IsOnTop(way.Transform))
            ?? world.HitTest(Vector2.Zero)?.GetComponentInParents<BaseWindow>()
            // A question at the screen's edge.
            ?? open.FindLast(window => window.Object.GetComponentsInChildren<Button>().Exists(button => IsOnTop(button.Transform)));
        return top != null ? top.PressClose() : Stage.FindComponents<IDismissible>().Exists(panel => panel.Dismiss());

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
        // As above.
        for (var i = openViews.Count - 1; i >= 0; i = Math.Min(i, openViews.Count) - 1)
            CloseInner(openViews[i], true, []);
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

    /// <param name="key">The window.</param>
    /// <param name="forced">Without the closing animation.</param>
    /// <param name="data">For its <see cref="BaseWindow.Close"/>.</param>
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

    /// <summary>Destroys a closed window once its animation has ended.</summary>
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

    void RemoveOpenKey(string key) => openViews.Remove(key);
}
