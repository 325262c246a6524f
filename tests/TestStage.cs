using Lumora.Engine.Platform;

namespace Lumora.Engine.Tests;

/// <summary>
/// Creates stages for tests. xUnit does not dispose a test class whose constructor throws, so its stage would stay on the thread and
/// fail every later test there.
/// </summary>
static class TestStage
{
    public static Stage Create(Host host)
    {
        DisposeLeftover();
        return new(host);
    }

    /// <summary>Disposes the stage that an earlier test left on this thread, if any.</summary>
    public static void DisposeLeftover()
    {
        if (!Stage.Exists)
            return;
        // Disposing restores the context of the test that created the stage.
        var context = SynchronizationContext.Current;
        Stage.Current.Dispose();
        SynchronizationContext.SetSynchronizationContext(context);
    }
}
