namespace Lumora.Client.Lobby;

/// <summary>The steps from a friend room into the coin match that its player wants next.</summary>
public enum AfterFriendRoom
{
    Nothing,
    GoldWanted,
    RoomGone,
    Entering,
    NeedsCoins,
}
