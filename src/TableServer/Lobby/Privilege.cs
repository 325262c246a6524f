namespace Lumora.TableServer.Lobby;

/// <summary>The privileges of a noble rank; the values are the ids in "noble_privilege_config".</summary>
enum Privilege
{
    ShopCoins = 1,
    ShopBeans = 2,
    ReliefTimes = 3,
    Relief = 4,
    FreeCoins = 5,
    EntryCoins = 6,
    Revival = 7,
}
