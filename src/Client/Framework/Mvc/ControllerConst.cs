namespace Lumora.Client.Framework;

/// <summary>The keys of the controllers.</summary>
public enum ControllerConst
{
    Default,
    Loding,
    Login,
    Game,
    FriendRoom,
    Result,
    Hall,
    PopUp,
    BroadCast,
}
