/*
 * Starts the real program as processes of their own and plays it from outside: RunningProgram
 * clicks objects by name or text, waits for answers, and reads printed lines and exit codes. Each
 * test works below its own temporary home, where it may prepare settings or a database before a
 * start and look at the files after an end. Where a block disposes a program in mid-round, that
 * stands for a crash; Terminate followed by End stands for a log-out. The static helpers are steps
 * of play and build on each other: SignIn comes first, then a room or BeginRound.
 */
using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text.RegularExpressions;
using Lumora.Desktop;
using Microsoft.Data.Sqlite;

namespace Lumora.EndToEnd.Tests;

/// <summary>Two friends, each with the real program: one serves, the other comes by an invitation.</summary>
public sealed class TwoProgramsTests : IDisposable
{
    /// <summary>
    /// The notice after a crash in mid-round: it says that the unfinished round does not count and
    /// that coins and items are restored.
    /// </summary>
    const string Undone = "上次游戏意外中断，没打完的一局不算，输赢和用掉的道具都已还原";

    /// <summary>
    /// xUnit makes a new instance for each test, so tests can use the same profile names without
    /// meeting each other's data.
    /// </summary>
    readonly string home = Directory.CreateTempSubdirectory("lumora-friends").FullName;

    /// <summary>
    /// Runs after the test method has returned, when the programs it holds by using are already
    /// disposed and no longer write here.
    /// </summary>
    public void Dispose() => Directory.Delete(home, true);

    [Fact]
    public void A_guest_comes_by_a_pasted_invitation_survives_a_crash_and_plays_the_round()
    {
        using var host = new RunningProgram(home, "--serve", $"{FreePorts()}");
        // The rest of the printed line becomes the guest's arguments as it stands, so the test
        // also proves that the invitation works when pasted.
        var friendsOptions = host.Printed("A friend joins with: ./play ").Split(' ');
        host.PlaceAt(0);
        SignIn(host);
        // The names are split at spaces and clicked in this order, so a name that contains a space
        // cannot stand in this list.
        foreach (var name in "Card_CreateRoom 创建房间 知道了 100张 极速(省时约30%) 2人 翻鬼 CreateBtn inviteBtn".Split(' '))
            host.Click(name);
        host.Await("has 邀请已复制，粘贴给好友即可");

        string seat;
        // Leaving this block ends the guest in the middle of the round; the host plays on.
        using (var guest = new RunningProgram(home, friendsOptions))
        {
            guest.PlaceAt(640);
            SignIn(guest);
            guest.ClickAway("readyBtn");
            host.ClickAway("readyBtn");
            guest.Await("has cardNumBg");
            // The answer has four parts: room, player id, wind and number of players. It is kept
            // whole to be compared after the restart.
            seat = guest.Await("seat");
            var (own, other) = (host.Await("seat").Split(' '), seat.Split(' '));
            // Compares two things at once: both programs name the same room, and the guest counts
            // 2 players.
            Assert.Equal((own[0], "2"), (other[0], other[3]));
            Assert.NotEqual(own[1], other[1]);
        }

        using var again = new RunningProgram(home, friendsOptions);
        again.PlaceAt(640);
        // The same options lead back to the same room, id and wind, without signing in again.
        Assert.Equal(seat, again.Await("seat"));
        // The server plays for one who is slow, so on a busy machine the round may be over before.
        foreach (var program in (RunningProgram[])[again, host])
            program.ClickFor("AutoCheckBg", "autoPlayNode", "RoundResultWindow");
        host.Await("has RoundResultWindow");
        again.Await("has RoundResultWindow");
    }

