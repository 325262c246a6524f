/*
 * Opens the windows of room levels with rooms made up by Room and checks where the cards stand,
 * what they say and how many players they show. Open hands the rooms to NewHallMainWindow and
 * returns its cards; Places reduces these to positions. One test goes further and holds the words
 * of RulesOf for the server's configured coin rooms against InWords, which puts the server's own
 * rules into the same phrases. The last test covers the older HallMainWindow, which takes its
 * rooms from PlayerInfoMgr instead.
 */
using System.Numerics;
using Lumora.TableServer;
using Lumora.TableServer.Rules;

namespace Lumora.Client.Tests.Gold;

/// <summary>The window of room levels, and what its cards say.</summary>
public sealed class RoomLevelTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Level n gets server id 100 + n, which the tests with player counts use as key. The two
    /// horses and ghost type 3 are what a card words as "2匹马" and "翻鬼".
    /// </summary>
    static BeanHomeDetail Room(int level, GameType type = GameType.TypeTwo) =>
        new()
        {
            serverId = 100 + level,
            category = (int)type,
            subType = (int)type,
            level = level,
            openEndTime = 24,
            horseNum = 2,
            openGhostType = 3,
        };

    /// <summary>
    /// Needs at least one room, because the first one gives the window its game. The cards come
    /// back in the order of the scene's hierarchy, which the tests take as the order of the rooms.
    /// </summary>
    NewHallMainItem[] Open(params BeanHomeDetail[] rooms)
    {
        App.WindowManager.Open(
            WindowConst.NewHallMainWindow,
            new BeanHomeInfo
            {
                category = rooms[0].category,
                subType = rooms[0].subType,
                homeList = [.. rooms],
            }
        );
        return [.. game.Get("NewHallMainWindow").GetComponentsInChildren<NewHallMainItem>()];
    }

    /// <summary>
    /// Makes rooms of level 1 and up, the lowest of them locked if asked, and returns the position
    /// of each card shown.
    /// </summary>
    Vector2[] Places(int rooms, int locked = 0) =>
        [
            .. Open([
                    .. Enumerable
                        .Range(1, rooms)
                        .Select(level =>
                        {
                            var room = Room(level);
                            room.locked = level <= locked;
                            return room;
                        }),
                ])
                .Select(item => item.Transform.AnchoredPosition),
        ];

    /// <summary>
    /// Columns are 360 apart from 215 on. Three rooms share one row at -260. Five with one locked
    /// give only four positions, the fourth starting the lower row at -390. Eight make two rows of
    /// four: the last column is 215 + 3 × 360 = 1295, and the content is 4 × 360 = 1440 wide.
    /// </summary>
    [Fact]
    public void Few_rooms_stand_as_tall_cards_and_many_in_two_rows()
    {
        Assert.Equal([new(215, -260), new(575, -260), new(935, -260)], Places(3));
        Assert.Equal([new(215, -138), new(575, -138), new(935, -138), new(215, -390)], Places(5, locked: 1));
        var eight = Places(8);
        Assert.Equal([new(1295, -138), new(215, -390)], eight[3..5]);
        Assert.Equal(1440, game.Get("NewHallMainWindow/Content").Transform.Width);
    }

    /// <summary>
    /// Ten rooms fit a screen 2160 wide, so scrolling is off and the content is moved in from the
    /// edge. Going back to 1280 must undo both. A frame runs after each resize before the layout is
    /// read.
    /// </summary>
    [Fact]
    public void The_rooms_follow_a_resized_screen()
    {
        Places(10);
        var window = App.WindowManager.GetWindow<NewHallMainWindow>(WindowConst.NewHallMainWindow)!;
        game.Resize(2160, 720);
        game.Frame();
        Assert.Equal((false, 145f), (window.scroll.Horizontal, window.Content.AnchoredPosition.X));
        game.Resize(1280, 720);
        game.Frame();
        Assert.Equal((true, 0f), (window.scroll.Horizontal, window.Content.AnchoredPosition.X));
    }

    /// <summary>
    /// The numbers are game, ghost type, pass limit, cap and flower count. For game 30 a pass limit
    /// of 3 is added to Room's two horses, giving "up to 5", while a limit of 2 adds nothing. Caps
    /// are cut, not rounded: 99,999 becomes 9.9万. A cap of 0 reads "不封顶", no cap, for game 29.
    /// </summary>
    [Theory]
    [InlineData(2, 3, 0, 0, 0, "2匹马", "翻鬼")]
    [InlineData(2, 4, 0, 0, 0, "2匹马", "翻双鬼")]
    [InlineData(2, 0, 0, 0, 0, "2匹马", "")]
    [InlineData(22, 3, 0, 0, 0, "2匹马", "")]
    [InlineData(16, 0, 0, 0, 0, "换三张", "")]
    [InlineData(31, 6, 0, 0, 0, "赢家买马", "红中做鬼")]
    [InlineData(31, 0, 0, 0, 0, "赢家买马", "")]
    [InlineData(30, 3, 3, 0, 0, "最高5马", "翻鬼")]
    [InlineData(30, 3, 2, 0, 0, "2匹马", "翻鬼")]
    [InlineData(29, 5, 0, 0, 0, "不封顶", "")]
    [InlineData(32, 5, 0, 99_999, 4, "9.9万倍封顶", "4张鬼牌")]
    [InlineData(35, 5, 0, 200_000, 4, "20万倍封顶", "4红中")]
    public void A_card_tells_what_is_special(int type, int wild, int passes, int cap, int flowers, string first, string second)
    {
        var room = Room(1, (GameType)type);
        room.openGhostType = wild;
        room.goldRule = new()
        {
            guoHuLimit = passes,
            maxWin = cap,
            flowerCount = flowers,
        };
        Assert.Equal((first, second), NewHallMainItem.RulesOf(room));
    }

    [Fact]
    public void The_cards_of_all_coin_rooms_say_what_their_tables_play()
    {
        // Mismatches are gathered, so that one failing run names every room concerned and not just
        // the first.
        var differences = new List<string>();
        foreach (var room in new RoomCatalogue(Configurations.Read(new ServerOptions().Assets)).CoinRooms)
        {
            // The server's record becomes the client's type by way of JSON. The rule is kept apart
            // from the record and has to be put in afterwards, or the card would be worded without
            // it.
            var card = Json.Parse<BeanHomeDetail>(room.Record.ToJsonString())!;
            card.goldRule = Json.Parse<BeanGoldRule>(room.Rule?.ToJsonString());
            var (said, played) = (NewHallMainItem.RulesOf(card), InWords(room.Rules));
            if (said != played)
                differences.Add($"{room.ServerId}: the card says {said}, the table plays {played}");
        }
        Assert.True(differences.Count == 0, string.Join('\n', differences));
    }

    /// <summary>
    /// Says in the card's phrases what a table plays, but from the server's GameRules. A change of
    /// wording in RulesOf must be repeated here.
    /// </summary>
    static (string, string) InWords(GameRules rules)
    {
        var wild = rules.Wild switch
        {
            WildRule.None => "",
            WildRule.White => "白板做鬼",
            WildRule.Red => "红中做鬼",
            WildRule.Next => "翻鬼",
            WildRule.NextTwo => "翻双鬼",
            _ => "花牌做鬼",
        };
        // The order of the arms matters: a limit on passed wins comes before horses that belong to
        // the winner, and the plain count comes last. Two horses and a limit of 3 give "最高5马". The
        // Crazy family does not use the wild phrase above but counts wild tiles.
        return rules.Family switch
        {
            Family.Crazy => ($"{rules.MaxWin}倍封顶", WildTiles() + (rules.Wild == WildRule.Red ? "红中" : "张鬼牌")),
            Family.Blood => (rules.ChangeThree ? "换三张" : "", wild),
            _ when rules.PassedWinLimit > 0 => ($"最高{rules.Horses.Count + rules.PassedWinLimit}马", wild),
            _ when rules.Horses.Owners == HorseOwners.Winner => ("赢家买马", wild),
            _ => ($"{rules.Horses.Count}匹马", wild),
        };

        // Counts pieces in the whole wall, not kinds: four copies of one wild tile give 4.
        int WildTiles() => Wall.Tiles(rules).Count(piece => Wall.WildKinds(rules).Contains(piece.Cid));
    }

    /// <summary>
    /// 万 is ten thousand, so 125,000 is written 12.5万; 3000 stays below it and is written out.
    /// </summary>
    [Theory]
    [InlineData(3000, "3000")]
    [InlineData(60_000, "6万")]
    [InlineData(125_000, "12.5万")]
    public void Great_stakes_are_written_short(long stake, string written)
    {
        var room = Room(1);
        room.basePoint = stake;
        Assert.Equal(written, Open(room)[0].artNumber.text);
    }

    /// <summary>
    /// Counts are looked up by server id. Room 103 has none, so its badge is hidden and only the
    /// first two texts are compared.
    /// </summary>
    [Fact]
    public void Each_room_shows_its_own_players()
    {
        App.ControllerManager.Register<HallController>(ControllerConst.Hall);
        var items = Open(Room(1), Room(2), Room(3));
        HallModel.Current!.SetOnlineNum(new() { Category = 4, DeskTypePlayerNumMap = { [101] = 30, [102] = 10 } });
        App.WindowManager.GetWindow<NewHallMainWindow>(WindowConst.NewHallMainWindow)!.UpdateOnlineNums();
        Assert.Equal(["30", "10"], items[..2].Select(item => item.onlineTxt.Value));
        Assert.Equal([true, true, false], items.Select(item => item.bg.online.Object.ActiveSelf));
    }

    /// <summary>
    /// Room 1 has the most players, yet room 2 is lit: it is the highest room left once the third
    /// asks for a million coins. The rooms are stored before the window opens, because Open passes
    /// it none.
    /// </summary>
    [Fact]
    public void The_older_window_highlights_the_room_of_a_quick_start()
    {
        App.ControllerManager.Register<HallController>(ControllerConst.Hall);
        List<BeanHomeDetail> rooms = [Room(1), Room(2), Room(3)];
        rooms[2].minEnterCoin = 1_000_000;
        PlayerInfoMgr.Instance.SetHomeConfig(
            new()
            {
                category = 4,
                subType = 4,
                homeList = rooms,
            }
        );
        var window = App.WindowManager.Open<HallMainWindow>(WindowConst.HallMainWindow)!;
        HallModel.Current!.SetOnlineNum(
            new()
            {
                Category = 4,
                DeskTypePlayerNumMap =
                {
                    [101] = 30,
                    [102] = 10,
                    [103] = 5,
                },
            }
        );
        window.UpdateOnlineNums();
        Assert.Equal([false, true, false], window.hallMainItems[..3].Select(item => item.shineLight.ActiveSelf));
    }
}
