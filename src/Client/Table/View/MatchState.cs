namespace Lumora.Client.Table;

/// <summary>Where the matching presentation is: not shown, the desk turns, or the camera flies to the seat.</summary>
public enum MatchState
{
    Hide,
    Rotating,
    Action,
}