    /// <summary>Nobody types an option or a command: the settings only stand for the network that the games would find by themselves.</summary>
    [Fact]
    public void Friends_meet_by_a_copied_message_and_by_a_number_and_nobody_else_comes_in()
    {
        // Both programs run on one machine, so each gets a loopback address of its own to pass for
        // a separate computer.
        using var host = InNetwork("host", "127.0.0.2");
        host.PlaceAt(0);
        SignIn(host);
        Invite(host);

        using var guest = InNetwork("guest", "127.0.0.3");
        guest.PlaceAt(640);
        SignIn(guest);
        guest.Click("去打牌");
        PlayMatch(host, guest);
        // Leaving the friend's table must bring the guest back to his own game, with his own id
        // and the 3万 of a new player.
        var own = AwaitOwnLobby(guest, "3万");
        // From now on he has other coins at home than at his friend's.
        foreach (var name in "新手福利 点击领取 收下".Split(' '))
            guest.Click(name);

        CreateRoom(host, "Card_CreateRoom", "创建房间");
        // The room number is shown in two groups, as in "房号 123 456", and typed without the space,
        // as 123456.
        var number = Regex.Match(host.Await("texts"), "房号 ([0-9]{3}) ([0-9]{3})");
        EnterNumber(guest, number.Groups[1].Value + number.Groups[2].Value);
        guest.Click("去打牌");
        guest.Click("回到自己的游戏");
        // The id is the one from before the visit, and 3.5万 are the coins he had collected at
        // home, so the friend's game has replaced neither.
        Assert.Equal(own, AwaitOwnLobby(guest, "3.5万"));

        EnterNumber(guest, "111111");
        guest.Await("has SmallPopWindow");
        Assert.Contains("“让好友进来”", guest.Await("texts"));
    }

    [Fact]
    public void A_player_stays_the_same_though_his_friends_game_answers_late_and_from_a_copy()
    {
        // One port for the whole test: the server starts twice and must be found by the same
        // options both times.
        var port = $"{FreePorts()}";
        string[] server = ["--server", $"http://127.0.0.1:{port}", "--profile", "player"];
        string player;
        using (var first = new RunningProgram(home, server))
        {
            first.PlaceAt(640);
            SignIn(first);
            // No server runs yet, so the first attempt has to fail. Only then is one started and
            // the retry clicked.
            first.Await("has 连接服务器失败，请重试");
            using var host = Serve();
            first.Click("重 试");
            first.Click("新手福利");
            first.Click("点击领取");
            first.Click("收下");
            // The gift raises the coins from 3万 to 3.5万, which later tells this player from a
            // newly made one.
            player = AwaitOwnLobby(first, "3.5万");
            // An orderly end stores the players. End has to return before the database is
            // overwritten below, or the program could still be writing to it.
            host.Terminate();
            host.End();
        }
        // The host goes on with the copy of his players' data.
        File.WriteAllText(Path.Combine(home, "Lumora", "default", "server", "players.db"), "damaged");
        using var again = Serve();
        // The frozen server keeps its port but answers nothing, so the player meets a silent host
        // instead of a refused connection.
        again.Freeze();
        // The same home and profile as the first program, so no SignIn is needed: the player must
        // be recognised by what his profile has stored.
        using var second = new RunningProgram(home, server);
        second.PlaceAt(640);
        second.Await("has 连接服务器失败，请重试");
        again.Thaw();
        second.Click("重 试");
        Assert.Equal(player, AwaitOwnLobby(second, "3.5万"));

        RunningProgram Serve()
        {
            // Waits for the printed line before returning, so that callers meet a server that is
            // ready to be joined.
            var host = new RunningProgram(home, "--serve", port);
            host.Printed("A friend joins with");
            return host;
        }
    }

    RunningProgram InNetwork(string player, string address)
    {
        var folder = Directory.CreateDirectory(Path.Combine(home, player, "Lumora", "default")).FullName;
        File.WriteAllText(Path.Combine(folder, SettingsFile.Name), $$"""{ "NetworkAddress": "{{address}}:{{FreePorts()}}" }""");
        return new(Path.Combine(home, player));
    }

    /// <summary>
    /// The way is what has to be clicked from the lobby to the room's options. It differs because
    /// the notice closed by "知道了" comes only the first time.
    /// </summary>
    static void CreateRoom(RunningProgram host, params string[] way)
    {
        foreach (var name in (string[])[.. way, "100张", "极速(省时约30%)", "2人", "翻鬼", "CreateBtn"])
            host.Click(name);
        host.Await("has inviteBtn");
    }

    static void Invite(RunningProgram host)
    {
        CreateRoom(host, "Card_CreateRoom", "创建房间", "知道了");
        host.Click("inviteBtn");
        host.Click("打开并邀请");
        host.Await("has 邀请已复制，粘贴给好友即可");
    }

    /// <summary>
    /// The number goes in digit by digit, "123456" as Key1 to Key6; no key confirms it.
    /// </summary>
    static void EnterNumber(RunningProgram player, string number)
    {
        player.ClickOpen("加入房间", "JoinRoomWindow");
        foreach (var digit in number)
            player.Click($"Key{digit}");
    }

