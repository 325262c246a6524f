using Lumora.Client.Tests.Shop;
using Lumora.Client.Tests.Welfare;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Net;

/// <summary>The server pays a claim, and its answer is lost on the way. The balances on the screen must still follow the ledger.</summary>
public sealed class LostAnswerTests : IDisposable
{
    /// <summary>Friday, half past eight in the evening: everything can be claimed, and the carnival has been drawn.</summary>
    const long FridayEvening = 1_804_249_800_000;

    /// <summary>How the game sends each claim, by its HTTP path or its route on the socket.</summary>
    static readonly Dictionary<string, Action> claims = new()
    {
        ["vmr/active/app-daily-signin-get-award"] = () => App.SignManager.Claim(false),
        ["vmr/active/app-new-user-award-get"] = () => MahjongHttpCmd.GetNewUserAward(1),
        ["vmr/app/update-award"] = () => App.NoticeManager.GetVersionAward(),
        ["vmr/user-id-card/award"] = () => App.NoticeManager.GetRealNameAward(),
        ["login/get-relief-award"] = () => App.AlmsMgr.GetReliefAwardGold(AlmsMgr.Free, ""),
        ["vmr/relief/get-bean-relief-award"] = () => App.AlmsMgr.GetBeanReliefAward(AlmsMgr.Free),
        ["vmr/relief/get-free-life-award"] = () => App.AlmsMgr.GetFreeLifeAward("0"),
        ["login/award"] = () => MahjongHttpCmd.GetReliefAward(4),
        ["vmr/game/video-reward"] = MahjongHttpCmd.GetVideoReward,
        ["vmr/relief/free-coin"] = () => App.FreeGoldMgr.GetFreeGoldAward(false),
        ["vmr/relief/free-bean"] = () => App.FreeGoldMgr.GetFreeGoldAward(true),
        ["vmr/noble/get"] = () => NobleModel.Current.RequestNobleReward(1),
        ["vmr/user/export-new-award2"] = () => App.AppGuideManager.GetAppGuideAward(AppGuideManager.Registration),
        ["vmr/user/export-award2"] = () => App.AppGuideManager.GetAppGuideAward(AppGuideManager.Weekly),
        ["vmr/user/export-day-award2"] = () => App.AppGuideManager.GetAppGuideAward(AppGuideManager.Daily),
        ["vmr/user/get-lose-break-award"] = () => MahjongHttpCmd.GetAppGuideCoin("HUILAI-2024"),
        ["vmr/festiva/get-award"] = () => MahjongHttpCmd.CarnivalGetReward("", "", ""),
        ["vmr/shop/ticket-exchange-coin"] = () => MahjongHttpCmd.BuyShopItemByTicket(12011),
        ["vmr/shop/ticket-exchange-bean"] = () => MahjongHttpCmd.TicketToBean(14101),
        ["vmr/shop-ticket/purchase"] = () => MahjongHttpCmd.BuyRoundGps(17001, 1),
        ["vmr/shop/ticket-free-exchange"] = () =>
            MahjongHttpCmd.TicketExchange(10, TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_RECEIVE_COIN),
        ["stage.player.get_online_activity_awards"] = () => MahjongSocketCmd.ReqOnlineActivityGetAward(2),
        ["stage.player.fire_supply_coin"] = MahjongSocketCmd.FireSupplyCoin,
        ["stage.player.exchange_more_item"] = () => MahjongSocketCmd.ReqExchangeMoreItems(8, 130005, 1),
    };

    /// <summary>The account is older than a week by the calendar, as the code for returning players asks, and its login has not run out.</summary>
    readonly WelfareGame game = new(game => game.TestControls.SetClock(FridayEvening - 165 * 3_600_000));

    public static TheoryData<string> Claims => [.. claims.Keys];

    Shopper.Balances Ledger => game.Server.Accounts.Find(GameContext.Uid) is { } a ? new(a.Coin, a.Bean, a.Diamond, a.Ticket) : default;

    public void Dispose() => game.Dispose();

    [Theory]
    [MemberData(nameof(Claims))]
    public void The_balances_follow_the_ledger_though_the_answer_is_lost(string claim)
    {
        MakeEverythingDue();
        var before = Ledger;
        Lose(claim, true);
        claims[claim]();
        game.Advance(2);
        Assert.True(game.Asked(claim + "?").Length > 0 || game.Road.Routes.Contains(claim));
        Assert.NotEqual(before, Ledger);
        Lose(claim, false);
        game.Advance(12);
        Assert.Equal(Ledger, Shopper.Shown);
    }

    [Fact]
    public void The_balances_are_asked_for_until_the_server_answers()
    {
        game.TestControls.Fail("vmr/user/profile", PathFault.Broken);
        game.TestControls.SetBalance(GameContext.Uid, Currency.Ticket, 7);
        MoneyRequests.ReloadBalances();
        game.Advance(8);
        Assert.Equal(0, Wallet.Current.Tickets);
        game.TestControls.Fail("vmr/user/profile", PathFault.None);
        game.Advance(6);
        Assert.Equal(7, Wallet.Current.Tickets);
    }

    [Fact]
    public void A_late_answer_does_not_undo_a_change_that_the_server_has_reported_since()
    {
        game.TestControls.Delay("vmr/user/profile", 1000);
        MoneyRequests.ReloadBalances();
        game.Advance(.5f);
        game.TestControls.SetBalance(GameContext.Uid, Currency.Coin, 77);
        game.Advance(4);
        Assert.Equal(77, Wallet.Current.Coins);
    }

    /// <summary>A poor player with some premium currency, who has a reward of every kind waiting.</summary>
    void MakeEverythingDue()
    {
        var controls = game.TestControls;
        controls.SetClock(FridayEvening);
        controls.SetNote(GameContext.Uid, "realNameReward", 0);
        controls.SetNote(GameContext.Uid, "nobleExperience", 600);
        controls.SetNote(GameContext.Uid, "firePower", Json.Parse($$"""{"until":{{FridayEvening / 1000 + 3600}},"coins":600000}"""));
        game.Lever("""{"lever":"mini-program"}""");
        game.Lever("""{"lever":"carnival-prize","award":507}""");
        foreach (var (currency, amount) in ((Currency, long)[])[(Currency.Coin, 10), (Currency.Bean, 10), (Currency.Ticket, 100)])
            controls.SetBalance(GameContext.Uid, currency, amount);
        MahjongHttpCmd.CarnivalExchangeInfo($"{GameContext.Uid}");
        game.Advance(1);
    }

    /// <summary>A late HTTP answer counts as lost after some seconds; the socket falls silent.</summary>
    void Lose(string claim, bool lost)
    {
        game.TestControls.Delay(claim, lost ? 60_000 : 0);
        game.TestControls.Silence(GameContext.Uid, lost);
    }
}
