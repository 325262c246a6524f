using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Offers the fire-power packs after a coin round, once a day, to a player who has paid before and is low on coins.</summary>
sealed class FirePowerOffers(AccountStore accounts, Configurations configurations, DailyCounters days, FirePower firePower) : IFeature
{
    /// <summary>The daily counter of offers.</summary>
    const string Counter = "firePowerOffer";

    public void Register(Paths paths, Routes routes, Hooks hooks) => hooks.OnCoinResult(Offer);

    void Offer(long uid, Push_Desk_RoundEndInfo result)
    {
        if (result.GameEndRechargeType != 0 || accounts.Find(uid) is not { } player)
            return;
        var lowestLevel = configurations["app_shop_config"]
            .Where(row => (int)row!["type"]! == PayKind.FirePower)
            .Min(row => (long?)row!["checkValue"]);
        if (!firePower.IsActive(player) && player.Recharged > 0 && player.Coin < lowestLevel && days.Use(player, Counter, 1))
            result.GameEndRechargeType = PayKind.FirePower;
    }
}
