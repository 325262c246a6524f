namespace Lumora.Client.Lobby;

/// <summary>A radio row of the room form has changed: its new value and the button that is now on.</summary>
public sealed record CreateRoomEvent(int value, Radio? raido);
