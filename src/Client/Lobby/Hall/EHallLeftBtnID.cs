namespace Lumora.Client.Lobby;

/// <summary>Ids of the lobby's side icons, as used in the server's ranking.</summary>
public enum EHallLeftBtnID
{
    Carnival = 1,
    FreeGold,
    Sign,
    CarinivalTask,
    NoviceWelfare,
    Recharge,
    AppGuide,
    CoinVideo,
    OnlineReward,
    CustomService,
}
