using System.Runtime.CompilerServices;

namespace Lumora.Engine;

/// <summary>
/// Saving a template changes the objects that were built from it: what the file says anew is set on them, what the game has
/// set since stays. When the file has other elements than before, <see cref="Changed"/> asks for a new building.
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
        (this.stage, this.library) = (stage, library);
        quiet = new(_ => stage.Post(Apply));
        watcher = new(library.Files.Folder, "*.xml") { IncludeSubdirectories = true };
        watcher.Changed += Touched;
        watcher.Created += Touched;
        watcher.Renamed += Touched;
        watcher.EnableRaisingEvents = true;
    }

    /// <summary>The root of a tree whose file has other elements now, and its template.</summary>
    public event Action<SceneObject, Template>? Changed;

    /// <summary>After every reading, with what is wrong in the files, or null.</summary>
    public event Action<string?>? Read;

    /// <summary>The file and line that made an object, if a template did.</summary>
    public TemplateLine? LineOf(SceneObject made) => lines.TryGetValue(made, out var node) ? node.At : null;

    /// <summary>Reads the files again and changes what stands.</summary>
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
