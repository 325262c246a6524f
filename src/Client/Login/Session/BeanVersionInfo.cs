namespace Lumora.Client.Login;

/// <summary>The newest version of the game and its update notice.</summary>
public sealed class BeanVersionInfo
{
    public string? version,
        updateTitle,
        updateContent,
        updateAward,
        popPolicy;
    public bool canUpdate,
        canAward,
        init;

    /// <summary>1 when the update is mandatory.</summary>
    public int updatePoly;
}
