using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Monkey;

/// <summary>A client whose steps are written down as a script while they are played.</summary>
sealed class RecordedClient(ScriptClient client, GameWatch watch, List<string> script)
{
    readonly string prefix = client == client.Run.Main ? "" : $"as {client.Name} ";

    public string Name => client.Name;
    public GameWatch Watch => watch;
    public double Played => client.Game.Played;
    public int Steps { get; private set; }

    public bool HasQuit => Machine.HasQuit;
    public int OpenedUrls => Machine.OpenedUrls.Count;

    HeadlessSystem Machine => (HeadlessSystem)client.Game.Stage.Host.System;

    /// <summary>Plays one step; false when it cannot be played now, such as a press on something that has just gone.</summary>
    public bool Do(string step)
    {
        Steps++;
        var before = Played;
        // Written first, so that a fault during the step finds it in the script.
        script.Add(prefix + step);
        try
        {
            client.Game.AsCurrent(() => client.Driver.Run(step));
            return true;
        }
        catch (DriveException)
        {
            script[^1] = FormattableString.Invariant($"{prefix}advance {Played - before:0.00000}");
            return false;
        }
    }

    public void Do(params ReadOnlySpan<string> steps)
    {
        foreach (var step in steps)
            Do(step);
    }

    /// <summary>Looks at this client's game, whichever is current.</summary>
    public T See<T>(Func<T> look)
    {
        T seen = default!;
        client.Game.AsCurrent(() => seen = look());
        return seen;
    }

    public List<Pressable> Pressables() => See(() => Pressable.All(client.Driver));

    public byte[] Picture()
    {
        byte[] picture = [];
        client.Game.AsCurrent(() => picture = client.Game.Picture());
        return picture;
    }
}
