using System.Collections;

namespace Lumora.Engine;

/// <summary>
/// Base class of everything attached to a scene object. Lifecycle hooks run in this order: <see cref="OnCreate"/> (when first active),
/// <see cref="OnEnable"/>, <see cref="OnStart"/> (once, before the first frame step), <see cref="OnFrame"/>,
/// <see cref="OnLateFrame"/>, <see cref="OnDisable"/>, <see cref="OnDestroy"/> (only if created).
/// An exception in a hook is logged and does not stop other hooks.
/// </summary>
public abstract class Component
{
    bool enabled = true,
        created,
        running;
    List<Action>? endings;

    public SceneObject Object { get; private set; } = null!;
    public Transform Transform => Object.Transform;
    public Stage Stage => Object.Stage;
    public bool Destroyed { get; private set; }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            RefreshActivity();
            Stage.MarkChanged();
        }
    }

    /// <summary>True while the component is created, enabled and on an active object.</summary>
    public bool Running => running;

    /// <summary>Starts a coroutine that stops with this component. Its first step runs before the call returns.</summary>
    public Routine StartRoutine(IEnumerator steps) => Stage.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Calls <paramref name="work"/> after a delay in game seconds, unless this component is destroyed first.</summary>
    public Routine InvokeLater(Action work, float seconds) => StartRoutine(Later(work, seconds));

    /// <summary>Destroys this component and keeps its object.</summary>
    public void Remove()
    {
        if (Destroyed)
            return;
        Object.Remove(this);
        End();
    }

    /// <summary>Sets the field of a visible property and requests a redraw; false if it had that value already.</summary>
    protected bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        Stage.MarkChanged();
        return true;
    }

    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    protected virtual void OnStart() { }

    protected virtual void OnFrame() { }

    protected virtual void OnLateFrame() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>Runs the action when this component is destroyed.</summary>
    public void WhenDestroyed(Action work) => (endings ??= []).Add(work);

    internal void Attach(SceneObject owner)
    {
        Object = owner;
        RefreshActivity();
    }

    internal void RefreshActivity()
    {
        var run = enabled && !Destroyed && Object.Active;
        if (Object.Active && !created && !Destroyed)
        {
            created = true;
            Guard(OnCreate);
            run = enabled && !Destroyed && Object.Active;
        }
        if (run == running)
            return;
        running = run;
        if (run)
            Stage.Steps.Add(this);
        else
            Stage.Steps.Remove(this);
        // No delegate here, to avoid an allocation: scrolling lists enable and disable rows constantly.
        try
        {
            if (run)
                OnEnable();
            else
                OnDisable();
        }
        catch (Exception e)
        {
            Report(run ? nameof(OnEnable) : nameof(OnDisable), e);
        }
    }

    internal void End()
    {
        if (Destroyed)
            return;
        Destroyed = true;
        if (running)
        {
            running = false;
            Stage.Steps.Remove(this);
            Guard(OnDisable);
        }
        Stage.Steps.Forget(this);
        Stage.Routines.StopAll(this);
        if (created)
            Guard(OnDestroy);
        endings?.ForEach(Guard);
    }

    internal void RunStart() => Guard(OnStart);

    // No delegate here: the two frame hooks run every frame and must not allocate.
    internal void RunFrame()
    {
        try
        {
            OnFrame();
        }
        catch (Exception e)
        {
            Report(nameof(OnFrame), e);
        }
    }

    internal void RunLateFrame()
    {
        try
        {
            OnLateFrame();
        }
        catch (Exception e)
        {
            Report(nameof(OnLateFrame), e);
        }
    }

    void Guard(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception e)
        {
            Report(hook.Method.Name, e);
        }
    }

    void Report(string hook, Exception e) => Stage.Log.Error($"{GetType().Name}.{hook} on \"{Object.Name}\": {e}");

    static IEnumerator Later(Action work, float seconds)
    {
        yield return Wait.Seconds(seconds);
        work();
    }
}
