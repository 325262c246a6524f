namespace Lumora.Client.Lobby;

/// <summary>The lobby's pop-ups, in order of precedence.</summary>
public enum PopWindowType
{
    NULL,
    RealNameWindow,
    NoviceWelfareWindow,
    SignWindow,
    TimedOnlineRewardWindow,
    RechargeWindow,
    NoticeWindow,
    FirePowerHzslWindow,
    CarnivalTaskWindow,
    NewDressWindow,
}