    /// <returns>The player's id there.</returns>
    static string AwaitOwnLobby(RunningProgram player, string coins)
    {
        // The texts are read once, as they are at that moment, so the lobby and its coins must be
        // there before the id is looked for.
        player.Await("has Card_CreateRoom");
        player.Await($"has {coins}");
        return Regex.Match(player.Await("texts"), "ID [0-9]{6}").Value;
    }

    /// <summary>The guest sits in the host's room. They begin the match, end it by a vote and leave its result.</summary>
    static void PlayMatch(RunningProgram host, RunningProgram guest)
    {
        guest.Await("has 回到自己的游戏");
        guest.ClickAway("readyBtn");
        host.ClickAway("readyBtn");
        guest.Await("has cardNumBg");
        var (own, other) = (host.Await("seat").Split(' '), guest.Await("seat").Split(' '));
        // The ids at the host's game follow each other: if the host is 100001, the guest must be
        // 100002. A third player who came in between would leave a gap.
        Assert.Equal(
            (own[0], int.Parse(own[1], CultureInfo.InvariantCulture) + 1),
            (other[0], int.Parse(other[1], CultureInfo.InvariantCulture))
        );
        foreach (var name in "exitBtn quitBtn sureBtn".Split(' '))
            guest.Click(name);
        // Who has not voted in time agrees, and a busy machine may take that long.
        host.ClickFor("btnYes", "sureBtn");
        // The vote ends the match for both, so each closes the same chain of windows: the notice,
        // the final result and then the room.
        foreach (var program in (RunningProgram[])[guest, host])
        {
            program.Click("sureBtn");
            program.Await("has FinalResultWindow");
            program.Click("closeBtn");
            program.Click("leaveBtnGroup");
        }
    }

    [Fact]
    public void Who_plays_at_a_host_that_crashes_reads_why_he_has_left_the_table()
    {
        string[] serve = ["--serve", $"{FreePorts()}"];
        // Declared outside the block because the player has to outlive the host, whose disposal is
        // the crash.
        RunningProgram player;
        using (var host = new RunningProgram(home, serve))
        {
            player = new RunningProgram(home, host.Printed("A friend joins with: ./play ").Split(' '));
            player.PlaceAt(640);
            SignIn(player);
            BeginRound(player);
        }
        using (player)
        using (new RunningProgram(home, serve))
        {
            // The host has started again on the same ports and data, and the player reaches it
            // without a restart of his own.
            player.Await($"has {Undone}");
            player.Click("sureBtn");
            player.Await("has 3万");
        }
    }

    [Fact]
    public void A_port_in_use_ends_the_program_with_one_line()
    {
        var port = FreePorts();
        // The third of the four ports is taken, so a check of the first port alone would not pass
        // this test.
        using var other = new TcpListener(IPAddress.Loopback, port + 2);
        other.Start();
        using var program = new RunningProgram(home, "--serve", $"{port}");
        var (code, errors) = program.End();
        Assert.Equal(1, code);
        Assert.Equal([$"Cannot serve on 127.0.0.1, ports {port} to {port + 3}: one of them is in use."], errors);
    }

    [Fact]
    public void A_second_start_on_one_profile_is_told_so_and_ends()
    {
        using var first = new RunningProgram(home, "--serve", $"{FreePorts()}");
        first.Printed("A friend joins with");
        // Without options the program uses the default profile, which the serving program already
        // holds.
        using var second = new RunningProgram(home);
        second.PlaceAt(640);
        second.Await("has 游戏已经打开了");
        second.Click("知道了");
        var (code, errors) = second.End();
        Assert.Equal(1, code);
        Assert.Contains("--profile", Assert.Single(errors));
    }

    [Fact]
    public void Data_that_cannot_be_opened_is_told_in_the_window()
    {
        // A folder in the place of the database file cannot be opened as one.
        Directory.CreateDirectory(Path.Combine(home, "Lumora", "blocked", "server", "players.db"));
        using var program = new RunningProgram(home, "--profile", "blocked");
        program.Await("has 无法打开存档");
        Assert.Contains("cannot be used", File.ReadAllText(Path.Combine(home, "Lumora", "blocked", "log.txt")));
    }

