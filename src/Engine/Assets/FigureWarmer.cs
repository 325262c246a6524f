using Lumora.Engine.Art;
using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>Rasterises the sprites of preloaded figures on a worker, so that their first frame does not have to. The window's loop drives it.</summary>
public sealed class FigureWarmer : IDisposable
{
    readonly ArtLibrary art = Stage.Current.Single<FlatWorld>().Art;
    readonly HashSet<string> known = [];
    readonly HashSet<Sprite> queued = [];
    readonly Queue<string> figures = [];
    readonly Queue<Sprite> sprites = [];
    Task? running;

    public bool Done => figures.Count == 0 && sprites.Count == 0 && running is not { IsCompleted: false };

    public void Add(IEnumerable<string> names)
    {
        foreach (var name in names)
            if (known.Add(name))
                figures.Enqueue(name);
    }

    /// <summary>Starts the next sprite when the last one is done.</summary>
    public void Step()
    {
        if (running is { IsCompleted: false })
            return;
        if (sprites.TryDequeue(out var sprite))
            running = Task.Run(sprite.Warm);
        else if (figures.TryDequeue(out var name) && art.Puppet(name) is { } puppet)
            foreach (var clip in puppet.Clips.Where(puppet.Play))
            foreach (var used in puppet.Sprites.Where(queued.Add))
                sprites.Enqueue(used);
    }

    // The program must not end while the worker is in native code.
    public void Dispose() => ((IAsyncResult?)running)?.AsyncWaitHandle.WaitOne();
}
