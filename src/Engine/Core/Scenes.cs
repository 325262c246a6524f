namespace Lumora.Engine;

/// <summary>A scene on its way in. It stops at 0.9 until <see cref="AllowActivation"/> is set.</summary>
public sealed class SceneLoad(string name) : IOperation
{
    public string Name { get; } = name;
    public float Progress { get; internal set; }
    public bool AllowActivation { get; set; } = true;
    public bool Done { get; internal set; }
}

/// <summary>
/// The scenes by name. A change first ends every object of the old scene, with its hooks, and only then builds
/// the new one: what the old scene unregisters must never be the new one's.
/// </summary>
public sealed class Scenes(Stage stage)
{
    readonly Dictionary<string, Action> builders = [];
    SceneLoad? loading;

    public string Current { get; private set; } = "";

    public void Register(string name, Action build) => builders[name] = build;

    public SceneLoad Load(string name)
    {
        if (!builders.ContainsKey(name))
            throw new ArgumentException($"No scene is called \"{name}\"", nameof(name));
        return loading = new SceneLoad(name);
    }

    internal void Step()
    {
        if (loading is not { } load)
            return;
        if (load.Progress < 0.9f)
        {
            load.Progress = 0.9f;
            return;
        }
        if (!load.AllowActivation)
            return;
        loading = null;
        foreach (var root in stage.Roots.ToArray())
            if (!root.Persistent)
                root.DestroyNow();
        Current = load.Name;
        try
        {
            builders[load.Name]();
        }
        catch (Exception e)
        {
            stage.Log.Error($"Scene \"{load.Name}\" failed to build: {e}");
        }
        load.Progress = 1;
        load.Done = true;
    }
}
