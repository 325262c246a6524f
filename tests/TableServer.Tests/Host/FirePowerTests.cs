/*
 * A fire-power note lets the player refill his coins after table losses. The test alternates
 * losses, a purchase and refills, because a purchase must lower the level up to which later losses
 * are replaced.
 */
using System.Text.Json.Nodes;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class FirePowerTests
{
    const long Level = 600_000;

    [Fact]
    public async Task It_replaces_what_is_lost_at_tables_and_not_what_is_spent()
    {
        await using var desk = new Desk();
        // The end time is in seconds, though the loop's clock counts milliseconds.
        var power = new JsonObject { ["until"] = desk.Loop.Now / 1000 + 3600, ["coins"] = Level };
        desk.Server.Database.InTransaction(() => desk.Server.Accounts.SetNote(desk.Uid, "firePower", power));
        Assert.Equal(Level - desk.Coins, Refill());

        Lose(250_000);
        Assert.Equal(250_000, Refill());
        Assert.Equal(0, Refill());

        // 100 000 coins for beans. The next loss is replaced up to what he had then.
        Assert.Equal(0, (int)desk.Ask("vmr/shop/coin-exchange-bean", "&productId=15102&count=1")["code"]!);
        Assert.Equal(0, Refill());
        // The purchase left 500 000 coins and this loss leaves 400 000. The refill therefore adds
        // 100 000 and stops at 500 000, not at the original 600 000.
        Lose(100_000);
        Assert.Equal((100_000, Level - 100_000), (Refill(), desk.Coins));
        // The client names the pack by what he has bought.
        var told = desk.Take().Last(message => message.PushFireRecharge is not null).PushFireRecharge;
        Assert.Equal((Level, Level - 100_000), ((int)desk.Ask("vmr/fire-power/pack")["data"]!["coins"]!, told.FireSupplyCoin));

        void Lose(long coins) => desk.Server.Bank.Settle(Currency.Coin, new Dictionary<long, long> { [desk.Uid] = -coins }, "round");

        long Refill() =>
            desk.Say(new PbMessage { ReqCmd = "stage.player.fire_supply_coin", ReqFireSupplyCoin = new() }).ResFireSupplyCoin.AddCoin;
    }
}
