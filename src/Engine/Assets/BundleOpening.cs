namespace Lumora.Engine;

/// <summary>A bundle that is being loaded; it completes on the stage's thread.</summary>
public sealed class BundleOpening : IOperation
{
    // The task is deliberately not awaited: a test that ends meanwhile would hang.
    internal BundleOpening(Task<byte[]> reading, string name) => _ = Run(reading, name);

    public bool Done { get; private set; }

    /// <summary>The bundle, once it is done; null when there was none.</summary>
    public Bundle? Bundle { get; private set; }

    async Task Run(Task<byte[]> reading, string name)
    {
        var web = Stage.Current.Single<Web>();
        web.Pending++;
        await Task.Yield(); // never complete synchronously
        try
        {
            var content = await reading;
            if (content.Length > 0)
                Bundle = Bundle.Open(content, name);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Stage.Current.Log.Warn($"The bundle {name} cannot be read: {e.Message}");
        }
        finally
        {
            web.Pending--;
        }
        Done = true;
    }
}
