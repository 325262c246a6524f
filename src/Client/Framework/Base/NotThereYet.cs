namespace Lumora.Client.Framework;

/// <summary>
/// Logs a warning, once per operation and game, when code calls a feature that is not built yet,
/// so that the missing feature is noticed without breaking its caller.
/// </summary>
public sealed class NotThereYet
{
    readonly HashSet<string> told = [];

    public static void Tell(string operation)
    {
        if (Stage.Current.Single<NotThereYet>().told.Add(operation))
            Log.Warn($"not there yet: {operation}");
    }
}
