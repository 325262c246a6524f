using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Buying and equipping cosmetics: frames, cloths, bubbles, tile backs and effects.</summary>
sealed class Cosmetics(AccountStore accounts, Configurations configurations, Cashier cashier, Memberships memberships, Tables tables)
    : IFeature
{
    // The types in "cloth_config". A suit is several cosmetics at once.
    const int Frame = 1,
        TableCloth = 3,
        Bubble = 4,
        Suit = 6,
        TileBack = 9,
        DiscardEffect = 10,
        WinEffect = 11;

    /// <summary>Permanent ownership is stored as a hundred years and sent to the client as -1.</summary>
    const int DaysForEver = 36_500;

    /// <summary>The account note with what was taken off because it had expired, and when.</summary>
    const string TakenOffNote = "takenOff";

    /// <summary>The key of each cosmetic type in the record of what a player wears.</summary>
    static readonly Dictionary<int, string> slots = new()
    {
        [Frame] = "av",
        [TableCloth] = "tc",
        [Bubble] = "bu",
        [TileBack] = "cd",
        [DiscardEffect] = "eo",
        [WinEffect] = "eh",
    };

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        hooks.OnLoginAnswer(
            (account, data) =>
            {
                if (TakeOffExpired(account.Uid))
                    data["userInfo"]!["dress"] = (string)Answers.UserInfo(accounts.Find(account.Uid)!, configurations)["dress"]!;
            }
        );
        paths.On("vmr/cloth/get-info", request => Paths.Ok(Info(request.Uid)));
        paths.On("vmr/cloth/set", Wear);
        paths.On("vmr/cloth/get", Buy);
        paths.On(
            "vmr/cloth/reset",
            request =>
            {
                SetDress(request.Uid, null);
                return Paths.Ok(Info(request.Uid));
            }
        );
    }

    JsonNode Wear(WebRequest request)
    {
        if (Find(request.Number("id")) is not { } item)
            return Paths.Refuse();
        var parts = Parts(item).ToList();
        if (parts.Any(part => !Owns(request.Uid, part)))
            return Paths.Refuse();
        var dress = request.Player!.Notes[Account.DressNote]?.DeepClone().AsObject() ?? [];
        foreach (var part in parts)
            if (slots.TryGetValue((int)part["type"]!, out var slot))
                dress[slot] = (int)part["id"]!;
        SetDress(request.Uid, dress);
        return Paths.Ok(Info(request.Uid));
    }

    /// <param name="request">"pid" says which of the item's prices is paid: 0 the base price, then its further ones.</param>
    JsonNode Buy(WebRequest request)
    {
        if (Find(request.Number("id")) is not { } item)
            return Paths.Refuse();
        var prices = PricesOf(item);
        if (request.Number("pid") is not (>= 0 and var choice) || choice >= prices.Length)
            return Paths.Refuse();
        var price = prices[choice];
        if (price.Currency is not { } currency)
            return Paths.Refuse(Cashier.TooPoor);
        if (EndOf(request.Uid, item) < 0 || NeedsNoPurchase(request.Uid, item))
            return Paths.Refuse("您已经拥有这件装扮");
        if (cashier.Charge(request.Uid, currency, price.Amount, "dress") is not 0 and var refusal)
            return Cashier.Refuse(refusal, currency);
        foreach (var part in Parts(item))
            cashier.Give(request.Uid, (int)part["id"]!, price.Days, "dress");
        return Paths.Ok(Info(request.Uid));
    }

    /// <param name="Currency">Null where the item is not for sale.</param>
    /// <param name="Days">For how long it is bought.</param>
    sealed record Price(Currency? Currency, int Amount, int Days);

    /// <summary>The base price, then the further ones: three numbers each in "morePriceTime", separated by commas.</summary>
    static Price[] PricesOf(JsonNode item)
    {
        int[] further = [.. ((string)item["morePriceTime"]!).Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        int[] all = [(int)item["sellType"]!, (int)item["price"]!, (int)item["time"]!, .. further];
        return
        [
            .. all.Chunk(3)
                .Where(numbers => numbers.Length == 3)
                .Select(numbers => new Price(CurrencyOf((SellType)numbers[0]), numbers[1], numbers[2] < 1 ? DaysForEver : numbers[2])),
        ];
    }

    static Currency? CurrencyOf(SellType type) =>
        type switch
        {
            SellType.TicketsOrMember or SellType.Tickets or SellType.LimitedByLogins or SellType.LimitedBySkins => Currency.Ticket,
            SellType.Diamonds => Currency.Diamond,
            SellType.Coins => Currency.Coin,
            _ => null,
        };

    void SetDress(long uid, JsonObject? dress)
    {
        accounts.SetNote(uid, Account.DressNote, dress);
        accounts.AfterCommit(() => tables.PersonaChanged(uid));
    }

    JsonObject Info(long uid)
    {
        TakeOffExpired(uid);
        var player = accounts.Find(uid)!;
        var userInfo = Answers.UserInfo(player, configurations);
        var dress = JsonNode.Parse((string)userInfo["dress"]!)!.AsObject();
        // Expired items are included too: the client offers to renew them.
        foreach (var item in configurations["cloth_config"])
            if (EndOf(uid, item!) is not 0 and var end)
                dress[item!["id"]!.ToString()] = end;
        return new JsonObject
        {
            // Without "avtarUrl" the client would clear the avatar.
            ["dressInfo"] = new JsonObject { ["dress"] = Configurations.Write(dress), ["avtarUrl"] = player.Avatar },
            ["userInfo"] = userInfo,
            ["userBag"] = Answers.UserBag(player),
            ["chargeInfo"] = Answers.ChargeInfo(player),
        };
    }

    /// <summary>Unequips expired items, which restores the defaults. Returns true if what the player wears has changed.</summary>
    bool TakeOffExpired(long uid)
    {
        var notes = accounts.Find(uid)!.Notes;
        var dress = notes[Account.DressNote]?.DeepClone().AsObject() ?? [];
        var takenOff = notes[TakenOffNote]?["worn"]?.DeepClone().AsObject() ?? [];
        // The clock ran ahead when these were taken off, and has been set right: the player wears them again.
        var returned =
            accounts.Now < (long?)notes[TakenOffNote]?["time"]
                ? takenOff.Where(slot => !dress.ContainsKey(slot.Key) && IsWearable(slot.Value)).ToList()
                : [];
        foreach (var (slot, item) in returned)
            dress[slot] = (int)item!;
        var expired = dress.Where(slot => !IsWearable(slot.Value)).ToList();
        foreach (var (slot, item) in expired)
        {
            dress.Remove(slot);
            takenOff[slot] = (int)item!;
        }
        if (returned.Count + expired.Count == 0)
            return false;
        accounts.SetNote(uid, TakenOffNote, expired.Count > 0 ? new JsonObject { ["time"] = accounts.Now, ["worn"] = takenOff } : null);
        SetDress(uid, dress);
        return true;

        bool IsWearable(JsonNode? id) => Find((int)id!) is { } item && Owns(uid, item);
    }

    /// <summary>The expiry in Unix seconds; 0 if never owned, -1 if permanent. A set expires with its first item.</summary>
    long EndOf(long uid, JsonNode item)
    {
        var end = Parts(item).Select(part => accounts.Item(uid, (int)part["id"]!)).DefaultIfEmpty().Min();
        // Nothing is sold for so many years, so what lasts half of the hundred was bought for ever.
        return end > accounts.Now / 1000 + DaysForEver / 2 * LocalDay.Seconds ? -1 : end;
    }

    bool Owns(long uid, JsonNode item) => NeedsNoPurchase(uid, item) || accounts.Item(uid, (int)item["id"]!) > accounts.Now / 1000;

    bool NeedsNoPurchase(long uid, JsonNode item) =>
        (SellType)(int)item["sellType"]! switch
        {
            SellType.Free => true,
            SellType.MembersOnly or SellType.TicketsOrMember => memberships.IsMember(uid),
            _ => false,
        };

    JsonNode? Find(long id) => configurations["cloth_config"].FirstOrDefault(row => (int)row!["id"]! == id);

    IEnumerable<JsonNode> Parts(JsonNode item) =>
        (int)item["type"]! == Suit ? JsonNode.Parse((string)item["suitId"]!)!.AsArray().Select(part => Find((int)part!)!) : [item];
}
