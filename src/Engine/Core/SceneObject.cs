namespace Lumora.Engine;

/// <summary>
/// A node of the scene tree, with a name, a transform and components.
/// References to a destroyed object do not become null; check <see cref="Living.IsAlive"/>.
/// </summary>
public sealed class SceneObject
{
    readonly List<Component> components = [];
    bool activeSelf = true,
        ended;

    public SceneObject(string name, Transform? parent = null)
    {
        Stage = Stage.Current;
        Name = name;
        Transform = new Transform(this);
        Stage.Track(this);
        if (parent != null)
        {
            Layer = parent.Object.Layer;
            Transform.SetParent(parent, keepWorld: false);
        }
    }

    public Stage Stage { get; }
    public Transform Transform { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>0 to 31; cameras draw layers by mask.</summary>
    public int Layer { get; set; }

    /// <summary>Survives a change of scene.</summary>
    public bool Persistent { get; private set; }

    public bool Destroyed { get; private set; }
    public IReadOnlyList<Component> Components => components;

    /// <summary>How often <see cref="EndTweens"/> was called.</summary>
    internal int TweensEnded { get; private set; }

    /// <summary>
    /// Whatever animates the object now never touches it again. For an object that goes back to a pool: its next user has it for himself.
    /// </summary>
    public void EndTweens() => TweensEnded++;

    /// <summary>The object's own active flag; <see cref="Active"/> also requires all ancestors to be active.</summary>
    public bool ActiveSelf => activeSelf;

    public bool Active { get; private set; } = true;

    public void SetActive(bool active)
    {
        if (Refuse(nameof(SetActive)) || activeSelf == active)
            return;
        activeSelf = active;
        Transform.MarkLayout();
        RefreshActivity();
    }

    /// <summary>Keeps the object and its descendants across scene changes. It becomes a root object.</summary>
    public void KeepOnLoad()
    {
        Transform.SetParent(null);
        Persistent = true;
    }

    public T AddComponent<T>()
        where T : Component, new() => (T)Add(new T());

    public Component AddComponent(Type type) => Add((Component)Activator.CreateInstance(type)!);

    public T? GetComponent<T>()
        where T : class
    {
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    public T? GetComponentInParents<T>()
        where T : class
    {
        for (Transform? at = Transform; at != null; at = at.Parent)
            if (at.Object.GetComponent<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Whether this is the other object or one of its descendants.</summary>
    public bool IsWithin(SceneObject other)
    {
        for (Transform? at = Transform; at != null; at = at.Parent)
            if (at.Object == other)
                return true;
        return false;
    }

    /// <summary>Components of this object, then those of its descendants in drawing order.</summary>
    public List<T> GetComponentsInChildren<T>(bool inactive = false)
        where T : class
    {
        var found = new List<T>();
        Collect(this, found, inactive);
        return found;
    }

    /// <summary>Destroys the object and its descendants at the end of the frame. IsAlive is false at once.</summary>
    public void Destroy()
    {
        if (Destroyed)
            return;
        SetActive(false);
        MarkDestroyed();
        Stage.EndLater(this);
    }

    /// <summary>Destroys the object immediately, for callers that go on to count the remaining children.</summary>
    public void DestroyNow()
    {
        if (!Destroyed)
        {
            SetActive(false);
            MarkDestroyed();
        }
        End();
    }

    public override string ToString() => Transform.Path;

    internal void Remove(Component component) => components.Remove(component);

    internal void RefreshActivity()
    {
        var active = activeSelf && !Destroyed && (Transform.Parent?.Object.Active ?? true);
        if (active != Active)
        {
            Active = active;
            Stage.MarkChanged();
            for (var i = 0; i < components.Count; i++)
                components[i].RefreshActivity();
        }
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.RefreshActivity();
    }

    internal void End()
    {
        if (ended)
            return;
        ended = true;
        while (Transform.ChildCount > 0)
            Transform.Child(Transform.ChildCount - 1).Object.DestroyNow();
        for (var i = components.Count - 1; i >= 0; i--)
            components[i].End();
        components.Clear();
        Stage.Forget(this);
        Transform.Detach();
    }

    /// <summary>Whether the object is destroyed, so that the caller must leave the operation out. The log names it then.</summary>
    internal bool Refuse(string operation)
    {
        if (!Destroyed)
            return false;
        Stage.Log.Error($"{operation} on the destroyed object \"{Name}\"");
        return true;
    }

    Component Add(Component component)
    {
        if (Refuse(nameof(AddComponent)))
            return component;
        components.Add(component);
        component.Attach(this);
        return component;
    }

    void MarkDestroyed()
    {
        Destroyed = true;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (!Transform.Child(i).Object.Destroyed)
                Transform.Child(i).Object.MarkDestroyed();
    }

    static void Collect<T>(SceneObject from, List<T> found, bool inactive)
        where T : class
    {
        if (!inactive && !from.Active)
            return;
        foreach (var component in from.components)
            if (component is T match)
                found.Add(match);
        for (var i = 0; i < from.Transform.ChildCount; i++)
            Collect(from.Transform.Child(i).Object, found, inactive);
    }
}
