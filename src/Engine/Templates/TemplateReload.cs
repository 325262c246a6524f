using System.Runtime.CompilerServices;

namespace Lumora.Engine;

/// <summary>
/// Hot reload for templates. Settings that changed in a saved file are applied to live objects; values that the game has set are kept.
/// When the file's structure changed, <see cref="Changed"/> asks for a rebuild.
/// </summary>
public sealed class TemplateReload : IDisposable
{
    const int QuietMilliseconds = 120; // editors write a file in several steps

    readonly Stage stage;
    readonly TemplateLibrary library;
    readonly ConditionalWeakTable<SceneObject, TemplateNode> lines = [];
    readonly List<(Template Template, SceneObject[] Made)> living = [];
    readonly FileSystemWatcher watcher;
    readonly Timer quiet;

    internal TemplateReload(Stage stage, TemplateLibrary library)
    {
        this.stage = stage;
        this.library = library;
        quiet = new(_ => stage.Post(Apply));
        watcher = new(library.Files.Folder, "*.xml") { IncludeSubdirectories = true };
        watcher.Changed += Touched;
        watcher.Created += Touched;
        watcher.Renamed += Touched;
        watcher.EnableRaisingEvents = true;
    }

    /// <summary>Raised with the root of a tree that must be rebuilt, and its new template.</summary>
    public event Action<SceneObject, Template>? Changed;

    /// <summary>Raised after every reload with the error text, or null.</summary>
    public event Action<string?>? Read;

    /// <summary>The file and line that made an object, if a template did.</summary>
    public TemplateLine? LineOf(SceneObject made) => lines.TryGetValue(made, out var node) ? node.At : null;

    /// <summary>Reads the files again and updates the live objects.</summary>
    public void Apply()
    {
        library.Forget();
        living.RemoveAll(one => one.Made[0].Destroyed);
        var faults = new HashSet<string>();
        foreach (var (before, made) in living.ToArray())
        {
            try
            {
                Update(before, library.Get(before.Key), made);
            }
            catch (TemplateException e)
            {
                faults.Add(e.Message);
            }
        }
        foreach (var fault in faults)
            stage.Log.Warn(fault);
        stage.MarkChanged();
        Read?.Invoke(faults.Count == 0 ? null : string.Join("\n", faults));
    }

    public void Dispose()
    {
        watcher.Dispose();
        quiet.Dispose();
    }

    internal void Remember(Template template, SceneObject[] made)
    {
        for (var i = 0; i < made.Length; i++)
            lines.AddOrUpdate(made[i], template.Nodes[i]);
        living.Add((template, made));
    }

    void Touched(object sender, FileSystemEventArgs e) => quiet.Change(QuietMilliseconds, Timeout.Infinite);

    void Update(Template before, Template now, SceneObject[] made)
    {
        if (!SameShape(before, now))
        {
            living.RemoveAll(one => one.Made == made);
            Changed?.Invoke(made[0], now);
            return;
        }
        for (var i = 0; i < made.Length; i++)
            if (!made[i].Destroyed)
                now.Nodes[i].ApplyChanges(before.Nodes[i], made[i]);
        living[living.FindIndex(one => one.Made == made)] = (now, made);
        for (var i = 0; i < made.Length; i++)
            lines.AddOrUpdate(made[i], now.Nodes[i]);
    }

    static bool SameShape(Template a, Template b) =>
        a.Nodes.Count == b.Nodes.Count
        && a.Nodes.Zip(b.Nodes)
            .All(pair =>
                pair.First.Name == pair.Second.Name
                && pair.First.Parent == pair.Second.Parent
                && pair.First.Components.SequenceEqual(pair.Second.Components)
            );
}
