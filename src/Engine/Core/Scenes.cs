namespace Lumora.Engine;

/// <summary>A scene load in progress. It pauses at 0.9 until <see cref="AllowActivation"/> is set.</summary>
public sealed class SceneLoad(string name) : IOperation
{
    public string Name { get; } = name;
    public float Progress { get; internal set; }
    public bool AllowActivation { get; set; } = true;
    public bool Done { get; internal set; }
}

/// <summary>
/// Registers and switches scenes by name. The old scene is destroyed completely before the new one is built,
/// so that its clean-up cannot unregister anything of the new scene.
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
