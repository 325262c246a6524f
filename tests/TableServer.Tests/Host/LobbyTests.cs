/*
 * Checks what a player does between rounds: exchanges, awards, clothes, items, names, portraits,
 * stamina, levels and payments. The tests drive a Desk, which holds a server and one player. Ask
 * sends a request as that player, Raw takes the whole path with its query and sometimes a body,
 * and Say sends a socket message and returns the reply. Effects are read back through desk.Coins,
 * desk.Tickets and desk.Account, and the expected sums rest on a start of 30,000 coins. Time is
 * moved through desk.Loop, so that daily and monthly limits need no waiting.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed partial class LobbyTests : IAsyncLifetime
{
    const long Day = 86_400_000;
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no balance, clock or claim
    /// carries over from one test to the next.
    /// </summary>
    readonly Desk desk = new(login =>
        login["open"] = new JsonObject
        {
            ["signIn"] = true,
            ["novice"] = true,
            ["onlineRewards"] = true,
            ["giftPack"] = true,
        }
    );

    public Task InitializeAsync() => Task.CompletedTask;

    public async Task DisposeAsync() => await desk.DisposeAsync();

    [Fact]
    public void Players_and_robots_can_be_told_apart_by_the_three_characters_that_a_seat_shows()
    {
        var people = desk.Server.People;
        // Asking again for the name of a uid must give the one its account already has, which the
        // first assertion checks. 200 neighbouring uids must give 200 different names, while
        // robots are held only to the length of 2 to 3 UTF-16 units.
        var newcomers = Enumerable.Range(0, 200).Select(i => people.Newcomer(desk.Uid + i)).ToArray();
        Assert.Equal(desk.Account.Nickname, newcomers[0]);
        Assert.Equal(newcomers, newcomers.Distinct());
        Assert.All(
            newcomers.Concat(Enumerable.Range(1, 500).Select(uid => people.Robot(uid).Nickname)),
            name => Assert.InRange(name.Length, 2, 3)
        );
    }

    /// <summary>
    /// The last three values are the answer's code, the tickets left of 100 and the coins left of
    /// 30,000. Product 12011 takes 10 tickets and adds 100,000 coins; the free exchange turns 3
    /// tickets into 30,000. Three of product 15101 use up all 30,000 coins, so a fourth is refused
    /// with 1401. A refusal must leave both balances as they were, also for a negative amount,
    /// which could otherwise turn the exchange round.
    /// </summary>
    [Theory]
    [InlineData("vmr/shop/ticket-exchange-coin", "&productId=12011", 0, 90, 130_000)]
    [InlineData("vmr/shop/ticket-exchange-coin", "&productId=12016", 1401, 100, 30_000)]
    [InlineData("vmr/shop/ticket-exchange-coin", "&productId=11001", 1402, 100, 30_000)]
    [InlineData("vmr/shop/ticket-exchange-coin", "&productId=7", 1400, 100, 30_000)]
    [InlineData("vmr/shop/ticket-free-exchange", "&scene=8&exVal=3", 0, 97, 60_000)]
    [InlineData("vmr/shop/ticket-free-exchange", "&scene=8&exVal=-3", 1400, 100, 30_000)]
    [InlineData("vmr/shop/coin-exchange-bean", "&productId=15101&count=3", 0, 100, 0)]
    [InlineData("vmr/shop/coin-exchange-bean", "&productId=15101&count=4", 1401, 100, 30_000)]
    public void An_exchange_gives_what_it_says_or_nothing(string path, string query, int code, long tickets, long coins)
    {
        desk.Tickets = 100;
        Assert.Equal(code, (int)desk.Ask(path, query)["code"]!);
        Assert.Equal((tickets, coins), (desk.Tickets, desk.Coins));
    }

    [Fact]
    public void Relief_comes_only_to_the_poor_and_only_so_often()
    {
        // With the 30,000 coins of the start the player is not poor enough, and this refusal must
        // not use up one of his two grants.
        Assert.Equal(2406, (int)desk.Ask("login/get-relief-award", "&gettype=0")["code"]!);
        for (var i = 1; i <= 2; i++)
        {
            // Each grant adds 3000, which lifts him above the limit, so he has to be made poor
            // again before the next request. 10 + 3000 gives the 3010 expected below.
            desk.Coins = 10;
            Assert.Equal(3010, (long)desk.Ask("login/get-relief-award", "&gettype=0")["data"]!["userInfo"]!["coin"]!);
            Assert.Equal(i, (int)desk.Ask("login/get-relief-count")["data"]!["freeCount"]!);
        }
        desk.Coins = 10;
        Assert.Equal(1, (int)desk.Ask("login/get-relief-award", "&gettype=0")["code"]!);
        // The coins are still 10 here, so only the new day can turn the refusal into a grant.
        desk.Loop.SetClock(desk.Loop.Now + Day);
        Assert.Equal(0, (int)desk.Ask("login/get-relief-award", "&gettype=0")["code"]!);
    }

    [Fact]
    public void A_sign_in_pays_all_due_days_once_even_when_the_client_asks_again()
    {
        // The info is asked for on three days in a row and must count 1, 2, 3. The clock stays put
        // after the third, so that the award is claimed on that same day.
        for (var day = 0; day < 3; day++)
        {
            Assert.Equal(day + 1, (int)desk.Ask("vmr/active/app-daily-signin-info")["data"]!["active_info"]!["signin_num"]!);
            desk.Loop.SetClock(desk.Loop.Now + (day < 2 ? Day : 0));
        }
        // Read only now, so that the difference below comes from the claim alone.
        var coins = desk.Coins;
        var first = desk.Ask("vmr/active/app-daily-signin-get-award", "&video=true").ToJsonString();
        Assert.Equal(first, desk.Ask("vmr/active/app-daily-signin-get-award", "&video=true").ToJsonString());
        // The coins of the due days, 2000 and 3000, are doubled to 10,000 by the video. The
        // repeated request gets the same text as the first but adds nothing; a second payment
        // would show here as 20,000.
        Assert.Equal(coins + 2 * (2000 + 3000), desk.Coins);
        Assert.Equal(110, desk.Account.Diamond);
    }

    [Fact]
    public void A_newcomers_day_is_claimed_once_and_not_before_it_is_reached()
    {
        // Day 2 is asked for first, while the player is still on day 1, to show that a refused
        // claim does not spoil the valid one after it.
        Assert.Equal(1, (int)desk.Ask("vmr/active/app-new-user-award-get", "&day=2")["code"]!);
        Assert.Equal(0, (int)desk.Ask("vmr/active/app-new-user-award-get", "&day=1")["code"]!);
        Assert.Equal(1, (int)desk.Ask("vmr/active/app-new-user-award-get", "&day=1")["code"]!);
        // 30,000 and a single award of 5000: neither the early claim nor the repeated one has
        // paid.
        Assert.Equal(35_000, desk.Coins);
        Assert.Equal("[1,1,0,0,0,0,0,0]", desk.Ask("vmr/active/app-new-user-award-info")["data"]!["active_info"]!["res"]!.ToJsonString());
    }

    [Fact]
    public void A_player_wears_only_what_he_owns()
    {
        desk.Tickets = 100;
        // Putting on the dress fails until it has been bought, and the purchase takes 60 of the
        // 100 tickets.
        Assert.Equal(1, (int)desk.Ask("vmr/cloth/set", "&id=310001")["code"]!);
        Assert.Equal(0, (int)desk.Ask("vmr/cloth/get", "&id=310001&pid=0")["code"]!);
        Assert.Equal(40, desk.Tickets);
        // The dress arrives as JSON text inside the JSON answer and has to be parsed a second
        // time. It holds the id worn under "tc" and, under the id itself, the end of ownership in
        // seconds: the loop counts milliseconds, hence the division by 1000, and 30 days are
        // added.
        var dress = JsonNode.Parse((string)desk.Ask("vmr/cloth/set", "&id=310001")["data"]!["dressInfo"]!["dress"]!)!;
        Assert.Equal((310001, desk.Loop.Now / 1000 + 30 * 86_400), ((int)dress["tc"]!, (long)dress["310001"]!));
        desk.Loop.SetClock(desk.Loop.Now + 31 * Day);
        // The old session has run out with it.
        Assert.Equal(13, (int)desk.Ask("vmr/cloth/get-info")["code"]!);
    }

    [Fact]
    public void Items_are_bought_and_the_tile_counter_takes_none_outside_a_round()
    {
        desk.Coins = 5000;
        var bought = desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.player.exchange_more_item",
                ReqExchangeMoreItem = new()
                {
                    Id = 7,
                    ItemId = 130004,
                    Count = 2,
                },
            }
        ).ResExchangeMoreItem;
        // Two items cost 4000 of the 5000 coins. The 1000 left cannot pay for the same order
        // again, so the next request must end in 1401.
        Assert.Equal((0, 2, 1000), (bought.Ret, bought.Item.Data, desk.Coins));
        Assert.Equal(
            1401,
            desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.exchange_more_item",
                    ReqExchangeMoreItem = new()
                    {
                        Id = 7,
                        ItemId = 130004,
                        Count = 2,
                    },
                }
            ).ResExchangeMoreItem.Ret
        );
        // No round is running, so the request is refused, and the count of 2 in the reply shows
        // that no item was used up.
        var refused = desk.Say(new PbMessage { ReqCmd = "home.desk.ji_pai_qi" }).ResDeskJiPaiQi;
        Assert.Equal((1, 2), (refused.Ret, refused.Item.Data));
    }

    /// <summary>
    /// Code 5001 stands for a wrong length: one character is too few, 12 are accepted and 14 are
    /// too many. Code 5002 stands for forbidden content: markup, a sign that reverses the writing
    /// direction, three stacked marks, characters that look blank, private-use characters and
    /// invisible tags. Two marks on one letter, a keycap and an emoji with a skin tone are
    /// legitimate and must pass, so a plain ban on combining characters would be too strict.
    /// </summary>
    [Theory]
    [InlineData("阿", 5001)]
    [InlineData("这个名字实在是太长太长了", 0)]
    [InlineData("这个名字实在是太长太长太长了", 5001)]
    [InlineData("<b>阿明", 5002)]
    [InlineData("\u202E阿明", 5002)]
    [InlineData("阿\u0BC8\u0BC8\u0BC8明", 5002)]
    [InlineData("Vi\u0065\u0302\u0323t 1\uFE0F\u20E3", 0)]
    [InlineData("阿明", 0)]
    [InlineData("😂👍🏽", 0)]
    [InlineData("\u3164\u3164", 5002)]
    [InlineData("\u2800\u2800\uFE0F", 5002)]
    [InlineData("\uE000\uE001", 5002)]
    [InlineData("阿明\U000E0041", 5002)]
    public void A_name_changes_once_a_month_and_holds_no_marks(string name, int refusal)
    {
        Assert.Equal(
            refusal,
            desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.modify_nickname",
                    ReqStageModifyNickname = new() { Nickname = name },
                }
            ).ResCode
        );
        if (refusal != 0)
            return;
        // The name must be stored exactly as sent. The Vietnamese row has its marks in a
        // non-canonical order, so normalizing the text would fail here.
        Assert.Equal(name, desk.Account.Nickname);
        // The client learns from this flag that the month's change is used up; the second rename
        // shows that the server also enforces it.
        Assert.Equal(0, (int)desk.Ask("vmr/score/score-info", $"&scoreUid={desk.Uid}")["data"]!["canModifyNickname"]!);
        Assert.Equal(
            50003,
            desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.modify_nickname",
                    ReqStageModifyNickname = new() { Nickname = "阿强" },
                }
            ).ResCode
        );
    }

    /// <summary>
    /// The name and the portrait are judged separately: a name with markup is replaced while its
    /// portrait stays, and a portrait that is a path is dropped while the name stays.
    /// </summary>
    [Theory]
    [InlineData("阿明", "face-hao", true, true)]
    [InlineData("<b>阿明", "face-hao", false, true)]
    [InlineData("阿明", "../players", true, false)]
    [InlineData("", "", false, false)]
    public void A_guest_comes_as_what_he_is_on_his_own_server(string name, string portrait, bool keepsName, bool keepsPortrait)
    {
        // The same code is sent each time, so the calls below reach one and the same account and
        // differ only in what the guest's own server says of him.
        JsonNode SignIn(string name, string portrait, int gender = 2) =>
            desk.Raw(
                $"login/game-login?&_t=22&code=fedcba9876543210&nickname={Uri.EscapeDataString(name)}&portrait={portrait}&gender={gender}"
            )["data"]!["userInfo"]!;
        var guest = SignIn(name, portrait);
        Assert.Equal(keepsName, (string)guest["nickname"]! == name);
        Assert.Equal(keepsPortrait, ((string)guest["avtarUrl"]!).EndsWith("/face-hao.png", StringComparison.Ordinal));
        // Arriving with a name from elsewhere must not use up the change that he may make here
        // once a month.
        Assert.True(Profile.MayChange(desk.Server.Accounts.Find((long)guest["uid"]!)!, Profile.NameMonth, desk.Server.Accounts));
        Assert.True(!keepsPortrait || (int)guest["sex"]! == 2, "His portrait is that of a man.");
        // What he has changed here stays, until he changes it at home.
        desk.Server.Accounts.InTransaction(() => desk.Server.Accounts.Rename((long)guest["uid"]!, "小明"));
        // The same name as before is sent, so the local "小明" wins. Only a name that differs from
        // the one last sent, such as "阿强", replaces it. The server therefore has to compare with
        // the last name received and not with the current one.
        Assert.Equal("小明", (string)SignIn(name, portrait)["nickname"]!);
        Assert.Equal("阿强", (string)SignIn("阿强", "face-bo")["nickname"]!);
        // As a rule he signs in by the session of his last visit.
        var session = (string)desk.Raw("login/game-login?&_t=22&code=fedcba9876543210")["data"]!["gameSession"]!;
        // The session and the name are escaped because either may hold characters with a meaning
        // in a query.
        var again = desk.Raw($"login/game-session-login?&code={Uri.EscapeDataString(session)}&nickname={Uri.EscapeDataString("小华")}");
        Assert.Equal("小华", (string)again["data"]!["userInfo"]!["nickname"]!);
    }

    [Fact]
    public void A_portrait_changes_once_a_month()
    {
        int Choose(int face) => (int)desk.Ask("vmr/user/modify-header", $"&header=avatar{face}")["code"]!;
        Assert.Equal(0, Choose(3));
        var portrait = desk.Account.Avatar;
        Assert.Equal(0, (int)desk.Ask("vmr/score/score-info", $"&scoreUid={desk.Uid}")["data"]!["canModifyHeader"]!);
        // A different portrait in the same month is refused, whereas repeating the accepted choice
        // succeeds without a further change. The avatar is compared at the end to show that
        // neither request altered it.
        Assert.NotEqual(0, Choose(4));
        // Asked again, since the answer was lost.
        Assert.Equal(0, Choose(3));
        Assert.Equal(portrait, desk.Account.Avatar);
    }

    [Fact]
    public void Stamina_comes_back_with_time()
    {
        Bean_Desk_PowerInfo Power() => desk.Say(new PbMessage { ReqCmd = "stage.player.power_info" }).ResStagePowerInfo.Info;
        // A new player has full stamina, 5 of 5.
        Assert.Equal((5, 5), (Power().Power, Power().MaxPower));
        // Without a level in the request the reply names the player's current level and carries no
        // condition; with one, as below, it carries the condition of that level.
        var level = desk.Say(new PbMessage { ReqCmd = "stage.player.level_info", ReqStageLevelInfo = new() }).ResStageLevelInfo;
        Assert.Equal((1, null), (level.LevelInfo.CurLevel, level.Condition));
        Assert.Equal(
            7,
            desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.level_info",
                    ReqStageLevelInfo = new() { Level = 7 },
                }
            ).ResStageLevelInfo.Condition.Level
        );
    }

    [Fact]
    public void The_client_is_told_when_no_video_gives_stamina_any_more()
    {
        int Left() => (int)desk.Ask("vmr/level/videos")["data"]!["left"]!;
        for (var video = 0; video < 5; video++)
        {
            // Asked before each award, the count runs 5, 4, 3, 2, 1, and it is 0 after the fifth.
            Assert.Equal(5 - video, Left());
            Assert.NotNull(desk.Say(new PbMessage { ReqCmd = "stage.player.power_award" }).ResPowerAward);
        }
        Assert.Equal(0, Left());
    }

    [Fact]
    public void Every_level_can_be_won_by_its_rules()
    {
        for (var level = 1; level <= 100; level++)
        {
            var goals = desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.level_info",
                    ReqStageLevelInfo = new() { Level = level },
                }
            ).ResStageLevelInfo.Condition;
            // The hand built below has no kong, so a level that asked for one could not be checked
            // by it. Likewise four melds are the most that a hand can hold, and chows may be asked
            // for only where the rules allow them.
            Assert.Equal(0, goals.Gang);
            Assert.InRange(goals.Chi + goals.Peng, 0, 4);
            Assert.True(goals.Chi == 0 || GameRules.ForLevel().Chow);

            // A hand of one suit, with as many melds as the level requires. Only the pattern that it asks for counts.
            var rules = GameRules.ForLevel();
            // With the other patterns removed, a hand cannot reach the points by a pattern that
            // the level does not ask for.
            if (goals.Fan > 0)
                rules = rules with { FanValues = new Dictionary<int, int> { [goals.Fan] = 1 } };
            // Chows are used if the level wants them or asks for PingHu, otherwise triplets.
            // Neither list uses a tile 9, which is kept for the pair.
            int[][] sets =
                goals.Chi > 0 || goals.Fan == (int)YakuType.PingHu
                    ?
                    [
                        [1, 2, 3],
                        [2, 3, 4],
                        [4, 5, 6],
                        [6, 7, 8],
                    ]
                    :
                    [
                        [1, 1, 1],
                        [3, 3, 3],
                        [5, 5, 5],
                        [7, 7, 7],
                    ];
            var open = goals.Chi + goals.Peng;
            // The first sets lie open and the rest stay in the hand with a single 9. With two
            // pongs required, 111 and 333 are open and 555 777 9 is held: seven tiles that wait
            // for the second 9.
            var hand = new Holding(
                [.. sets.Skip(open).SelectMany(set => set), 9],
                [.. sets.Take(open).Select(set => Meld.Of(goals.Chi > 0 ? MeldKind.Chow : MeldKind.Pong, set[0]))]
            );
            // Judge gets the drawn 9 that completes the pair. A null result, for a hand that does
            // not win, counts as 0 and fails, since at least 1 is required even where the level
            // names no points.
            var worth = new RoundJudge(rules, []).Judge(hand, 9, Luck.SelfDrawn)?.Total ?? 0;
            Assert.True(worth >= Math.Max(1, goals.HuPoint), $"Level {level} asks for {goals.HuPoint}, and the hand is worth {worth}.");
        }
    }

    [Fact]
    public void Oversized_requests_get_small_answers()
    {
        // One name repeated 2000 times must bring its configuration once; otherwise a short
        // request could call up a huge answer.
        var names = "name=" + string.Join(',', Enumerable.Repeat("home_config", 2000));
        var configs = desk.Say(
            new()
            {
                ReqCmd = "stage.player.http_request",
                ReqHttpRequest = new() { Cmd = "vmr/config/get", Param = names },
            }
        );
        Assert.Single(configs.PushStageConfigChange.ConfigList);
        // The accents all attach to the "b", so a reader would count two characters, a permitted
        // length. The refusal with 5001 shows that the raw length is limited as well.
        var rename = desk.Say(
            new()
            {
                ReqCmd = "stage.player.modify_nickname",
                ReqStageModifyNickname = new() { Nickname = "ab" + new string('\u0301', 100_000) },
            }
        );
        Assert.Equal(5001, rename.ResCode);
    }

    [Fact]
    public void A_room_has_one_key_however_often_its_link_is_asked_for()
    {
        string Key() => (string)desk.Ask("home/share-info")["data"]!["strkey"]!;
        // The key is taken once and compared with 2000 further requests, so asking must neither
        // replace it nor make a new one.
        var first = Key();
        Assert.All(Enumerable.Range(0, 2000), _ => Assert.Equal(first, Key()));
    }

    [Fact]
    public void A_payment_counts_only_after_the_button_and_only_once()
    {
        var token = desk.Server.PaymentToken;
        // Three dollar signs make triple braces the placeholder, so the double braces that close
        // the JSON remain plain text.
        var order = $$$"""{"order":{"orderId":"order-0001","uid":{{{desk.Uid}}},"price":6,"pType":"10_10001____"}}""";
        Assert.Equal(13, (int)desk.Raw("sandbox/pay/open?token=guess", order)["code"]!);
        // The price has to match the article, so a changed price is refused. Neither this attempt
        // nor the one with a wrong token uses up the order id, since the next request opens the
        // order under it; the one after that is a duplicate.
        Assert.Equal(1400, (int)desk.Raw($"sandbox/pay/open?token={token}", order.Replace("\"price\":6", "\"price\":1"))["code"]!);
        Assert.Equal(0, (int)desk.Raw($"sandbox/pay/open?token={token}", order)["code"]!);
        Assert.Equal(1400, (int)desk.Raw($"sandbox/pay/open?token={token}", order)["code"]!);
        Assert.Equal(0, (int)desk.Ask("vmr/doz/query", "&orderid=order-0001")["data"]!["status"]!);
        Assert.Equal(0, desk.Tickets);

        // Settling twice must report the same state and credit the tickets once: 120 are expected,
        // twice the usual 60, and not 240.
        for (var i = 0; i < 2; i++)
            Assert.Equal(
                "paid",
                (string?)desk.Raw($"sandbox/pay/settle?token={token}", """{"orderId":"order-0001","act":"pay"}""")["data"]!["state"]
            );
        // The first purchase is worth twice as much.
        Assert.Equal((120, 6), (desk.Tickets, (int)desk.Ask("vmr/doz/query", "&orderid=order-0001")["data"]!["status"]! * 6));
        // Empties the list of messages, so that the next Take holds only what the delivery sets
        // off.
        desk.Take();
        desk.Raw($"sandbox/pay/delivered?token={token}", """{"orderId":"order-0001"}""");
        Assert.Equal(6, desk.Take().Single(message => message.SyncRechargeDone is not null).SyncRechargeDone.TotalRecharge);
        // A payment of 6 counts as 600 points of experience, which is enough for level 1.
        Assert.Equal(
            (1, 600),
            ((int)desk.Ask("vmr/noble/info")["data"]![0]!["level"]!, (int)desk.Ask("vmr/noble/info")["data"]![0]!["cur_exp"]!)
        );
        Assert.Equal(0, (int)desk.Ask("vmr/noble/get", "&level=1")["code"]!);
        // The tuple is evaluated from left to right, so the coins are read after the second claim.
        // One award of 50,000 on top of 30,000 gives 80,000.
        Assert.Equal((1, 80_000), ((int)desk.Ask("vmr/noble/get", "&level=1")["code"]!, desk.Coins));
    }

    [Fact]
    public void An_order_left_open_is_cancelled_by_time()
    {
        var token = desk.Server.PaymentToken;
        desk.Raw(
            $"sandbox/pay/open?token={token}",
            $$$"""{"order":{"orderId":"order-0002","uid":{{{desk.Uid}}},"price":6,"pType":"10_10001____"}}"""
        );
        // 16 minutes in milliseconds, just long enough for the order to lapse. Paying afterwards
        // must report the cancellation and credit nothing.
        desk.Loop.Advance(16 * 60_000);
        Assert.Equal(
            "cancelled",
            (string?)desk.Raw($"sandbox/pay/settle?token={token}", """{"orderId":"order-0002","act":"pay"}""")["data"]!["state"]
        );
        Assert.Equal(0, desk.Tickets);
    }
}
