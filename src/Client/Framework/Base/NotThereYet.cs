namespace Lumora.Client.Framework;

/// <summary>
/// What an operation says whose feature is still to be built. It is written once an operation and game, as a warning:
/// nobody takes the silence of an unfinished feature for its work, and nothing built earlier breaks.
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
