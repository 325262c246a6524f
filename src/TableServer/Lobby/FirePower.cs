using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// A privilege that is sold for some days. It replaces the coins that its owner loses at tables below a level, as often as he asks. What
/// he spends is not replaced but lowers the level: otherwise he could exchange the coins and take them again without end.
/// </summary>
sealed class FirePower(AccountStore accounts, Cashier cashier, Gateway gate, UnfinishedRounds unfinished) : IFeature
{
    /// <summary>The account note, and what it holds: the Unix second at which the privilege ends, its level now and when it was bought.</summary>
    const string Note = "firePower",
        Until = "until",
        Level = "coins",
        Bought = "bought";
    const long Days = 7;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("stage.player.fire_supply_coin", SupplyCoins);
        paths.On("vmr/fire-power/pack", request => Paths.Ok(new JsonObject { ["coins"] = BoughtLevelOf(request.Player!) }));
        accounts.Spent += LowerLevel;
        hooks.OnSocketLogin(link =>
        {
            if (IsActive(accounts.Find(link.Uid)!))
                Tell(link, PushFileRechargeReason.Reload);
        });
    }

    public bool IsActive(Account player) => (long?)player.Notes[Note]?[Until] > accounts.Now / 1000;

    public void Begin(long uid, long level) => Store(uid, accounts.StartOfGift(uid) + Days * LocalDay.Seconds, level, bought: level);

    /// <param name="reason">After a recharge the client offers the missing coins at once.</param>
    public void Tell(IPlayerLink link, PushFileRechargeReason reason)
    {
        var player = accounts.Find(link.Uid)!;
        var power = player.Notes[Note];
        link.Send(
            new PbMessage
            {
                PushFireRecharge = new()
                {
                    ExpireTime = (long?)power?[Until] ?? 0,
                    FireSupplyCoin = (int?)power?[Level] ?? 0,
                    Reason = (int)reason,
                },
            }
        );
    }

    void Store(long uid, long until, long level, long bought) =>
        accounts.SetNote(
            uid,
            Note,
            new JsonObject
            {
                [Until] = until,
                [Level] = level,
                [Bought] = bought,
            }
        );

    long LevelOf(Account player) => IsActive(player) ? (long)player.Notes[Note]![Level]! : 0;

    /// <summary>The level before anything was spent, by which the client names the pack. Older records have only the present one.</summary>
    static long BoughtLevelOf(Account player) => (long?)(player.Notes[Note]?[Bought] ?? player.Notes[Note]?[Level]) ?? 0;

    void LowerLevel(long uid, Currency currency, long spent)
    {
        if (currency != Currency.Coin)
            return;
        var player = accounts.Find(uid)!;
        var level = LevelOf(player);
        var spentBelow = Math.Min(level, player.Coin + spent) - Math.Min(level, player.Coin);
        if (spentBelow == 0)
            return;
        Store(uid, (long)player.Notes[Note]![Until]!, level - spentBelow, BoughtLevelOf(player));
        accounts.AfterCommit(() => Tell(gate.Find(uid), PushFileRechargeReason.Reload));
    }

    void SupplyCoins(IPlayerLink link, PbMessage request)
    {
        var player = accounts.Find(link.Uid)!;
        var missing = Math.Max(0, LevelOf(player) - player.Coin);
        cashier.Give(link.Uid, Cashier.Coins, missing, "fire power");
        unfinished.NoteHelp(link.Uid, Cashier.Coins, missing);
        link.Send(
            new PbMessage
            {
                ResFireSupplyCoin = new()
                {
                    Ret = missing > 0 ? 0 : 1,
                    AddCoin = (int)missing,
                    CurCoin = accounts.Balance(link.Uid, Currency.Coin),
                },
            }
        );
    }
}
