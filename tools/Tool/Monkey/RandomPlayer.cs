/*
 * Drives one client by chance. NewWish picks a goal and may walk the client towards it; after that
 * each call of Act plays one action drawn by dice and lets a moment of game time pass. Presses go
 * through Choose and Weight, which favour the current wish and paths pressed seldom so far, and
 * Press keeps the counts. All draws come from the Random that MonkeyRun shares among its players,
 * so adding, dropping or reordering a draw changes what the same seed plays from there on.
 */
using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Monkey;

/// <summary>Plays like an impatient person: presses whatever can be pressed, quits, loses the connection, lets days pass.</summary>
sealed class RandomPlayer(RecordedClient client, WayFinder way, ButtonEffects buttons, Random random)
{
    const string FriendRoom = "Card_CreateRoom|CreateBtn|createRoom|group#|readyBtn|multyStart|btnReplay|btnSummary|replayBtn",
        AnyOption = "group";

    /// <summary>
    /// The repeated AnyOption presses up to eight random buttons with "group" in their path, so the
    /// room is created with mixed options.
    /// </summary>
    static readonly string[] friendRoomWay = ["好友房", "创建房间", .. Enumerable.Repeat(AnyOption, 8), "CreateBtn", "sureBtn"];

    /// <summary>What it is after for a while. The buttons that match are pressed more often; the captions and names lead there.</summary>
    static readonly (string Buttons, string[] Way)[] wishes =
    [
        ("", []),
        ("QuickStartBtn|Room#|Card#|btnReplay|startBtnGroup|sureBtn", []),
        ("QuickStartBtn|selectCategory|Room#|btnReplay|btnChangeDesk|startBtnGroup|sureBtn", ["更多玩法", "selectCategory", "Room#"]),
        (FriendRoom, friendRoomWay),
        (FriendRoom, friendRoomWay),
        ("LevelBtn|StartLevelBtn|winNextBtn|loseRetryBtn|getLifeBtn", ["LevelBtn", "StartLevelBtn"]),
        ("ShopBtn|buyBtn|payBtn|SkinBtn|NewSkinBtn|NobleBtn|CurrencyLabel|Purse", []),
        ("WelfareCenterBtn|LeftBtnNode|FreeGold|NoticeBtn|GetBtn|sign|SettingBtn", []),
        ("RecordBtn|record|replay|play|Row|item", []),
    ];

    /// <summary>
    /// Hands that can win, wait or lay down kongs at once, of suits that every game has; luck alone brings them too seldom.
    /// </summary>
    static readonly string[] deals = ["123456789p 11s 777s", "123456789p 11s 77s", "1111222233334p", "1112223334445s", "1122334455667s"];

    /// <summary>Coins that make a player poor, ordinary or rich.</summary>
    static readonly int[] purses = [0, 900, 2500, 20_000, 300_000, 20_000_000];

    /// <summary>Requests that fail now and then.</summary>
    static readonly string[] requests =
    [
        "vmr/config/get",
        "vmr/user/profile",
        "vmr/user-items/get",
        "vmr/shop/coin-exchange",
        "vmr/shop-ticket/purchase",
        "vmr/charge/prepay",
        "login/get-relief-count",
        "login/get-relief-award",
        "login/award",
        "vmr/relief/free-coin",
        "vmr/active/app-daily-signin-get-award",
        "vmr/noble/info",
        "vmr/cloth/get-info",
        "vmr/game/video-reward",
        "records",
        "record/replay",
    ];

    static readonly string[] words = ["1", "123456", "你好", "13800138000", "a b|c<b>x</b>", "翠岭😀广东麻将真好玩真好玩真好玩"];

    /// <summary>
    /// Presses so far by path, kept from wish to wish. Paths carry # for numbers, so Room1 and
    /// Room2 share one count.
    /// </summary>
    readonly Dictionary<string, int> pressed = [];
    string wish = "";

    /// <summary>Wants something else. Mostly it goes straight there: chance alone rarely leads into a friend room.</summary>
    public void NewWish()
    {
        (wish, var steps) = wishes[random.Next(wishes.Length)];
        // The wish is already set here, so it still steers Weight when the walk is skipped or the
        // lobby cannot be reached.
        if (steps.Length == 0 || random.Next(3) == 0 || !way.GoHome())
            return;
        foreach (var name in steps)
        {
            // Looked up anew for each name, since the click before may have changed the screen.
            // When nothing fits, only time passes and the next name is tried.
            var fitting = client.Pressables().FindAll(each => each.Caption == name || each.Path.Contains(name, StringComparison.Ordinal));
            if (fitting.Count > 0)
                client.Do($"click {fitting[random.Next(fitting.Count)].Address}");
            client.Do($"advance {(name == AnyOption ? 0.2 : 1.5)}");
        }
        if (random.Next(2) == 0)
            Deal();
    }

