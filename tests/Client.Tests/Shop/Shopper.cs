/*
 * Puts a fresh player in the lobby of a running game with its own server, and lets tests order
 * packs, press the cashier's buttons and read balances from two sides. Shown comes from the
 * client's wallet and Booked from the server's account, so a test can take one before a purchase
 * and compare both after it. The static members work on global client state, so a Shopper must
 * have been constructed before they are used.
 */
using Lumora.Client.Tests.Login;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Shop;

/// <summary>A new player in the lobby, with the desktop's cashier and a view of the server's ledger.</summary>
public sealed class Shopper : IDisposable
{
    public Shopper(string channel = AndroidChannel.OFFICIAL)
    {
        Start = new(game => game.Server.Configurations.Login["open"]!["giftPack"] = true);
        Start.TickAndClick();
        Start.UntilHall();
        Game.Advance(1);
        // The id is looked up by channel in a new ClientSettings and written to the instance on
        // the stage.
        Game.Stage.Single<ClientSettings>().PackageId = new ClientSettings().PackageIds[channel];
        App.MessageCenter.AddListener(EventConst.RECHARGE_COMPLETE, _ => Payments++);
    }

    public FreshStart Start { get; }
    public OnlineGame Game => Start.Game;

    /// <summary>How many payments the game has completed.</summary>
    public int Payments { get; private set; }

    public static Balances Shown => new(Wallet.Current.Coins, Wallet.Current.Beans, Wallet.Current.Diamonds, Wallet.Current.Tickets);

    /// <summary>
    /// A uid without an account gives default, which is four zeros.
    /// </summary>
    public Balances Booked => Game.Server.Accounts.Find(GameContext.Uid) is { } a ? new(a.Coin, a.Bean, a.Diamond, a.Ticket) : default;

    public string Toast => Game.Find("ToastWindow/tipsText")?.GetComponent<Text>()!.Value ?? "";

    /// <summary>
    /// First throws if no row has this id in the column named by key.
    /// </summary>
    public static JsonNode Row(string configuration, int id, string key = "productId") =>
        ConfigCenter.Instance.GetConfig(configuration).Items("data").First(row => row.Int(key) == id);

    public static void OrderPack(int id) => PayUtils.CommonPay(AppShopVO.From(Row(ConfigConst.AppShopConfig, id)));

    public static void OrderTickets(int id = 10001) => ShopWindow.OnShopBuyTip(Row(ConfigConst.ShopConfig, id));

    /// <summary>
    /// Changes the server's account and the client's wallet separately, so currency and shownAs
    /// must mean the same money or Shown and Booked drift apart.
    /// </summary>
    public void Own(Currency currency, RewardType shownAs, long amount)
    {
        Game.TestControls.SetBalance(GameContext.Uid, currency, amount);
        Game.Advance(0.2f);
        Wallet.Current.Set(shownAs, amount);
    }

    /// <summary>Presses a button of the cashier once the order is open.</summary>
    public void AtCashier(string button)
    {
        // The wait is for payBtn whichever button is wanted, because its being interactable is the
        // sign of an open order.
        Game.Until(() => Game.Find("CashierPanel/payBtn")?.GetComponent<Button>() is { Interactable: true }, "the cashier");
        Game.Click("CashierPanel/" + button);
        Game.Advance(0.3f);
    }

    public void Pay() => AtCashier("payBtn");

    public void Cancel() => AtCashier("cancelBtn");

    /// <summary>Ends game and server and starts both again.</summary>
    public void Restart()
    {
        Start.Again();
        Start.UntilHall();
        Game.Advance(1);
    }

    public void Dispose() => Start.Dispose();

    public record struct Balances(long Coins, long Beans, long Diamonds, long Tickets)
    {
        /// <summary>
        /// Subtracts field by field, so that Shown - before is what a purchase added.
        /// </summary>
        public static Balances operator -(Balances a, Balances b) =>
            new(a.Coins - b.Coins, a.Beans - b.Beans, a.Diamonds - b.Diamonds, a.Tickets - b.Tickets);
    }
}
