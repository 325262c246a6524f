namespace Lumora.Engine;

/// <summary>What a store found when it was opened.</summary>
public enum StoreDamage
{
    None,

    /// <summary>A file was damaged or missing and has been restored from its backup.</summary>
    Restored,

    /// <summary>Nothing could be read; the store starts empty.</summary>
    Lost,
}
