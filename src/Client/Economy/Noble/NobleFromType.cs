namespace Lumora.Client.Economy;

/// <summary>From where the noble window was opened.</summary>
public enum NobleFromType
{
    None,
    IconClick,
    Shop,
    EventCenter,
}