    [Fact]
    public void Data_of_a_newer_version_asks_for_an_update()
    {
        var folder = Directory.CreateDirectory(Path.Combine(home, "Lumora", "newer", "server")).FullName;
        // Without pooling, disposing the connection really closes the file before the program
        // opens it.
        using (var data = new SqliteConnection($"Data Source={Path.Combine(folder, "players.db")};Pooling=false"))
        {
            data.Open();
            using var write = data.CreateCommand();
            // Version 99 stands for a schema newer than the program knows.
            write.CommandText =
                "CREATE TABLE schema_versions (owner TEXT PRIMARY KEY, version INTEGER NOT NULL); INSERT INTO schema_versions VALUES ('accounts', 99)";
            write.ExecuteNonQuery();
        }
        using var program = new RunningProgram(home, "--profile", "newer");
        program.Await("has 请更新游戏");
    }

    [Fact]
    public void A_repair_clears_the_settings_and_starts_the_game_again()
    {
        using var program = new RunningProgram(home, "--profile", "repaired");
        program.PlaceAt(0);
        program.Click("知道了");
        program.Click("修复");
        program.Click("重置并重启");
        program.AwaitRestart();
        // It greets him as a new player.
        program.Await("has 知道了");
    }

    [Fact]
    public void A_log_out_stores_the_players_before_the_program_ends_and_the_terminal_shows_errors_only()
    {
        // The unknown entry causes a warning, which must reach log.txt but not the terminal, where
        // the test expects no line at all.
        var folder = Directory.CreateDirectory(Path.Combine(home, "Lumora", "leaver")).FullName;
        File.WriteAllText(Path.Combine(folder, SettingsFile.Name), "{ \"NoSuchEntry\": 1 }");
        using var program = new RunningProgram(home, "--profile", "leaver");
        program.Await("has 知道了");
        program.Terminate();
        var (code, errors) = program.End();
        Assert.Equal((0, 0), (code, errors.Length));
        // After an orderly end the good copy exists and SQLite's write-ahead log is gone, which
        // SQLite removes when the last connection closes cleanly.
        Assert.True(File.Exists(Path.Combine(folder, "server", "players.db.good")));
        Assert.False(File.Exists(Path.Combine(folder, "server", "players.db-wal")));
        Assert.Contains("Warning: ", File.ReadAllText(Path.Combine(folder, "log.txt")));
    }

    [Fact]
    public void A_crash_undoes_the_round_and_a_log_out_has_it_played_to_its_end()
    {
        string[] profile = ["--profile", "player"];
        using (var crashing = new RunningProgram(home, profile))
        {
            crashing.PlaceAt(0);
            SignIn(crashing);
            BeginRound(crashing);
        }
        using var program = new RunningProgram(home, profile);
        program.PlaceAt(0);
        program.Await($"has {Undone}");
        program.Click("sureBtn");
        program.Await("has 3万");
        BeginRound(program);
        // This ends the program in mid-round like the crash above, but in an orderly way, so the
        // round is played out and stored.
        program.Terminate();
        Assert.Equal(0, program.End().Code);
        using var data = new SqliteConnection(
            $"Data Source={Path.Combine(home, "Lumora", "player", "server", "players.db")};Pooling=false"
        );
        data.Open();
        using var read = data.CreateCommand();
        read.CommandText = "SELECT count(*) FROM rounds";
        // Exactly one: the round that was logged out of is stored, and the crashed one has left no
        // row. SQLite returns counts as long, hence 1L.
        Assert.Equal(1L, read.ExecuteScalar());
    }

    static void BeginRound(RunningProgram program)
    {
        program.ClickAway("QuickStartBtn"); // a greeting may come between
        program.Await("has cardNumBg");
        program.ClickFor("AutoCheckBg", "autoPlayNode"); // refused until the tiles are dealt
    }

    /// <summary>
    /// The order matters: the notice lies over the login, and the terms are accepted before the
    /// login button is pressed.
    /// </summary>
    static void SignIn(RunningProgram program)
    {
        program.Click("知道了");
        program.Click("gameLegalToggle");
        program.Click("OfficialWeixinLogin");
    }

    /// <summary>The first of four free ports, below those that the system hands out by itself.</summary>
    static int FreePorts()
    {
        // Takes a random number from 20000 to 29999 and tries again if it or one of the next three
        // has a listener.
        var used = IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(listener => listener.Port).ToHashSet();
        while (true)
            if (Random.Shared.Next(20_000, 30_000) is var port && !Enumerable.Range(port, 4).Any(used.Contains))
                return port;
    }
}
