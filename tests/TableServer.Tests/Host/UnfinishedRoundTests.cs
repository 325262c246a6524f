/*
 * Ends the server at chosen moments of a round or a match and starts another on its files, to see
 * what is kept, given back and told. Disposing of a desk is the orderly end, which plays an open
 * round out; FilesAfterKill gives the files of a crash, whose open round the next start undoes.
 * Such a copy must therefore be taken before the desk is disposed of. Notices plays the returning
 * player, who reads the stored texts and by default confirms them, after which they are not told
 * again.
 */
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A program that ends during a round: on purpose, which plays it to its end, or by a crash, which undoes it.</summary>
public sealed class UnfinishedRoundTests : IDisposable
{
    /// <summary>Cards for the tile counter and for the protection of a friend match.</summary>
    const int CounterCard = 130004,
        MatchCard = 100021;

    /// <summary>
    /// The first is seen at once, so its price stays spent when its round is over. The second waits
    /// for a deal and is refunded if none follows.
    /// </summary>
    const int Blessing = 610,
        BlessingForNextDeal = 618;

    /// <summary>
    /// xUnit makes a new instance for each test case, so no case finds the files of another, while
    /// the desks within a case can follow each other on the same data.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("rounds").FullName;

    /// <summary>
    /// Runs after the test method has ended and its desks have closed their files.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>One room of each game that is played for money.</summary>
    public static TheoryData<int> Games =>
        [
            .. new RoomCatalogue(Configurations.Read(new ServerOptions().Assets))
                .CoinRooms.Where(room => !room.Locked && !room.SureWin)
                .GroupBy(room => room.Category)
                .Select(game => game.MinBy(room => room.MinCoins)!.ServerId),
        ];

