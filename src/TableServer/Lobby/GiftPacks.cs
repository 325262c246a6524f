using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// The gift pack that the lobby offers: one at a time, each as often as its limit allows. An offer lasts some days and then pauses for as
/// many, counted from the player's first day.
/// </summary>
sealed class GiftPacks(Configurations configurations, DailyCounters days) : IFeature
{
    const int OfferDays = 3,
        FirstRechargePack = 23001;

    /// <summary>Product ids in offer order: the first-recharge, one-yuan, advanced and gratia packs.</summary>
    static readonly int[] offerOrder = [FirstRechargePack, 23004, 23002, 23003];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/app/gift-package", Describe);
    }

    [Lever("gift-packs [on]", "whether the next logins offer gift packs")]
    void OfferPacks(LeverCommand command) => configurations.Login["open"]!["giftPack"] = command.Flag("on");

    /// <summary>The day, counted from the first of an offer and the pause after it.</summary>
    long DayOfCycle(Account player) => (days.Today - LocalDay.Of(player.Created)) % (2 * OfferDays);

    /// <summary>The row of the pack on offer; null in a pause, or when all are bought or packs are switched off.</summary>
    public JsonNode? Current(Account player) =>
        !configurations.IsOpen("giftPack") || DayOfCycle(player) >= OfferDays
            ? null
            : offerOrder
                .Select(id => configurations["app_shop_config"].FirstOrDefault(row => (int)row!["productId"]! == id))
                .FirstOrDefault(row => row is not null && IsFor(player, row));

    /// <summary>The first-recharge pack is for those who have paid for nothing yet.</summary>
    static bool IsFor(Account player, JsonNode pack)
    {
        var id = (int)pack["productId"]!;
        return (id != FirstRechargePack || player.Recharged == 0) && Orders.TimesBought(player, id) < (int)pack["limitCount"]!;
    }

    JsonNode Describe(WebRequest request) =>
        Current(request.Player!) is not { } pack
            ? Paths.Refuse()
            : Paths.Ok(
                new JsonObject
                {
                    ["giftType"] = (int)pack["type"]!,
                    ["giftId"] = (int)pack["productId"]!,
                    // The offer's end.
                    ["giftData"] = LocalDay.StartOf(days.Today - DayOfCycle(request.Player!) + OfferDays),
                }
            );
}
