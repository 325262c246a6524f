using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Buying and equipping cosmetics: frames, cloths, bubbles, tile backs and effects.</summary>
sealed class Cosmetics(AccountStore accounts, Configurations configurations, Cashier cashier, Memberships memberships, Tables tables)
    : IFeature
{
    const int Suit = 6;

    /// <summary>Values of "sellType" that need no purchase: for everybody, and for members.</summary>
    const int Free = 0,
        MembersOnly = 1,
        FreeForMembers = 2;

    /// <summary>Permanent ownership is stored as a hundred years and sent to the client as -1.</summary>
    const int DaysForEver = 36_500;

    /// <summary>The key of each cosmetic type in the "dress" record.</summary>
    static readonly Dictionary<int, string> slots = new()
    {
        [1] = "av",
        [3] = "tc",
        [4] = "bu",
        [9] = "cd",
        [10] = "eo",
        [11] = "eh",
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
            return Paths.Refuse(1);
        var parts = Parts(item).ToList();
        if (parts.Any(part => !Owns(request.Uid, part)))
            return Paths.Refuse(1);
        var dress = request.Player!.Notes["dress"]?.DeepClone().AsObject() ?? [];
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
            return Paths.Refuse(1);
        List<int> prices = [(int)item["sellType"]!, (int)item["price"]!, (int)item["time"]!];
        prices.AddRange(((string)item["morePriceTime"]!).Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse));
        var pid = request.Number("pid");
        if (pid < 0 || pid >= prices.Count / 3)
            return Paths.Refuse(1);
        var choice = (int)pid * 3;
        Currency? payment = prices[choice] switch
        {
            2 or 3 or 38 or 39 => Currency.Ticket,
            4 => Currency.Diamond,
            5 => Currency.Coin,
            _ => null,
        };
        if (payment is not { } currency)
            return Paths.Refuse(Cashier.TooPoor);
        if (EndOf(request.Uid, item) < 0 || NeedsNoPurchase(request.Uid, item))
            return Paths.Refuse(1, "你已经拥有这件装扮");
        if (cashier.Charge(request.Uid, currency, prices[choice + 1], "dress") is not 0 and var refusal)
            return Cashier.Refuse(refusal, currency);
        var time = prices[choice + 2] < 1 ? DaysForEver : prices[choice + 2];
        foreach (var part in Parts(item))
            cashier.Give(request.Uid, (int)part["id"]!, time, "dress");
        return Paths.Ok(Info(request.Uid));
    }

    void SetDress(long uid, JsonObject? dress)
    {
        accounts.SetNote(uid, "dress", dress);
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

    /// <summary>Unequips expired items, which restores the defaults. Returns true if there were any.</summary>
    bool TakeOffExpired(long uid)
    {
        var dress = accounts.Find(uid)!.Notes["dress"]?.DeepClone().AsObject() ?? [];
        var expired = dress.Where(slot => Find((int)slot.Value!) is not { } item || !Owns(uid, item)).ToList();
        foreach (var slot in expired)
            dress.Remove(slot.Key);
        if (expired.Count > 0)
            SetDress(uid, dress);
        return expired.Count > 0;
    }

    /// <summary>The expiry in Unix seconds; 0 if never owned, -1 if permanent. A set expires with its first item.</summary>
    long EndOf(long uid, JsonNode item)
    {
        var end = Parts(item).Select(part => accounts.Item(uid, (int)part["id"]!)).DefaultIfEmpty().Min();
        return end > accounts.Now / 1000 + DaysForEver / 2 * 86_400L ? -1 : end;
    }

    bool Owns(long uid, JsonNode item) => NeedsNoPurchase(uid, item) || accounts.Item(uid, (int)item["id"]!) > accounts.Now / 1000;

    bool NeedsNoPurchase(long uid, JsonNode item) =>
        (int)item["sellType"]! switch
        {
            Free => true,
            MembersOnly or FreeForMembers => memberships.IsMember(uid),
            _ => false,
        };

    JsonNode? Find(long id) => configurations["cloth_config"].FirstOrDefault(row => (int)row!["id"]! == id);

    IEnumerable<JsonNode> Parts(JsonNode item) =>
        (int)item["type"]! == Suit ? JsonNode.Parse((string)item["suitId"]!)!.AsArray().Select(part => Find((int)part!)!) : [item];
}
