/*
 * Lists a player's cards, sells new ones and lets him use them on his last coin round. The
 * "item_config" table drives all three: it decides which items are shown, what an offer costs and
 * how many coins a card pays. Buying leaves charge and delivery to the cashier, while using a card
 * takes it from the account, marks the round as paid and then gives the coins. Both answer with
 * the item's new count, read after the change.
 */
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>The items a player owns: looking at them, buying them and using them after a round.</summary>
sealed class Bag(AccountStore accounts, Configurations configurations, RoundHistory history, Cashier cashier, PaidRounds paid) : IFeature
{
    const int Refused = 1,
        NothingToUseItOn = 5006;
    const int MostAtOnce = 999;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("stage.player.get_more_items", (player, _) => SendItems(player), forGuests: true);
        routes.On("stage.player.exchange_more_item", Buy);
        routes.On("stage.player.use_item_card", Use);
    }

    public void SendItems(IPlayerLink player)
    {
        var items = new UserItems();
        // Owned items without a row in the configuration are left out of the list.
        foreach (var (id, count) in accounts.Items(player.Uid))
            if (IsCard(id))
                items.Items[id] = Item(id, count);
        player.Send(new PbMessage { ResMoreItems = new() { Items = items } });
    }

    bool IsCard(int id) => configurations["item_config"].Any(row => (int)row!["itemId"]! == id);

    Item Item(int id, long data) =>
        new()
        {
            Type = (int)(cashier.IsTimed(id) ? ItemType.Timer : ItemType.Counter),
            Id = id,
            Data = data,
        };

    void Buy(IPlayerLink player, PbMessage message)
    {
        var request = message.ReqExchangeMoreItem ?? new();
        // Offer and item must both match, so that a request cannot pair one offer's price with
        // another's item.
        var row = configurations["item_config"]
            .FirstOrDefault(row => (int)row!["id"]! == request.Id && (int)row["itemId"]! == request.ItemId);
        // The cashier is asked only for a known offer and a count from 1 to 999. Its result is 0
        // for a sale, and any other number goes to the client as Ret. The row's costType must be
        // one that CurrencyOf knows, or Value throws.
        var refusal =
            row is null || request.Count is < 1 or > MostAtOnce
                ? Refused
                : cashier.Sell(
                    player.Uid,
                    Cashier.CurrencyOf((int)row["costType"]!)!.Value,
                    (long)row["costNum"]! * request.Count,
                    request.ItemId,
                    request.Count,
                    "item"
                );
        if (refusal != 0)
        {
            player.Send(
                new PbMessage
                {
                    ResExchangeMoreItem = new() { Ret = refusal, ItemId = request.ItemId },
                }
            );
            return;
        }
        player.Send(
            new PbMessage
            {
                ResExchangeMoreItem = new()
                {
                    ItemId = request.ItemId,
                    Count = request.Count,
                    Item = Item(request.ItemId, accounts.Item(player.Uid, request.ItemId)),
                },
            }
        );
    }

    /// <summary>Uses cards that refund a loss or double a win: once per round, and no more cards than the amount needs.</summary>
    void Use(IPlayerLink player, PbMessage message)
    {
        var request = message.ReqStageUseItemCard ?? new();
        var row = configurations["item_config"].FirstOrDefault(row => (int)row!["itemId"]! == request.ItemId);
        var coins = (long?)row?["awardCoin"] ?? 0;
        // Only the coin round that the player ended last counts, whichever round the request names.
        var round = history.LastRoundOf(player.Uid, (int)RoomKind.Coin) is { } last && last.BattleId == request.BattleId ? last : null;
        var change = PaidRounds.CoinChange(round, player.Uid);
        // A loss is a negative change, so the refund card turns the sign. Used on the wrong kind
        // of round, either card deserves less than nothing and is refused below.
        var deserved = (RewardType)request.ItemId switch
        {
            RewardType.ItemMsk => -change,
            RewardType.ItemFbk => change,
            _ => 0,
        };
        // The last card must still have something to cover. With 1000 coins a card and 2500
        // deserved, 3 cards pass (2000 < 2500) and 4 do not (3000). An unknown item has 0 coins
        // and fails at once.
        var needed = coins > 0 && request.Count > 0 && (request.Count - 1) * coins < deserved;
        // Taking the cards comes last because it changes the account: when an earlier test
        // refuses, the player keeps them.
        if (
            round is null
            || !needed
            || paid.Contains(player.Uid, round)
            || !accounts.ChangeItem(player.Uid, request.ItemId, -request.Count)
        )
        {
            player.Send(new PbMessage { ResCode = NothingToUseItOn });
            return;
        }
        paid.Add(player.Uid, round);
        cashier.Give(player.Uid, Cashier.Coins, coins * request.Count, "item card");
        player.Send(
            new PbMessage
            {
                ResStageUseItemCard = new()
                {
                    ItemId = request.ItemId,
                    Count = request.Count,
                    Item = Item(request.ItemId, accounts.Item(player.Uid, request.ItemId)),
                },
            }
        );
    }
}
