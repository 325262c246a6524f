namespace Lumora.Client.Platform;

/// <summary>What is shared. The share pages know the kinds by these names.</summary>
static class ShareKind
{
    public const string Game = "default",
        Lobby = "hall",
        NewPlayer = "inviteNew",
        Room = "friendRoom",
        ClubRoom = "friendRoomClub",
        Club = "clubInvite";

    /// <summary>Has no page, so nothing is shared.</summary>
    public const string None = "";
}
