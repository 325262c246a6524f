namespace Lumora.Client.Lobby;

/// <summary>From where a coin match is entered.</summary>
public enum GoldEnterType
{
    None,
    Hall,
    HallMain,
    HallMainCard,
    NextRound,
    ChangeDesk,
}
