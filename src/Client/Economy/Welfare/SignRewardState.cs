namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public enum SignRewardState
{
    None,
    canGety,
}
