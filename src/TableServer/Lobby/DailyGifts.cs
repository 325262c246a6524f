using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>The coins and beans that every player may take each day, and the packs that are sold beside them.</summary>
sealed class DailyGifts(AccountStore accounts, Configurations configurations, Cashier cashier, Nobles nobles, DailyCounters days) : IFeature
{
    const string Coins = "freeCoins",
        Beans = "freeBeans";

    /// <summary>The types of the two gifts in "relief_item_config".</summary>
    const int CoinGift = 7,
        BeanGift = 8;

    /// <summary>The daily counter of a pack's purchases.</summary>
    public static string PackCounter(int product) => "pack" + product.ToString(CultureInfo.InvariantCulture);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/relief/info", request => Info(request.Player!));
        paths.On("vmr/relief/free-coin", request => Take(request, CoinGift, Cashier.Coins, Coins));
        paths.On("vmr/relief/free-bean", request => Take(request, BeanGift, Cashier.Beans, Beans));
    }

    JsonObject Info(Account player) =>
        Paths.Ok(
            new JsonObject
            {
                ["reliefConfig"] = new JsonObject { ["itemList"] = configurations["relief_item_config"].DeepClone() },
                ["reliefInfo"] = PacksBought(player),
                ["freeCoin"] = days.Count(player, Coins),
                ["freeBean"] = days.Count(player, Beans),
            }
        );

    /// <summary>Today's purchases of the daily packs, one decimal digit for each.</summary>
    JsonObject PacksBought(Account player)
    {
        var record = configurations["relief_item_config"]
            .Where(row => (int)row!["slotIndex"]! > 0)
            .Sum(row => Math.Min(9, days.Count(player, PackCounter((int)row!["id"]!))) * (long)Math.Pow(10, (int)row["slotIndex"]! - 1));
        // All of them are today's, so the present moment dates them well enough.
        return new() { ["lastRechargeTime"] = record > 0 ? accounts.Now / 1000 : 0, ["rechargeRecordNew"] = record };
    }

    JsonNode Take(WebRequest request, int type, int goods, string counter)
    {
        var offer = configurations["relief_item_config"].First(row => (int)row!["type"]! == type)!;
        if (!days.Use(request.Player!, counter, (int)offer["appDailyLimit"]!))
            return Paths.Ok(new JsonObject { ["isGet"] = false, ["awardNum"] = 0 });
        var amount = (long)offer["awardNum"]! * nobles.Value(request.Player!, Privilege.FreeCoins);
        cashier.Give(request.Uid, goods, amount, "free every day");
        var answer = new JsonObject { ["isGet"] = true, ["awardNum"] = amount };
        // A bean balance in the answer marks the bean offer as taken.
        if (goods == Cashier.Beans)
            answer["bean"] = accounts.Balance(request.Uid, Currency.Bean);
        else
            answer["userInfo"] = Answers.UserInfo(accounts.Find(request.Uid)!, configurations);
        return Paths.Ok(answer);
    }
}
