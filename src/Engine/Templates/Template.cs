using System.Runtime.CompilerServices;

namespace Lumora.Engine;

/// <summary>
/// A compiled UI file from which object trees are instantiated. Creation hooks run once the whole tree exists and its fields are bound.
/// </summary>
public sealed class Template
{
    internal Template(string key, TemplateLibrary library)
    {
        Key = key;
        Library = library;
    }

    /// <summary>The file's key; an inner template adds its own name: "ShopWindow#itemTemplate".</summary>
    public string Key { get; }

    /// <summary>The name that the built object gets.</summary>
    public string Name => Nodes[0].Name;

    internal TemplateLibrary Library { get; }
    internal List<TemplateNode> Nodes { get; } = [];
    internal List<TemplateBinding> Bindings { get; } = [];
    internal List<TemplateHandler> Handlers { get; } = [];
    internal Dictionary<string, Template> Inner { get; } = [];

    /// <summary>The value that the file gives to a property of the root, or null. It is known before anything is built.</summary>
    public object? OfRoot(string property)
    {
        foreach (var assignment in Nodes[0].Assignments)
            if (assignment.Member.Name == property)
                return assignment.Value;
        return null;
    }

    /// <summary>Builds the tree below the parent, positioned as the template says.</summary>
    public SceneObject Instantiate(Transform? parent = null)
    {
        var made = Build(parent);
        if (Nodes[0].Active)
            made[0].SetActive(true);
        return made[0];
    }

    /// <summary>Builds the tree and returns the root's component of that class.</summary>
    public T Instantiate<T>(Transform? parent = null)
        where T : class
    {
        var made = Instantiate(parent);
        if (made.GetComponent<T>() is { } component)
            return component;
        made.DestroyNow();
        throw new InvalidOperationException(
            $"{Nodes[0].At}: the root of \"{Key}\" has no {typeof(T).Name} -> write class=\"{typeof(T).Name}\" on it"
        );
    }

    /// <summary>Builds the tree with its root inactive, so that no lifecycle hook runs yet.</summary>
    internal SceneObject[] Build(Transform? parent)
    {
        var made = new SceneObject[Nodes.Count];
        for (var i = 0; i < made.Length; i++)
            made[i] = Create(Nodes[i], i == 0 ? parent : made[Nodes[i].Parent].Transform, active: i > 0 && Nodes[i].Active);
        Fill(made);
        return made;
    }

    // Not inlined: the JIT optimises a hot loop on the calling thread, and with this code inlined that stalls a frame for 20 ms.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static SceneObject Create(TemplateNode node, Transform? parent, bool active)
    {
        var o = new SceneObject(node.Name, parent);
        if (!active)
            o.SetActive(false);
        if (node.Layer is { } layer)
            o.Layer = layer;
        o.Tag = node.Tag;
        foreach (var type in node.Components)
            o.AddComponent(type);
        node.Place.Apply(o.Transform);
        return o;
    }

    /// <summary>Runs after all objects exist, because a button looks for its caption among its children.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void Fill(SceneObject[] made)
    {
        for (var i = 0; i < made.Length; i++)
            Nodes[i].Apply(made[i]);
        foreach (var binding in Bindings)
            binding.Apply(made);
        foreach (var handler in Handlers)
            handler.Attach(made);
        Library.Built(this, made);
    }
}
