namespace Lumora.Engine;

/// <summary>
/// Registers and switches scenes by name. The old scene is destroyed completely before the new one is built,
/// so that its clean-up cannot unregister anything of the new scene.
/// </summary>
public sealed class Scenes(Stage stage)
{
    /// <summary>After so many seconds an incomplete scene is shown as it is.</summary>
    const float Patience = 1;

    readonly Dictionary<string, Action> builders = [];
    SceneLoad? loading;
    Func<bool>? isComplete;
    float begun,
        patience = Patience;

    public string Current { get; private set; } = "";

    /// <summary>The current scene is about to be replaced.</summary>
    public bool IsLoading => loading != null;

    /// <summary>False while a new scene is still being built. The window keeps its last picture until then.</summary>
    public bool IsComplete { get; private set; } = true;

    /// <summary>
    /// For a scene, or a window that covers it, that is built over several frames: it is first shown when the condition holds and all
    /// requests are answered.
    /// </summary>
    /// <param name="condition">What the scene still waits for.</param>
    /// <param name="patience">After so many seconds it is shown as it is.</param>
    public void CompleteWhen(Func<bool> condition, float patience = Patience)
    {
        IsComplete = false;
        isComplete = () => condition() && stage.Single<Web>().Pending == 0;
        begun = stage.Clock.Time;
        this.patience = patience;
    }

    public void Register(string name, Action build) => builders[name] = build;

    public SceneLoad Load(string name)
    {
        if (!builders.ContainsKey(name))
            throw new ArgumentException($"No scene is called \"{name}\"", nameof(name));
        IsComplete &= Current != ""; // before the first scene there is nothing to show
        return loading = new SceneLoad(name);
    }

    internal void Step()
    {
        if (!IsComplete && (Current != "" || loading == null) && (isComplete?.Invoke() != false || stage.Clock.Time - begun > patience))
            IsComplete = true;
        if (loading is not { } load)
            return;
        if (load.Progress < SceneLoad.Ready)
        {
            load.Progress = SceneLoad.Ready;
            return;
        }
        if (!load.AllowActivation)
            return;
        loading = null;
        foreach (var root in stage.Roots.ToArray())
            if (!root.Persistent)
                root.DestroyNow();
        Current = load.Name;
        IsComplete = false;
        isComplete = null;
        begun = stage.Clock.Time;
        patience = Patience;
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