    /// <summary>
    /// The limits are cumulative, out of 1000: 3 to 6 closes the connection, a chance of 0.4 %.
    /// From 82 on the place decides: at a table 82 to 349 discards, 350 to 519 waits and the rest
    /// presses a button; elsewhere all of it presses. A new branch takes its share from the ones
    /// below it.
    /// </summary>
    public void Act()
    {
        var atTable = client.See(() => Sight.Scene == SceneConst.Game);
        var dice = random.Next(1000);
        if (client.HasQuit || dice < 3)
            client.Do("restart");
        else if (dice < 7)
            client.Do("""server {"lever":"close"}""");
        else if (dice < 10)
            client.Do("""server {"lever":"silence","on":true}""");
        else if (dice < 13)
            client.Do(
                $$"""server {"lever":"fail","path":"{{requests[random.Next(requests.Length)]}}","fault":"{{(random.Next(2) == 0 ? "Silent" : "Broken")}}","times":1}"""
            );
        else if (dice < 17)
            client.Do("window minimised", $"advance {random.Next(1, 90)}", "window restored");
        else if (dice < 19)
            client.Do($"minutes-pass {random.Next(60, 1500)}");
        else if (dice < 21)
            client.Do($"freeze {random.Next(1, 6)}");
        else if (dice < 25)
            client.Do("key Escape");
        else if (dice < 32)
            client.Do($"click {random.Next(1280)},{random.Next(720)}");
        else if (dice < 42)
            client.Do($"press {random.Next(1280)},{random.Next(100, 700)}");
        else if (dice < 50)
            client.Do($"move {random.Next(-500, 500)},{random.Next(-300, 300)}", "release");
        else if (dice < 64)
            Deal();
        else if (dice < 68)
            client.Do($$"""server {"lever":"balance","currency":"Coin","amount":{{purses[random.Next(purses.Length)]}}}""");
        else if (dice < 82)
            client.Do($"advance {random.Next(5, 120)}");
        else if (atTable && dice < 350)
            Discard();
        else if (atTable && dice < 520)
            client.Do($"advance {random.Next(2, 25)}");
        else if (client.Pressables() is { Count: > 0 } offered)
            Press(Choose(offered, atTable));
        // Follows every action, even when nothing could be pressed, so the game's time moves on.
        // The odds are 1/4 for 0.1, 1/4 for 2 (3/4 × 1/3) and 1/2 for 0.7.
        client.Do($"advance {(random.Next(4) == 0 ? "0.1" : random.Next(3) == 0 ? "2" : "0.7")}");
    }

    void Deal() => client.Do($$"""server {"lever":"deal","hands":["{{deals[random.Next(deals.Length)]}}"],"draws":""}""");

    /// <summary>Taps a place in the row of the own tiles twice; the drawn tile lies at its right end.</summary>
    void Discard()
    {
        // One tap in three aims at the drawn tile, the others anywhere along the row. The place is
        // drawn once, because the first tap only raises a tile and the second must hit the same
        // one.
        var tile = $"click {(random.Next(3) == 0 ? 1220 : random.Next(60, 1240))},660";
        client.Do(tile, "advance 0.3", tile);
    }

    /// <summary>
    /// Draws an item with a chance in proportion to its weight; the list must not be empty. With
    /// weights 1, 4, 1 and a draw of 3, the first leaves 2 and the second -2, so the second is
    /// taken.
    /// </summary>
    Pressable Choose(List<Pressable> offered, bool atTable)
    {
        var weights = offered.ConvertAll(each => Weight(each, atTable));
        var left = random.NextDouble() * weights.Sum();
        for (var i = 0; i < offered.Count; i++)
            if ((left -= weights[i]) <= 0)
                return offered[i];
        // Reached only when rounding leaves a tiny rest after the last subtraction.
        return offered[^1];
    }

    double Weight(Pressable offered, bool atTable)
    {
        // Falls slowly with use: 1 for a new path, about 0.66 after one press, 0.25 after nine.
        var weight = 1 / Math.Pow(1 + pressed.GetValueOrDefault(offered.Path), 0.6);
        // An empty pattern would match everything, hence the check. A wished button gets 4 to 8,
        // however often it was pressed.
        if (wish != "" && Regex.IsMatch(offered.Path + offered.Caption, wish))
            weight = Math.Max(weight, 0.5) * 8;
        // Replaces the weight instead of scaling it, so these answers do not wear out with use. It
        // must stay before the factors below, which still apply to it.
        if (Regex.IsMatch(offered.Path, "HuBtn|ZiMoBtn|GangBtn|PengBtn|PassBtn|Grp#|readyBtn|multyStart|startBtnGroup|btnReplay"))
            weight = 6;
        if (atTable && Regex.IsMatch(offered.Path, "exitBtn|quitBtn|eaveBtn|btnLeave|autoBtn"))
            weight *= 0.1;
        return offered.Path.EndsWith("MaskBg", StringComparison.Ordinal) ? weight * 0.2 : weight;
    }

    void Press(Pressable target)
    {
        // Counted before the step is played, so a press that fails also makes the path less
        // likely.
        pressed[target.Path] = pressed.GetValueOrDefault(target.Path) + 1;
        var step = $"click {target.Address}";
        // A space parts the address from the words in a type step, so a field whose address
        // contains one is only clicked.
        if (client.See(() => target.Object.GetComponent<TextInput>() != null) && !target.Address.Contains(' '))
            client.Do($"type {target.Address} {words[random.Next(words.Length)]}");
        else if (random.Next(4) == 0)
            buttons.Press(client, target, step);
        else if (random.Next(20) == 0)
            client.Do(step, step);
        else
            client.Do(step);
    }
}