    /// <summary>
    /// The same round ends in two ways: by a kill in the copy and by the orderly stop in the folder
    /// itself. The first must leave nothing but a notice, the second a round that is fully paid.
    /// </summary>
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
            // Taken after the match is found but before the deal, because the fee is charged in
            // between.
            before = Balances(desk);
            desk.Await(message => message.ResHomeHomePlay);
            var dealt = Balances(desk);
            Assert.NotEqual(before, dealt); // the fee
            // On to a payment between the players, if there is one soon.
            for (var second = 0; second < 25 && Balances(desk).SequenceEqual(dealt); second++)
                desk.Loop.Advance(1000);
            Assert.Equal(0, Rounds(desk));
            // The round must still be open here; the end of this block then plays it out in the
            // live folder only.
            killed = desk.FilesAfterKill();
        }
        await using (var restarted = new Desk(dataFolder: killed))
        {
            // Compares the accounts of all players, so the others must have their money back too.
            Assert.Equal(before, Balances(restarted));
            Assert.Equal(0, Rounds(restarted));
            Assert.Single(Notices(restarted));
        }
        await using (var restarted = new Desk(dataFolder: folder))
        {
            Assert.Equal(1, Rounds(restarted));
            Assert.Equal(0, restarted.Server.Database.Number("SELECT count(*) FROM round_changes"));
            // What the seats win and lose cancels out, as the fee is not part of a seat's result.
            Assert.Equal(0, restarted.Server.Database.Number("SELECT sum(change) FROM seats"));
            var result = restarted.Server.Database.Number("SELECT change FROM seats WHERE uid = $1", uid);
            var fee = restarted.Server.Rooms.Find(room)!.Cost;
            var change = restarted.Server.Database.Number("SELECT sum(change) FROM ledger WHERE uid = $1", uid);
            // A seat holds the result of play, the ledger what the account gained: a win of 300
            // with a fee of 50 adds up to 250 there.
            Assert.Equal(result - fee, change);
            var isBeans = restarted.Server.Rooms.Find(room)!.Currency == Currency.Bean;
            Assert.Equal([AmountText.OfLeftMatch(result, isBeans)], Notices(restarted));
        }
        await using (var restarted = new Desk(dataFolder: folder))
            Assert.Empty(Notices(restarted));
    }

    /// <summary>The next round continues a match task.</summary>
    [Fact]
    public async Task A_round_that_was_cut_off_is_no_break()
    {
        await using var desk = new Desk(dataFolder: folder);
        Play(desk);
        desk.Await(message => message.PushDeskRoundEndInfo);
        desk.Loop.Advance(20_000);
        Play(desk);
        desk.Await(message => message.ResHomeHomePlay);
        // The new desk's clock goes on from the old one, five minutes later, so the pause is a
        // short one for the task.
        await using var restarted = new Desk(dataFolder: desk.FilesAfterKill(), now: desk.Loop.Now + 300_000);
        Play(restarted);
        // The finished first round still counts, although the second was cut off after it.
        Assert.Equal(1, restarted.Await(message => message.PushAppTask2Info).Progress);

        static void Play(Desk at) =>
            at.Send(
                new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = 10101 },
                }
            );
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
        // Leaves him poor enough for the relief. It also replaces the balance during the round,
        // which shows below how the undoing works.
        desk.Coins = 100;
        Assert.Equal(0, (int)desk.Ask("login/get-relief-award", "&gettype=0")["code"]!);
        Assert.True(desk.Coins > 100);
        desk.Say(new() { ReqCmd = "home.desk.ji_pai_qi" });
        Assert.Equal(2, accounts.Item(desk.Uid, CounterCard));

        await using var restarted = new Desk(dataFolder: desk.FilesAfterKill());
        // Changes are reversed; no old balance is restored. The 100 set above stays, the fee comes
        // back and the relief goes, which makes 100 + fee. The used card returns as well, from 2
        // to 3.
        Assert.Equal((100 + fee, 3), (restarted.Coins, restarted.Server.Accounts.Item(desk.Uid, CounterCard)));
        // A relief that was undone must not count as taken.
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
        // Killed in the first round: the tickets for the blessing and the card for the match both
        // come back.
        await Check(desk.FilesAfterKill(), (100, 3));
        desk.Await(message => message.PushDeskRoundEndInfo);
        // The first round is stored now, so its blessing stays paid, and only the card of the
        // unfinished match comes back.
        await Check(desk.FilesAfterKill(), (spent.Tickets, 3));

        // Who plays at a friend's whose program ends hears only how the round and the match end.
        desk.Await(message => message.ResHomeHomePlay);
        // Drops what was sent so far, so that told holds only the messages of the stop.
        desk.Take();
        // Stops the server alone, as the desk is still needed to read what it sent.
        await desk.Server.DisposeAsync();
        var told = desk.Take();
        // The round's end comes first, then two messages without one. The match is reported as
        // ended in round 2, the one that the stop played out.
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
        // Not in a using, since it must be closed in the middle of the test, before the next desk
        // opens the same folder.
        var desk = new Desk(dataFolder: folder);
        desk.Server.Accounts.InTransaction(() => desk.Server.Accounts.SetItem(desk.Uid, MatchCard, 3));
        desk.Tickets = 100;
        BeginFriendMatch(desk);
        desk.Await(message => message.PushDeskRoundEndInfo);
        // Uses up the free one, so that the same blessing costs tickets further down and its
        // refund can be seen.
        Bless(desk, BlessingForNextDeal, 1); // the day's first is free
        desk.Await(message => message.ResHomeHomePlay);
        desk.Await(message => message.PushDeskRoundEndInfo);
        Bless(desk, Blessing, 2); // seen at once
        // The balance expected after each kind of end: the blessing seen at once stays paid, the
        // one bought next is refunded.
        var left = desk.Tickets;
        Bless(desk, BlessingForNextDeal, 1);
        Assert.True(desk.Tickets < left && left < 100, $"{desk.Tickets}, {left}");
        if (end == "vote")
        {
            // The refund comes at once and is told in a message, so the tickets can be checked
            // before any restart.
            desk.Send(new() { ReqCmd = "stage.home.disband" });
            Assert.Contains("已退回", desk.Await(message => message.PushShowMessage).Str[0]);
            Assert.Equal(left, desk.Tickets);
        }
        // The crash must be copied before the disposal below, which would end the match in the
        // orderly way.
        var files = end == "crash" ? desk.FilesAfterKill() : folder;
        await desk.DisposeAsync();
        await using var restarted = new Desk(dataFolder: files);
        Assert.Equal((left, cards), (restarted.Tickets, restarted.Server.Accounts.Item(restarted.Uid, MatchCard)));
        Assert.Single(Notices(restarted)); // he has had no time to read it before
    }

    /// <summary>Where the program ends: in the round, while the table still shows its end, or when the player has seen the result.</summary>
    [Theory]
    [InlineData("coins", "at its end")]
    [InlineData("coins", "killed")]
    [InlineData("level", "playing")]
    [InlineData("level", "at its end")]
    [InlineData("level", "killed")]
    [InlineData("level", "seen")]
    [InlineData("friends", "playing")]
    [InlineData("friends", "at its end")]
    [InlineData("friends", "killed")]
    [InlineData("friends", "seen")]
    public async Task A_result_is_told_at_the_next_starts_until_the_player_has_seen_it(string game, string when)
    {
        var files = folder;
        await using (var desk = new Desk(dataFolder: folder))
        {
            Begin(desk, game);
            // Asked while he still sits there. The room's number is also the id under which he
            // confirms the result.
            var room = desk.Server.Tables.RoomOf(desk.Uid).Number;
            if (when != "playing")
                desk.Await(message => message.PushDeskRoundEndInfo);
            if (when == "killed")
                files = desk.FilesAfterKill();
            if (when == "seen")
                NoteSeen(desk, room);
        }
        // The text is left unconfirmed at the first start and confirmed at the second, so both
        // must tell it and the third must be silent.
        for (var start = 0; start < 2; start++)
        {
            await using var restarted = new Desk(dataFolder: files);
            if (when == "seen")
                Assert.Empty(Notices(restarted));
            else
                Assert.StartsWith(Expected(restarted), Assert.Single(Notices(restarted, isRead: start > 0)), StringComparison.Ordinal);
        }
        await using var last = new Desk(dataFolder: files);
        Assert.Empty(Notices(last));

        // The test does not fix how the game goes, so the text is made from what the restarted
        // server has stored. A friend match shows its total with a sign: 12 gives +12, -12 gives
        // -12, and 0 stays 0.
        string Expected(Desk desk)
        {
            var change = desk.Server.Database.Number("SELECT change FROM seats WHERE uid = $1", desk.Uid);
            // Level 1 was played, so a current level above 1 means that it was won.
            var isWon = desk.Server.Tables.LevelMode!.Progress(desk.Uid).CurLevel > 1;
            return game switch
            {
                "coins" => AmountText.OfLeftMatch(change, isBeans: false),
                "level" => $"您离开的第1关已结束，闯关{(isWon ? "成功" : "失败")}",
                _ => $"您离开的好友房已结束，您的总分：{change:+0;-0;0}",
            };
        }
    }

    /// <summary>A game on another computer may be too old to report what its player has read.</summary>
    [Theory]
    [InlineData(Entrance.Private, 2)]
    [InlineData(Entrance.Public, 1)]
    public async Task A_text_that_nobody_reports_as_read_is_told_again_only_at_home(Entrance entrance, int times)
    {
        var told = 0;
        for (var start = 0; start < 2; start++)
        {
            await using var desk = new Desk(dataFolder: folder, entrance: entrance);
            // Stored at the first start only, so the second can tell it only if it was kept.
            if (start == 0)
                desk.Server.Tables.NoteForLater!(desk.Uid, "好友房提前结束");
            // Never confirmed. Through the private entrance it is told at both starts, which gives
            // 2; through the public one, telling it once is enough to drop it.
            told += Notices(desk, isRead: false).Count;
        }
        Assert.Equal(times, told);
    }

    [Fact]
    public async Task What_a_guest_has_read_at_home_is_not_told_at_his_next_visit()
    {
        await using var desk = new Desk(dataFolder: folder);
        desk.Server.Tables.NoteForLater!(desk.Uid, "有人离线太久，上次好友房的牌局已经结束");
        // Asking about the match he left counts as having read its text, so no notice may follow.
        desk.Ask("vmr/friend/left-match", "&room=100015");
        Assert.Empty(Notices(desk));
    }

    /// <summary>It kept them with the account.</summary>
    [Fact]
    public async Task A_text_that_an_older_version_has_stored_is_told()
    {
        await using (var desk = new Desk(dataFolder: folder))
            desk.Server.Database.InTransaction(() =>
            {
                // Puts the files into the older state: the text lies with the account, and no
                // version is recorded for the unread texts, so the next start has to take it over.
                desk.Server.Accounts.SetNote(desk.Uid, "toRead", "好友房提前结束");
                desk.Server.Database.Run("DELETE FROM schema_versions WHERE owner = 'unread'");
            });
        await using var updated = new Desk(dataFolder: folder);
        Assert.Equal(["好友房提前结束"], Notices(updated));
    }

    /// <summary>
    /// Returns once the cards are dealt, whichever game it is, so callers can end the program in
    /// mid-round straight away.
    /// </summary>
    static void Begin(Desk desk, string game)
    {
        if (game == "friends")
        {
            BeginFriendMatch(desk);
            return;
        }
        desk.Send(
            game == "level"
                ? new()
                {
                    ReqCmd = "stage.home.start_level",
                    ReqStartLevel = new() { Level = 1 },
                }
                : new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = 10101 },
                }
        );
        desk.Await(message => message.ResHomeHomePlay);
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
        // With two seats there is one other player to wait for, so a single message is enough
        // here, unlike in BeginFriendMatch.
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
        // Tells the room directly that he is offline. The wait below then lets time run until the
        // match is given up.
        room.PresenceChanged(room.Find(desk.Uid)!, online: false);
        Assert.Equal((int)DisbandReason.AfterAbsence, desk.Await(message => message.PushHomeDisbanded).Type);
        Assert.Equal(1, accounts.Item(desk.Uid, MatchCard));
    }

    [Fact]
    public async Task Shields_that_were_paid_for_serve_in_the_next_round()
    {
        // The price in tickets and the number of shields belong to the same offer and are right
        // only together.
        const int room = 11501,
            price = 2,
            shields = 1;
        await using var desk = new Desk(dataFolder: folder);
        desk.Tickets = 100;
        Play(desk);
        desk.Await(message => message.ResHomeHomePlay);
        // With a single coin left, his next loss breaks him, and only then does the offer come up
        // for a limited time.
        desk.Coins = 1;
        // Others can go broke as well, so only his own status with time left on it counts.
        desk.Await(message => message.PushDeskBrokenStatus is { LeftTime: > 0 } broke && broke.Uid == desk.Uid ? broke : null);
        var bought = (long)desk.Ask("vmr/shop/ticket-free-exchange", $"&scene=6&exVal={price}")["data"]!["update"]!;
        Assert.Equal(shields, Count(desk));

        await using var restarted = new Desk(dataFolder: desk.FilesAfterKill());
        Assert.Contains("金钟罩", Assert.Single(Notices(restarted)));
        // The purchase outlasts the undone round: 100 - 2 leaves 98 tickets, and the coins that
        // came with the shield stay too.
        Assert.Equal(100 - price, restarted.Tickets);
        Assert.True(restarted.Coins > bought);
        Play(restarted);
        Assert.Equal(shields, Count(restarted));
        restarted.Await(message => message.PushDeskRoundEndInfo);
        // The shield is used up with the round that was played to its end, so a further start
        // cannot grant it again.
        Assert.Equal(0, restarted.Server.Database.Number("SELECT count(*) FROM paid_shields"));

        static void Play(Desk at) =>
            at.Send(
                new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = room },
                }
            );

        // Skips the shields of other players and takes the count from what the table announces,
        // not from the database.
        static int Count(Desk at) =>
            at.Await(message => message.PushJinZhongZhaoInfo is { } info && info.Uid == at.Uid ? info : null).Count;
    }

    /// <summary>What the player reads when he has come back and asks where he sits.</summary>
    /// <param name="isRead">He confirms it.</param>
    static List<string> Notices(Desk desk, bool isRead = true)
    {
        desk.Send(new() { ReqCmd = "stage.player.info" });
        // Messages without a text give null here, which OfType leaves out.
        var notices = desk.Take().Select(message => message.PushShowMessage).OfType<Push_Show_Message>().ToList();
        // The numbers in a notice are the ids under which it is confirmed. Without this step the
        // server may tell the text again.
        if (isRead)
            NoteSeen(desk, [.. notices.SelectMany(notice => notice.Num)]);
        return [.. notices.SelectMany(notice => notice.Str)];
    }

    static void NoteSeen(Desk desk, params long[] ids) => desk.Ask("vmr/unread/seen", $"&ids={string.Join(',', ids)}");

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
        // Each ready message gives a new count of the players with status 3, less one. Four such
        // players give 3 and end the loop, so play is asked for only when the table is full and
        // ready.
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

    /// <summary>
    /// Holds both currencies, because the games are played for either, and is ordered by uid, so
    /// that two lists can be compared row by row.
    /// </summary>
    static List<string> Balances(Desk desk) =>
        desk.Server.Database.All("SELECT uid || ': ' || coin || ', ' || bean FROM accounts ORDER BY uid", row => row.GetString(0));

    static long Rounds(Desk desk) => desk.Server.Database.Number("SELECT count(*) FROM rounds");
}
