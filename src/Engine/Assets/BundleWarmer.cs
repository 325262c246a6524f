using Lumora.Engine.Art;
using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>
/// Rasterises the sprites and loads the fonts of opened bundles on a worker, so that their first frame does not have to.
/// The window's loop drives it.
/// </summary>
public sealed class BundleWarmer : IDisposable
{
    readonly FlatWorld world = Stage.Current.Single<FlatWorld>();
    readonly HashSet<string> known = [];
    readonly HashSet<Sprite> queued = [];
    readonly Queue<string> links = [];
    readonly Queue<Action> jobs = [];
    Task? running;

    public bool Done => links.Count == 0 && jobs.Count == 0 && running is not { IsCompleted: false };

    /// <summary>Queues a bundle's assets. Wildcard links are skipped: they match more than one scene needs.</summary>
    public void Add(Bundle bundle)
    {
        foreach (var link in bundle.Links)
            if (!link.EndsWith('*') && known.Add(link))
                links.Enqueue(link);
    }

    /// <summary>Starts the next job when the last one is done.</summary>
    public void Step()
    {
        if (running is { IsCompleted: false })
            return;
        if (jobs.TryDequeue(out var job))
            running = Task.Run(job);
        else if (links.TryDequeue(out var link))
            Plan(link);
    }

    // The program must not end while the worker is in native code.
    public void Dispose() => ((IAsyncResult?)running)?.AsyncWaitHandle.WaitOne();

    void Plan(string link)
    {
        var art = world.Art;
        switch (link.Split('/', 2))
        {
            case ["figure", var name] when art.Puppet(name) is { } puppet:
                foreach (var clip in puppet.Clips.Where(puppet.Play))
                    Queue(puppet.Sprites);
                break;
            case ["effect", var name] when BundleContent.Current.Clips.Find(name) is { } effect:
                Queue(effect.Parts.SelectMany(part => part.Words("show", [])).Select(art.Get));
                break;
            case ["art", var name]:
                Queue([art.Get(name)]);
                break;
            case ["font", var name] when Enum.TryParse(name, ignoreCase: true, out FontKind kind):
                jobs.Enqueue(() => _ = art.Fonts[kind]);
                break;
        }
    }

    void Queue(IEnumerable<Sprite> sprites)
    {
        foreach (var sprite in sprites.Where(queued.Add))
            jobs.Enqueue(sprite.Warm);
    }
}
