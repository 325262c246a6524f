using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A program that ends during a round: on purpose, which plays it to its end, or by a crash, which undoes it.</summary>
public sealed class UnfinishedRoundTests : IDisposable
{
    /// <summary>Cards for the tile counter and for the protection of a friend match.</summary>
    const int CounterCard = 130004,
        MatchCard = 100021;

    const int Blessing = 610,
        BlessingForNextDeal = 618;

    readonly string folder = Directory.CreateTempSubdirectory("rounds").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>One room of each game that is played for money.</summary>
    public static TheoryData<int> Games =>
        [
            .. new RoomCatalogue(Configurations.Read(new ServerOptions().Assets))
                .CoinRooms.Where(room => !room.Locked && !room.SureWin)
                .GroupBy(room => room.Category)
                .Select(game => game.MinBy(room => room.MinCoins)!.ServerId),
        ];

    [Theory]
    [MemberData(nameof(Games))]
    public async Task A_round_is_whole_or_it_never_was(int room)
    {
        long uid;
        List<string> before;
        string killed;
        await using (var desk = new Desk(dataFolder: folder))
        {
            uid = desk.Uid;
            var kind = desk.Server.Rooms.Find(room)!;
            desk.Say(
                new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = room },
                }
            );
            desk.Await(message => message.PushStageHomeGo);
            before = Balances(desk);
            desk.Await(message => message.ResHomeHomePlay);
            var dealt = Balances(desk);
            Assert.NotEqual(before, dealt); // the fee
            // On to a payment between the players, if there is one soon.
            for (var second = 0; second < 25 && Balances(desk).SequenceEqual(dealt); second++)
                desk.Loop.Advance(1000);
            Assert.Equal(0, Rounds(desk));
            killed = desk.FilesAfterKill();
        }
        await using (var restarted = new Desk(dataFolder: killed))
        {
            Assert.Equal(before, Balances(restarted));
            Assert.Equal(0, Rounds(restarted));
            Assert.Single(Notices(restarted));
        }
        await using (var restarted = new Desk(dataFolder: folder))
        {
            Assert.Equal(1, Rounds(restarted));
            Assert.Equal(0, restarted.Server.Database.Number("SELECT count(*) FROM round_changes"));
            Assert.Equal(0, restarted.Server.Database.Number("SELECT sum(change) FROM seats"));
            var result = restarted.Server.Database.Number("SELECT change FROM seats WHERE uid = $1", uid);
            var fee = restarted.Server.Rooms.Find(room)!.Cost;
            var change = restarted.Server.Database.Number("SELECT sum(change) FROM ledger WHERE uid = $1", uid);
            Assert.Equal(result - fee, change);
            var isBeans = restarted.Server.Rooms.Find(room)!.Currency == Currency.Bean;
            Assert.Equal([AmountText.OfLeftMatch(result, isBeans)], Notices(restarted));
        }
        await using (var restarted = new Desk(dataFolder: folder))
            Assert.Empty(Notices(restarted));
    }

    [Fact]
    public async Task A_coin_round_whose_result_the_end_of_the_program_hides_is_told_at_the_next_start()
    {
        await using (var desk = new Desk(dataFolder: folder))
        {
            desk.Say(
                new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = 10101 },
                }
            );
            desk.Await(message => message.PushDeskRoundEndInfo);
            desk.Loop.Advance(1000);
            desk.Disconnect();
        }
        await using var restarted = new Desk(dataFolder: folder);
        Assert.StartsWith("您离开的对局已结束", Assert.Single(Notices(restarted)));
    }

    [Fact]
    public async Task What_was_spent_or_given_for_a_round_goes_with_it()
    {
        await using var desk = new Desk(dataFolder: folder);
        var accounts = desk.Server.Accounts;
        accounts.InTransaction(() => accounts.SetItem(desk.Uid, CounterCard, 3));
        desk.Say(
            new()
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 10101 },
            }
        );
        desk.Await(message => message.ResHomeHomePlay);
        var fee = desk.Server.Rooms.Find(10101)!.Cost;
        desk.Coins = 100;
        Assert.Equal(0, (int)desk.Ask("login/get-relief-award", "&gettype=0")["code"]!);
        Assert.True(desk.Coins > 100);
        desk.Say(new() { ReqCmd = "home.desk.ji_pai_qi" });
        Assert.Equal(2, accounts.Item(desk.Uid, CounterCard));

        await using var restarted = new Desk(dataFolder: desk.FilesAfterKill());
        Assert.Equal((100 + fee, 3), (restarted.Coins, restarted.Server.Accounts.Item(desk.Uid, CounterCard)));
        Assert.Equal(0, (int)restarted.Ask("login/get-relief-count")["data"]!["freeCount"]!);
    }

    [Fact]
    public async Task A_friend_match_that_is_cut_off_gives_back_its_card_and_what_its_round_cost()
    {
        await using var desk = new Desk(dataFolder: folder);
        var accounts = desk.Server.Accounts;
        accounts.InTransaction(() => accounts.SetItem(desk.Uid, MatchCard, 3));
        desk.Tickets = 100;
        BeginFriendMatch(desk);
        Bless(desk, Blessing, 2);
        var spent = (desk.Tickets, accounts.Item(desk.Uid, MatchCard));
        Assert.True(spent is (< 100, 2), $"{spent}");
        await Check(desk.FilesAfterKill(), (100, 3));
        desk.Await(message => message.PushDeskRoundEndInfo);
        await Check(desk.FilesAfterKill(), (spent.Tickets, 3));

        // Who plays at a friend's whose program ends hears only how the round and the match end.
        desk.Await(message => message.ResHomeHomePlay);
        desk.Take();
        await desk.Server.DisposeAsync();
        var told = desk.Take();
        Assert.Equal([true, false, false], told.Select(message => message.PushDeskRoundEndInfo != null));
        Assert.Equal(2, told[1].PushHomeDisbanded.FinalInfo.CurRound);
        await Check(folder, (spent.Tickets, 3));

        static async Task Check(string files, (long, long) left)
        {
            await using var restarted = new Desk(dataFolder: files);
            Assert.Single(Notices(restarted));
            Assert.Equal(left, (restarted.Tickets, restarted.Server.Accounts.Item(restarted.Uid, MatchCard)));
        }
    }

    /// <summary>A blessing for the next deal, and a card for the whole match, which is used up when the players themselves end it.</summary>
    [Theory]
    [InlineData("vote", 2)]
    [InlineData("end of the program", 3)]
    [InlineData("crash", 3)]
    public async Task What_cannot_come_any_more_when_a_friend_match_ends_between_two_rounds_is_paid_back(string end, int cards)
    {
        var desk = new Desk(dataFolder: folder);
        desk.Server.Accounts.InTransaction(() => desk.Server.Accounts.SetItem(desk.Uid, MatchCard, 3));
        desk.Tickets = 100;
        BeginFriendMatch(desk);
        desk.Await(message => message.PushDeskRoundEndInfo);
        Bless(desk, BlessingForNextDeal, 1); // the day's first is free
        desk.Await(message => message.ResHomeHomePlay);
        desk.Await(message => message.PushDeskRoundEndInfo);
        Bless(desk, Blessing, 2); // seen at once
        var left = desk.Tickets;
        Bless(desk, BlessingForNextDeal, 1);
        Assert.True(desk.Tickets < left && left < 100, $"{desk.Tickets}, {left}");
        if (end == "vote")
        {
            desk.Send(new() { ReqCmd = "stage.home.disband" });
            Assert.Contains("已退回", desk.Await(message => message.PushShowMessage).Str[0]);
            Assert.Equal(left, desk.Tickets);
        }
        var files = end == "crash" ? desk.FilesAfterKill() : folder;
        await desk.DisposeAsync();
        await using var restarted = new Desk(dataFolder: files);
        Assert.Equal((left, cards), (restarted.Tickets, restarted.Server.Accounts.Item(restarted.Uid, MatchCard)));
        Assert.Single(Notices(restarted)); // he has had no time to read it before
    }

    /// <summary>Where the program ends: in the level, while the table still shows its end, and when the player has read the result.</summary>
    [Theory]
    [InlineData("playing", true)]
    [InlineData("at its end", true)]
    [InlineData("later", false)]
    public async Task A_level_whose_result_the_end_of_the_program_hides_is_told_at_the_next_start(string when, bool isTold)
    {
        await using (var desk = new Desk(dataFolder: folder))
        {
            desk.Send(
                new()
                {
                    ReqCmd = "stage.home.start_level",
                    ReqStartLevel = new() { Level = 1 },
                }
            );
            desk.Await(message => message.ResHomeHomePlay);
            if (when != "playing")
                desk.Await(message => message.PushDeskRoundEndInfo);
            if (when == "later")
            {
                desk.Loop.Advance(20_000);
                desk.Send(new() { ReqCmd = "stage.player.info" });
            }
        }
        await using var restarted = new Desk(dataFolder: folder);
        var isWon = restarted.Server.Tables.LevelMode!.Progress(restarted.Uid).CurLevel > 1;
        Assert.Equal(isTold ? [$"您离开的第1关已结束，闯关{(isWon ? "成功" : "失败")}"] : [], Notices(restarted));
    }

    /// <summary>As with a level, see above.</summary>
    [Theory]
    [InlineData("playing", true)]
    [InlineData("at its end", true)]
    [InlineData("later", false)]
    public async Task A_friend_round_whose_result_the_end_of_the_program_hides_is_told_at_the_next_start(string when, bool isTold)
    {
        await using (var desk = new Desk(dataFolder: folder))
        {
            BeginFriendMatch(desk);
            if (when != "playing")
                desk.Await(message => message.PushDeskRoundEndInfo);
            if (when == "later")
            {
                desk.Loop.Advance(12_000);
                desk.Send(new() { ReqCmd = "stage.player.info" });
            }
        }
        await using var restarted = new Desk(dataFolder: folder);
        Assert.Equal(1, Rounds(restarted));
        var points = restarted.Server.Database.Number("SELECT change FROM seats WHERE uid = $1", restarted.Uid);
        Assert.Equal(isTold ? [$"您离开的好友房已结束，您的总分：{points:+0;-0;0}"] : [], Notices(restarted));
    }

    [Fact]
    public async Task A_friend_match_that_ends_because_somebody_stays_away_gives_back_its_card()
    {
        await using var desk = new Desk();
        var accounts = desk.Server.Accounts;
        accounts.InTransaction(() => accounts.SetItem(desk.Uid, MatchCard, 1));
        var created = new Req_Stage_HomeCreate
        {
            HomeType = 2,
            Category = 2,
            BasicRule = new() { RoundNum = 4, PlayerNum = 2 },
        };
        var id = desk.Say(new() { ReqCmd = "stage.home.create", ReqStageHomeCreate = created }).ResStageHomeCreate.HomeInfo.HomeId;
        desk.Await(message => message.ResStageHomeReady);
        desk.Send(
            new()
            {
                ReqCmd = "stage.home.play",
                ReqStageHomePlay = new() { HomeId = id },
            }
        );
        desk.Await(message => message.ResHomeHomePlay);
        Assert.Equal(0, accounts.Item(desk.Uid, MatchCard));

        var room = desk.Server.Tables.Find(id)!;
        room.PresenceChanged(room.Find(desk.Uid)!, online: false);
        Assert.Equal((int)DisbandReason.AfterAbsence, desk.Await(message => message.PushHomeDisbanded).Type);
        Assert.Equal(1, accounts.Item(desk.Uid, MatchCard));
    }

    [Fact]
    public async Task Shields_that_were_paid_for_serve_in_the_next_round()
    {
        const int room = 11501,
            price = 2,
            shields = 1;
        await using var desk = new Desk(dataFolder: folder);
        desk.Tickets = 100;
        Play(desk);
        desk.Await(message => message.ResHomeHomePlay);
        desk.Coins = 1;
        desk.Await(message => message.PushDeskBrokenStatus is { LeftTime: > 0 } broke && broke.Uid == desk.Uid ? broke : null);
        var bought = (long)desk.Ask("vmr/shop/ticket-free-exchange", $"&scene=6&exVal={price}")["data"]!["update"]!;
        Assert.Equal(shields, Count(desk));

        await using var restarted = new Desk(dataFolder: desk.FilesAfterKill());
        Assert.Contains("金钟罩", Assert.Single(Notices(restarted)));
        Assert.Equal(100 - price, restarted.Tickets);
        Assert.True(restarted.Coins > bought);
        Play(restarted);
        Assert.Equal(shields, Count(restarted));
        restarted.Await(message => message.PushDeskRoundEndInfo);
        Assert.Equal(0, restarted.Server.Database.Number("SELECT count(*) FROM paid_shields"));

        static void Play(Desk at) =>
            at.Send(
                new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = room },
                }
            );

        static int Count(Desk at) =>
            at.Await(message => message.PushJinZhongZhaoInfo is { } info && info.Uid == at.Uid ? info : null).Count;
    }

    /// <summary>What the player reads when he has come back and asks where he sits.</summary>
    static IEnumerable<string> Notices(Desk desk)
    {
        desk.Send(new() { ReqCmd = "stage.player.info" });
        return desk.Take().Where(message => message.PushShowMessage != null).SelectMany(message => message.PushShowMessage.Str);
    }

    static void BeginFriendMatch(Desk desk)
    {
        var room = desk.Say(
            new()
            {
                ReqCmd = "stage.home.create",
                ReqStageHomeCreate = new()
                {
                    HomeType = 2,
                    Category = 1,
                    BasicRule = new()
                    {
                        RoundNum = 4,
                        PlayerNum = 4,
                        OpenGhostType = 3,
                        HorseNum = 2,
                        SystemCountdownTime = 15,
                        ConfirmDealer = 2,
                    },
                    FanMap = { [23] = 20 },
                },
            }
        ).ResStageHomeCreate.HomeInfo.HomeId;
        for (var ready = 0; ready < 3; )
            ready = desk.Await(message => message.ResStageHomeReady).HomeInfo.JoinPlayerMap.Values.Count(player => player.Status == 3) - 1;
        desk.Send(
            new()
            {
                ReqCmd = "stage.home.play",
                ReqStageHomePlay = new() { HomeId = room },
            }
        );
        desk.Await(message => message.ResHomeHomePlay);
    }

    static void Bless(Desk desk, int id, int times) =>
        desk.Send(
            new()
            {
                ReqCmd = "stage.player.shortcut",
                ReqHomeShortcutText = new()
                {
                    Type = 5,
                    Id = id,
                    SendNum = times,
                },
            }
        );

    static List<string> Balances(Desk desk) =>
        desk.Server.Database.All("SELECT uid || ': ' || coin || ', ' || bean FROM accounts ORDER BY uid", row => row.GetString(0));

    static long Rounds(Desk desk) => desk.Server.Database.Number("SELECT count(*) FROM rounds");
}
