namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public enum NobleFromType
{
    None,
    IconClick,
}
