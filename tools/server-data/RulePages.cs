/*
 * Writes the texts of the rule window as flat rows of JSON, choosing sentences and numbers by the
 * rules of each game type. All makes one instance for each game, and its Write goes through the
 * pages in order, setting the page number that Add stamps on each row. Say and Show are the way to
 * Add: a heading with its paragraph, then perhaps a row of tiles. BuiltIn turns the finished rows
 * into a nested book by game and page, and it depends on their order, because a row belongs to the
 * last heading before it.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;
using static ServerTables;

/// <summary>
/// The pages of the rule window: 0 how a game is played, 1 its patterns, 2 payment, 3 wild tiles and horses, 4 options of friend rooms.
/// Values come from the rules that the server plays by.
/// </summary>
sealed class RulePages
{
    /// <summary>
    /// Written as "key" in each row; BuiltIn tells the rows apart by the same numbers.
    /// </summary>
    const int Heading = 0,
        Paragraph = 1,
        TileRow = 2;
    /// <summary>
    /// Only makes sense next to a row of tiles, so BuiltIn cuts this exact text out where it shows
    /// no example.
    /// </summary>
    const string WildInExample = "（例子里白板是鬼牌）";

    /// <summary>
    /// A game type can be in both sets, in one or in neither. The two flags taken from them decide
    /// which sentences a game gets.
    /// </summary>
    static readonly HashSet<int> coinTypes = [.. Rows(ServerTables.coinTypes).Select(row => int.Parse(row[0]))],
        friendTypes = [.. RoomFormLayout.All.Select(form => form.GameType)];

    readonly JsonArray rows = [];
    readonly int type;
    readonly GameType game;
    readonly GameRules rules;
    readonly bool forCoins,
        forFriends;
    /// <summary>
    /// The page now being written. It starts at 0 and has to be set before the first row of each
    /// later page.
    /// </summary>
    int page;

    RulePages(int type)
    {
        (this.type, game) = (type, (GameType)type);
        rules = GameRules.ForType(type);
        (forCoins, forFriends) = (coinTypes.Contains(type), friendTypes.Contains(type));
    }

    /// <summary>The rows of all games.</summary>
    public static JsonArray All()
    {
        var all = new JsonArray();
        foreach (var texts in Rows(RulebookTexts.types))
        {
            var pages = new RulePages(int.Parse(texts[0]));
            // Write adds to the rows and leaves the page at 4, so each instance is written once.
            pages.Write(texts);
            // A JSON node can have only one parent, and these rows already belong to the
            // instance's own array; adding them without a clone would throw.
            foreach (var row in pages.rows)
                all.Add(row!.DeepClone());
        }
        return all;
    }

    void Write(string[] texts)
    {
        // The first text is the game type, which All has already read; the next three are the
        // paragraphs peculiar to the game.
        Say("牌", texts[1]);
        Say("吃碰杠胡", texts[2]);
        Say("特色", texts[3]);
        Say("怎样胡牌", "轮流摸1张、打1张，先凑成4副顺子或刻子加1对将牌，或者7个对子，就能胡牌。");
        Show(
            new(
                game == GameType.TypeTwo ? "123s 456s 789s 111z 22s"
                : rules.ChickenWins ? "123p 567p 234s 888s 99p"
                : "123p 456p 234s 789s 88p"
            )
        );
        page = 1;
        WritePatterns();
        page = 2;
        // The family decides pages 2 and 3 together: Guangdong games have horses, all others have
        // an opening with exchanged tiles.
        if (rules.Family == Family.Guangdong)
            WriteGuangdongPayments();
        else
            WriteSichuanPayments();
        page = 3;
        if (rules.Family == Family.Guangdong)
            WriteHorses();
        else
            WriteOpening();
        // A game without friend rooms gets no rows for this page.
        page = 4;
        if (forFriends)
            WriteOptions();
    }

    // ---- patterns ----

    void WritePatterns()
    {
        // These games pay one multiple for any ordinary win, so two entries replace the list of
        // patterns. With a FlatValue of 2 and a SevenPairs of 2, seven pairs are shown as 4.
        if (rules.FlatValue > 0)
        {
            Say($"普通胡牌（{rules.FlatValue}倍）", "4副顺子或刻子，加1对将牌。");
            Show(new("123p 567p 234s 888s 99p"));
            Say($"七小对（{rules.FlatValue * rules.SevenPairs}倍）", "由7个对子组成；每有4张相同的牌再翻倍。");
            Show(new("22447799p 225577s"));
            if (forFriends)
                Say("清一色、13幺", "好友房可以选择让它们加倍。13幺选了才能胡。");
            return;
        }
        // Cheapest patterns first; the id settles equal values, so the order stays the same from
        // run to run.
        foreach (var pattern in Pattern.All.Where(CanHappen).OrderBy(pattern => pattern.Values[type]).ThenBy(pattern => pattern.Id))
        {
            // The second case is the exact condition under which ExampleHand.Shows makes the
            // example's first tile wild by itself. The two have to change together, or the note
            // will contradict the tiles.
            var note = (YakuType)pattern.Id switch
            {
                YakuType.JiHu when !rules.ChickenWins => "；房主选了“鸡胡可胡”才能胡",
                YakuType.SiGuiHu when rules.NeedsIndicator || !rules.HasWild => WildInExample,
                _ => "",
            };
            // The pattern's general condition does not hold for these games, so they get a wording
            // of their own.
            var condition = (YakuType)pattern.Id switch
            {
                YakuType.JiHu when game == GameType.TypeBaiDaJiHu => "不讲番型，凑成胡牌的牌型就能胡",
                YakuType.XueLiuQingYaojiu when rules.Family == Family.Blood => "清一色，每副牌和将牌都有1或9",
                _ => pattern.Condition,
            };
            Say($"{pattern.Name}（{pattern.Values[type]}倍）", condition + note);
            // Takes the first example that the game's own judge scores as this pattern. If none
            // does, the pattern keeps its text and has no row of tiles.
            if (pattern.Hands.Select(text => new ExampleHand(text)).FirstOrDefault(hand => hand.Shows(pattern, rules)) is { } example)
                Show(example);
        }
        // This and the next entry explain patterns that a player may look for and not find in the
        // list.
        if (game == GameType.TypeHongZhong)
            Say("小三元、大三元", "红中都亮在面前，所以凑不成。");
        if (game == GameType.TypeHuiZhouZhuangBuHua)
            Say("四鬼胡", "这里没有鬼牌，所以凑不成。");
        if (rules.Family == Family.Blood)
        {
            Say("天胡、地胡", "庄家起手胡牌，或闲家第1次摸牌就胡牌，至少算32倍。");
            Say(
                "加倍",
                "每个根（4张相同的牌）加倍。自摸、门清、断幺九、杠上开花、杠上炮、抢杠胡、海底捞月、海底炮都加倍，带幺九4倍。"
                    + Contained
                    + "\\n断幺九：没有1和9。带幺九：每副牌和将牌都有1或9。海底炮：牌墙摸完后，胡别人打出的牌。"
            );
        }
    }

    const string Contained = "大番型里已经包含的，不重复算。";

    /// <summary>Room forms also list patterns that the game's tiles can never make.</summary>
    bool CanHappen(Pattern pattern) =>
        rules.FanValue(pattern.Id) > 0
        && ExampleHand.CanScore(
            pattern,
            RoomOption.Find("openGhostType", type) != null && !rules.HasWild ? rules with { Wild = WildRule.Next } : rules
        );

    // ---- payments ----

    void WriteGuangdongPayments()
    {
        // A sentence about a choice appears only if the game's room form has that option: Find
        // returns null where it has none. Winning on a discard is thus mentioned if the rules
        // allow it or the host can allow it.
        Say(
            "胡牌",
            "输赢 = 倍数 × 底分。"
                + (
                    rules.FlatValue > 0 || game == GameType.TypeBaiDaJiHu ? ""
                    : RoomOption.Find("fanComb", type) != null ? "有几种番型时只算最大的一种，选了“可叠加”就全部加起来。"
                    : "有几种番型时只算最大的一种。"
                )
                + "\\n"
                + (rules.SelfDrawn > 1 ? $"自摸：对家付{rules.SelfDrawn}份。" : "自摸：其他每家都付。")
                + (rules.DiscardWins == DiscardWins.No && RoomOption.Find("ronWin", type) == null ? "" : "点炮胡：点炮的人付。")
                + (game == GameType.TypeTwo ? "抢杠胡：被抢的人付。" : "抢杠胡：被抢的人替所有输家付。")
        );
        // Each part is empty when its rule does not apply, so the paragraph closes up without
        // gaps. Games that set flowers aside have no wild tiles, which is why the bonus for a hand
        // without them is left out.
        Say(
            "加倍",
            (rules.SetAside == Tile.Flowers ? "" : $"有鬼牌的房间里，胡牌时手里没有鬼牌 ×{rules.NoWild}。")
                + $"杠上开花 ×{rules.AfterKong}。"
                + (forCoins ? $"{InCoinRooms}海底捞月 ×{rules.LastTile}。" : "")
                + (rules.PassedWinLimit > 0 ? $"每过胡1次 ×2，最多{rules.PassedWinLimit}次。" : "")
                + (
                    rules.SetAsidePoint > 0
                        ? $"亮出的每张{(game == GameType.TypeHongZhong ? "红中" : "花牌")}再加{rules.SetAsidePoint}倍。"
                        : ""
                )
                + (forFriends ? "\\n好友房的番型倍数、加倍、承包和流局杠分都以房间的选项为准。" : "")
        );
        if (forCoins && rules.FollowDealer)
            Say("跟庄", $"{InCoinRooms}庄家打出第1张牌，其他人都跟着打同一种，庄家付给每家1倍底分。");
        Say("杠", Kongs + (rules.KongsStayWhenDrawn ? "\\n流局时杠分照算。" : "\\n流局时退回杠分。"));
        SayPassedWins();
        SayMostCoins();
    }

    void WriteSichuanPayments()
    {
        // The unlimited games multiply all patterns and have a cap on the win; the others of this
        // method take multiple times base.
        var unlimited = rules.Family == Family.Crazy;
        Say(
            "胡牌",
            (unlimited ? $"所有番型的倍数相乘，再乘底分。{Contained}" : "输赢 = 倍数 × 底分。")
                + "自摸：还在打的每家都付。点炮胡：点炮的人付。抢杠胡：被抢的人付。"
                + (unlimited ? "一次胡牌有封顶，倍数写在场次上。" : "")
        );
        // The remaining family has its doublings on the page of patterns, so they are not repeated
        // here.
        if (unlimited)
            Say(
                "加倍",
                "自摸、门清、杠上开花、杠上炮、抢杠胡、海底捞月、妙手回春、素胡（手里没有鬼牌），每项 ×2。\\n"
                    + (rules.MissingSuit ? "每个根（4张相同的牌）×2。" : "每个四归一（4张相同的牌没有杠）×2。")
                    + "\\n门清：没有碰和明杠。杠上炮：胡别人杠后打出的牌。海底捞月：自摸牌墙最后1张。妙手回春：牌墙摸完后，胡别人打出的牌。"
            );
        Say("杠", Kongs + (rules.Family == Family.Blood ? "\\n流水和结算里，暗杠叫下雨，明杠叫刮风。" : ""));
        if (rules.KongsFollowTheirDiscard)
            Say("呼叫转移", "杠牌以后打出的牌让别人胡了，这次杠赢的钱也归胡牌的人。");
        SayPassedWins();
        // Missing suits add the penalty for holding three suits; without that rule the sentence
        // would describe something that cannot occur.
        Say(
            "牌墙摸完",
            $"退税：没有听牌的人退回杠钱。{(unlimited ? "查听" : "查大叫")}：没有听牌的人赔给听牌但没有胡过的人，按对方能胡的最大番型赔。"
                + (
                    rules.MissingSuit
                        ? $"查花猪：手里还有三种花色的人是花猪，也算没有听牌，还要赔给还在打、不是花猪的每家{rules.PigPoint}倍底分。"
                        : ""
                )
        );
        SayMostCoins();
    }

    void SayPassedWins()
    {
        // Where discards cannot be won, robbing a kong is the one way left to win on another's
        // tile, so the text names only that.
        var (can, blocked) = rules.DiscardWins == DiscardWins.No ? ("能抢杠胡", "抢杠胡") : ("能胡别人的牌", "胡别人的牌");
        if (forCoins)
            Say("漏胡", $"{InCoinRooms}{can}却选了“过”，到自己下次摸牌之前，都不能再{blocked}。自摸不受影响。");
    }

    void SayMostCoins()
    {
        // Only the name of the currency differs between games; the cap itself reads the same.
        var coins = rules.PaysInBeans ? "金豆" : "金币";
        if (forCoins)
            Say("封顶", $"{InCoinRooms}一次胡牌赢的{coins}，不会超过开局时的{coins}和当前{coins}中较多的一个。");
    }

    /// <summary>Begins a sentence that is not true of the same game's friend rooms.</summary>
    string InCoinRooms => forFriends ? "金币场里，" : "";

    string Kongs =>
        $"明杠：放杠的人付{rules.ExposedKong}倍底分。暗杠：每家付{rules.ConcealedKong}倍底分。补杠：每家付{rules.AddedKong}倍底分。";

    // ---- wild tiles, horses and the opening ----

    void WriteHorses()
    {
        // The indicator is explained only for coin rooms that need one. Its examples use 条 for
        // TypeTwo and 筒 for the others.
        Say(
            "鬼牌",
            rules.SetAside == Tile.Flowers
                ? "没有鬼牌，花牌只用来加分。"
                : $"{WildTiles}，但是不能打出，也不能吃、碰、杠。"
                    + (forCoins && rules.NeedsIndicator ? "\\n" + Indicator(game == GameType.TypeTwo ? "条" : "筒") : "")
        );
        // With four seats the numbers go round in fours from the dealer: 1, 5 and 9 are the
        // dealer's, 2 and 6 belong to the next player. Two seats leave only odd and even.
        Say(
            "买马",
            rules.Horses.Owners switch
            {
                HorseOwners.Winner => "自摸后由赢家开马。",
                HorseOwners.Seats => $"{InCoinRooms}每家都买马，自摸后开马。",
                _ => "胡牌后开马，马数由房主决定。",
            }
                + (rules.Seats == 2 ? TwoSeats : $"从庄家数起，1、5、9是庄家，2、6是下家，3、7是对家，4、8是上家{FewerSeats}")
                + $"，字牌按东南西北和中发白数{((rules.Kinds & Tile.Flowers) == 0 ? "" : "，花牌按上面的数字数")}。\\n马牌落在赢家身上，就跟着赢一份"
                + (rules.Horses.LoserHits ? $"；{InCoinRooms}输家的马落在输家身上，就多输一份。" : "。")
        );
    }

    /// <summary>
    /// The ending is joined to the result of the whole switch. WildRule.White gives "白板是鬼牌，能当任何牌",
    /// and a rule without a fixed kind gives "鬼牌能当任何牌".
    /// </summary>
    string WildTiles =>
        rules.Wild switch
        {
            WildRule.White => "白板是鬼牌，",
            WildRule.Red => "红中是鬼牌，",
            WildRule.Flowers => "花牌是鬼牌，",
            _ => "鬼牌",
        } + "能当任何牌";

    /// <summary>How a coin room finds its wild tiles, by the words on its card.</summary>
    static string Indicator(string suit) =>
        $"场次上写着“翻鬼”，就翻开1张牌，按顺序的下一种牌做鬼牌：翻到3{suit}，4{suit}就是鬼牌；翻到9{suit}、北风或白板，就从1{suit}、东风或红中重新数。"
        + "写着“翻双鬼”，后面两种都是鬼牌。";

    /// <summary>
    /// Used both for games that always have two seats and inside FewerSeats for friend rooms that
    /// happen to have two.
    /// </summary>
    const string TwoSeats = "单数是庄家，双数是对家";

    /// <summary>
    /// Stands in brackets after the count for four seats and is empty for games without friend
    /// rooms.
    /// </summary>
    string FewerSeats => forFriends ? $"（3人时1、4、7是庄家，2、5、8是下家，3、6、9是上家；2人时{TwoSeats}）" : "";

    void WriteOpening()
    {
        // In this branch the missing suit tells the two sorts of game apart: those with it speak
        // of red dragons, those without it of flowers.
        var wildKong = rules.MissingSuit ? "红中杠" : "花杠";
        if (rules.HasWild)
            Say("鬼牌", $"{WildTiles}。打出鬼牌算1次{wildKong}，每家付1倍底分，再补1张牌，胡牌时每个{wildKong}加倍。");
        Say(
            "换三张",
            rules.Family == Family.Blood ? "开局每人选3张同花色的牌，和指定的一家交换。"
                : rules.MissingSuit ? "开局每人选3张牌交换，红中不能换出。"
                : "开局每人选3张牌交换，花牌不能换出。"
        );
        if (rules.MissingSuit)
            Say("定缺", "选一种花色不要，手里有这种花色就必须先打出，也不能胡牌。");
        if (rules.Family == Family.Crazy && game != GameType.TYPE_CRAZYMJ)
            Say("明牌", "第一次胡牌前可以把手牌亮给大家看，之后赢的加倍，场次越高倍数越大。");
    }

    // The form's question mark opens this page scrolled past its first option, to the one about adding up patterns.
    void WriteOptions()
    {
        // An option without a heading is not explained. The others keep the order in which the
        // form offers them.
        foreach (var option in RoomOption.OfferedIn(type).Where(option => option.Heading != ""))
            Say(option.Heading, option.Explanation);
    }

    /// <summary>
    /// The heading has to come directly before its paragraph, because BuiltIn remembers the last
    /// heading. Line breaks inside the text are a backslash and an n, not a real line break.
    /// </summary>
    void Say(string title, string text)
    {
        Add(Heading, title);
        Add(Paragraph, text);
    }

    /// <summary>
    /// ForPage turns "123p 99p" into "11,12,13,0,19,19", where 0 is the gap between sets.
    /// </summary>
    void Show(ExampleHand hand) => Add(TileRow, hand.ForPage);

    void Add(int kind, string data) =>
        rows.Add(
            (JsonNode)
                new JsonObject
                {
                    ["tab"] = type,
                    ["subTab"] = page,
                    ["key"] = kind,
                    ["data"] = data,
                }
        );

    // ---- the built-in copy ----

    /// <summary>What the client shows for a game that a server's configuration leaves out. It names its examples by number (RuleFanType).</summary>
    public static JsonObject BuiltIn(JsonArray pages)
    {
        // Leads from a pattern's name to the number of its example. Several names may share one,
        // as 七对 and 七小对 both give 18.
        var examples = Rows(
                "鸡胡|0\n平胡|1\n混一色|2\n碰碰胡|3\n混碰|4\n清一色|5\n清碰|6\n混幺九|7\n小三元|8\n小四喜|9\n字一色|10\n大三元|11\n大四喜|12\n七对|18\n七小对|18\n十八罗汉|28"
            )
            .ToDictionary(row => row[0], row => int.Parse(row[1]));
        var book = new JsonObject();
        // Carries over from one entry to the next, so that paragraphs and tiles know the heading
        // they stand under.
        var pattern = "";
        foreach (var entry in pages)
        {
            var (type, key, data) = ((int)entry!["tab"]!, (int)entry["key"]!, (string)entry["data"]!);
            // Drops the value in brackets: "清一色（8倍）" becomes "清一色", the form in which the examples
            // are keyed. A heading without brackets stays whole.
            if (key == Heading)
                pattern = data.Split('（')[0];
            // Most of the built-in examples hold red dragons, which one game lays aside.
            var hasExample = type != (int)GameType.TypeHongZhong && examples.ContainsKey(pattern);
            // A row of tiles has no data to show here without a number, so it is left out,
            // including the one that explains how to win on page 0.
            if (key == TileRow && !hasExample)
                continue;
            // Creates the game's object and the page's array when their first row arrives, so a
            // page without rows does not appear at all.
            var page = (book[$"{type}"] ??= new JsonObject())[entry["subTab"]!.ToString()] ??= new JsonArray();
            page.AsArray()
                .Add(
                    (JsonNode)
                        new JsonObject
                        {
                            // The data of a tile row becomes the example's number, not a list of
                            // tiles. Text keeps the remark about the wild tile only if an example
                            // can follow it.
                            ["key"] = key,
                            ["data"] =
                                key == TileRow ? examples[pattern]
                                : hasExample ? data
                                : data.Replace(WildInExample, ""),
                        }
                );
        }
        return book;
    }
}
