namespace Lumora.Client.Economy;

/// <summary>Whether a welfare activity has something to claim.</summary>
public enum WelfareCenterRewardState
{
    noGet,
    canGety,
    hasGet,
}
