namespace Lumora.Client.Lobby;

/// <summary>The size and colour of a game card in the lobby.</summary>
public enum HallCardType
{
    None,
    BigYellow,
    BigBlue,
    SmallPurple = 4,
}
