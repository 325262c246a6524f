namespace Lumora.TableServer;

/// <summary>What the server received, for a test to read. It is limited, so that a long run with --debug does not grow.</summary>
sealed class Recording
{
    public const int Limit = 40;

    readonly List<string> items = [];
    bool overflowed;

    public void Add(string item)
    {
        lock (items)
        {
            if (items.Count < Limit)
                items.Add(item);
            else
                overflowed = true;
        }
    }

    /// <exception cref="InvalidOperationException">Items were dropped: a test that looks for an absence could pass wrongly.</exception>
    public string[] Read()
    {
        lock (items)
            return overflowed
                ? throw new InvalidOperationException($"More than {Limit} items came; the recording is incomplete.")
                : [.. items];
    }
}
