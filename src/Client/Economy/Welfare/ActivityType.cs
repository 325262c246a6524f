namespace Lumora.Client.Economy;

/// <summary>The kinds of card in the welfare centre, numbered as in the server's configuration.</summary>
public enum ActivityType
{
    Sign = 1,
    FreeGold = 2,
    Relief = 3,
    OnlineReward = 99,
}
