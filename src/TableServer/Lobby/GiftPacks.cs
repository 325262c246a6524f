using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>The gift pack that the lobby offers: one at a time, each as often as its limit allows.</summary>
sealed class GiftPacks(Configurations configurations, DailyCounters days) : IFeature
{
    const int OfferDays = 3,
        ChinaOffset = 8 * 3600;

    /// <summary>Product ids in offer order: the first-recharge, one-yuan, advanced and gratia packs.</summary>
    static readonly int[] offerOrder = [23001, 23004, 23002, 23003];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/app/gift-package", Describe);
        hooks.OnLever("no-gift-packs", _ => configurations.Login["open"]!["giftPack"] = false);
        hooks.OnLever("gift-packs", _ => configurations.Login["open"]!["giftPack"] = true);
    }

    /// <summary>The row of the pack on offer; null when all are bought or packs are switched off.</summary>
    public JsonNode? Current(Account player) =>
        (bool?)configurations.Login["open"]?["giftPack"] != true
            ? null
            : offerOrder
                .Select(id => configurations["app_shop_config"].FirstOrDefault(row => (int)row!["productId"]! == id))
                .FirstOrDefault(row => row is not null && Payments.TimesBought(player, (int)row["productId"]!) < (int)row["limitCount"]!);

    JsonNode Describe(WebRequest request) =>
        Current(request.Player!) is not { } pack
            ? Paths.Refuse(1)
            : Paths.Ok(
                new JsonObject
                {
                    ["giftType"] = (int)pack["type"]!,
                    ["giftId"] = (int)pack["productId"]!,
                    // The offer's expiry time; an offer that was not bought then starts again.
                    ["giftData"] = (days.Today / OfferDays + 1) * OfferDays * 86_400L - ChinaOffset,
                }
            );
}
