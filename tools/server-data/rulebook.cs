#:property PublishAot=false
#:project ../../src/TableServer/TableServer.csproj
// Writes the pages of the rule window, assets/server/game_rule_config.json, and their built-in copy, from the texts below and from
// the values that the server scores by. After make.cs: dotnet run tools/server-data/rulebook.cs
// Pages of a type: 0 how it is played, 1 patterns, 2 payment, 3 wild tiles and horses, 4 options of friend rooms.
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;

// type | the tiles | what may be claimed and won | what is special
var types = """
    1  | 100张牌：筒、条和字牌，没有万。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡；鸡胡只能自摸。 | 番型越大，赢得越多。
    2  | 136张牌：万、筒、条和字牌。 | 可以碰和杠，不能吃。只能自摸和抢杠胡，不能点炮胡。 | 推倒就胡，不讲番型。七小对加倍，手里每有4张相同的牌再翻倍。
    3  | 136张牌：万、筒、条和字牌。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡；鸡胡只能自摸。 | 白板是鬼牌。红中摸到就亮在面前，马上补1张；胡牌时每张红中都加分。
    14 | 136张牌：万、筒、条和字牌。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡；鸡胡只能自摸。 | 和推倒胡一样快，又能做大牌。
    29 | 116张牌：一万、九万，筒、条、字牌和8张花牌。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡。 | 8张花牌都是鬼牌，能当任何牌。胡牌后不离场，一直打到牌墙摸完，可以胡很多次。
    32 | 116张牌：一万、九万，筒、条、字牌和8张花牌。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡。 | 用金豆结算。上一局的牌不洗，4张一墩重新码好再发，起手更容易有好牌。胡牌前可以明牌，赢的翻倍。
    35 | 114张牌：万、筒、条和6张红中。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡。 | 6张红中都是鬼牌。先换三张，再定缺一门，缺的花色必须先打完。胡牌后继续打，可以胡很多次。
    36 | 114张牌：万、筒、条和6张红中。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡。 | 用金豆结算。上一局的牌不洗，4张一墩重新码好再发。其他和红中血流一样。
    9  | 144张牌：万、筒、条、字牌和8张花牌。 | 可以吃、碰和杠。只能自摸和抢杠胡。 | 8张花牌都是鬼牌，任何牌型都能胡，轻松又热闹。
    6  | 136张牌：万、筒、条和字牌，也可以选择不带万。 | 可以碰和杠，不能吃。能不能点炮胡由房主决定。 | 番型最全，还可以选择番型叠加。
    4  | 64张牌：条和字牌，两个人打。 | 可以吃、碰和杠。可以自摸，也可以点炮胡。 | 自摸翻倍，一局几分钟。
    19 | 144张牌：万、筒、条、字牌和8张花牌。 | 可以碰和杠，不能吃。能不能点炮胡由房主决定。 | 摸到花牌就亮在面前，马上补1张；胡牌时每张花都加分，集齐8张花直接胡牌。
    18 | 136张牌，再加上做鬼牌的花牌。 | 可以碰和杠，不能吃。能不能点炮胡由房主决定。 | 花牌是鬼牌，张数由房主决定。
    15 | 108张牌：万、筒、条。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡。 | 先换三张，再定缺一门，缺的花色必须先打完。胡牌后继续打，可以胡很多次，牌墙摸完才结束。
    16 | 108张牌：万、筒、条。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡。 | 先换三张，再定缺一门，缺的花色必须先打完。胡牌的人离场，剩下的人继续，直到三家胡牌或牌墙摸完。
    30 | 100张牌：筒、条和字牌，没有万。 | 可以碰和杠，不能吃。可以自摸，也可以点炮胡；鸡胡只能自摸。 | 能胡不胡就是过胡。每过1次，下一次胡牌翻倍，还多买1匹马，每局最多3次。
    31 | 112张牌：万、筒、条和4张红中。 | 可以碰和杠，不能吃。只能自摸和抢杠胡，不能点炮胡。 | 4张红中都是鬼牌，赢家买马。
    """;

int[] guangdong = [1, 2, 3, 4, 6, 9, 14, 18, 19, 30, 31],
    blood = [15, 16],
    crazy = [29, 32, 35, 36],
    friends = [1, 2, 3, 6, 9, 14, 18, 19];

// The Guangdong patterns: id | condition | example, in which 0 is a gap.
var examples = """
    1  | 没有其他番型的胡牌 | 14 15 16 0 22 23 24 0 25 25 25 0 17 17 17 0 26 26
    2  | 4副顺子和1对将牌 | 11 12 13 0 14 15 16 0 22 23 24 0 27 28 29 0 18 18
    3  | 手里有4张鬼牌就胡，其他牌不限 | 35 35 35 35 0 11 13 16 19 21 24 27 31 33 36
    4  | 4副刻子（杠）和1对将牌 | 13 13 13 0 17 17 17 0 22 22 22 0 25 25 25 0 19 19
    5  | 由1种花色和字牌组成 | 11 12 13 0 15 16 17 0 18 18 18 0 31 31 31 0 35 35
    6  | 由7个对子组成 | 12 12 14 14 17 17 19 19 22 22 25 25 31 31
    7  | 全部是同一花色 | 11 12 13 0 13 14 15 0 16 17 18 0 19 19 19 0 12 12
    8  | 混一色的碰碰胡 | 12 12 12 0 15 15 15 0 18 18 18 0 31 31 31 0 35 35
    9  | 七小对中有1组四张相同的牌 | 12 12 14 14 17 17 17 17 22 22 25 25 31 31
    10 | 中、发、白有2副刻子，第3种做将 | 35 35 35 0 36 36 36 0 22 23 24 0 18 18 18 0 37 37
    11 | 东、南、西、北有3副刻子，第4种做将 | 31 31 31 0 32 32 32 0 33 33 33 0 14 15 16 0 34 34
    12 | 清一色的碰碰胡 | 12 12 12 0 15 15 15 0 17 17 17 0 18 18 18 0 11 11
    13 | 由1、9和字牌的刻子和将牌组成 | 11 11 11 0 19 19 19 0 21 21 21 0 31 31 31 0 35 35
    14 | 中、发、白3副刻子 | 35 35 35 0 36 36 36 0 37 37 37 0 22 23 24 0 18 18
    15 | 东、南、西、北4副刻子 | 31 31 31 0 32 32 32 0 33 33 33 0 34 34 34 0 18 18
    16 | 全部是字牌 | 31 31 31 0 33 33 33 0 35 35 35 0 36 36 36 0 37 37
    17 | 由1、9的刻子和将牌组成 | 11 11 11 0 19 19 19 0 21 21 21 0 29 29 29 0 1 1
    18 | 七小对中有2组四张相同的牌 | 12 12 14 14 14 14 17 17 17 17 22 22 31 31
    19 | 七小对中有3组四张相同的牌 | 12 12 12 12 14 14 14 14 17 17 17 17 31 31
    20 | 4个杠和1对将牌 | 12 12 12 12 0 17 17 17 17 0 21 21 21 21 0 25 25 25 25 0 14 14
    21 | 庄家起手就胡牌 |
    22 | 闲家第1次摸牌就胡牌，之前没有人吃碰杠 |
    23 | 三种花色的1、9和七种字牌各1张，其中1种有2张；没有的牌用鬼牌代替 | 1 9 11 19 21 29 31 32 33 34 35 36 37 37
    26 | 清一色的七小对 | 11 11 12 12 13 13 15 15 16 16 18 18 19 19
    48 | 集齐8张花牌 | 41 42 43 44 45 46 47 48
    51 | 由1种花色和字牌组成的七小对 | 12 12 14 14 15 15 17 17 19 19 31 31 35 35
    52 | 由1、9和字牌组成的七小对 | 11 11 19 19 21 21 29 29 31 31 33 33 35 35
    53 | 由1、9组成的七小对 | 1 1 9 9 11 11 19 19 21 21 29 29 29 29
    56 | 混一色的豪华七小对 | 12 12 14 14 14 14 17 17 19 19 31 31 35 35
    57 | 全部是字牌的七小对 | 31 31 32 32 33 33 34 34 35 35 36 36 37 37
    58 | 清一色的豪华七小对 | 11 11 12 12 13 13 15 15 15 15 18 18 19 19
    60 | 由1、9和字牌组成的七小对 | 11 11 19 19 21 21 29 29 31 31 33 33 35 35
    61 | 混一色的双豪华七小对 | 12 12 14 14 14 14 17 17 17 17 31 31 35 35
    62 | 清一色的双豪华七小对 | 11 11 12 12 15 15 15 15 18 18 18 18 19 19
    """;

// Examples for the two-player wall, which has bamboo and honours alone: id | example
var bambooExamples = """
    1  | 21 22 23 0 24 25 26 0 28 28 28 0 31 31 31 0 35 35
    2  | 21 22 23 0 22 23 24 0 24 25 26 0 27 28 29 0 31 31
    3  | 35 35 35 35 0 21 23 26 28 29 31 32 33 34 36
    4  | 22 22 22 0 25 25 25 0 27 27 27 0 31 31 31 0 35 35
    6  | 22 22 24 24 25 25 27 27 29 29 31 31 35 35
    9  | 22 22 24 24 27 27 27 27 29 29 31 31 35 35
    10 | 35 35 35 0 36 36 36 0 22 23 24 0 28 28 28 0 37 37
    13 | 21 21 21 0 29 29 29 0 31 31 31 0 33 33 33 0 35 35
    14 | 35 35 35 0 36 36 36 0 37 37 37 0 22 23 24 0 28 28
    18 | 22 22 24 24 24 24 27 27 27 27 29 29 31 31
    20 | 22 22 22 22 0 25 25 25 25 0 27 27 27 27 0 31 31 31 31 0 29 29
    52 | 21 21 29 29 31 31 32 32 33 33 35 35 36 36
    """;

// Blood: name | condition | example, in which the scorer finds the value
var bloodPatterns = """
    平胡 | 没有其他番型的胡牌 | 11,12,13,14,15,16,22,23,24,27,27,27,19,19
    碰碰胡 | 4副刻子（杠）和1对将牌 | 13(碰),17,17,17,22,22,22,25,25,25,19,19
    金钩钓 | 4副牌全部碰或杠，单钓将牌 | 13(碰),17(碰),22(碰),25(碰),19,19
    清一色 | 全部是同一花色 | 11,12,13,13,14,15,16,17,18,19,19,19,12,12
    七对 | 7个对子 | 11,11,14,14,17,17,19,19,22,22,25,25,27,27
    清碰 | 清一色的碰碰胡 | 12(碰),15,15,15,17,17,17,19,19,19,11,11
    将对 | 全部是2、5、8的碰碰胡 | 12(碰),15,15,15,22,22,22,28,28,28,25,25
    龙七对 | 七对中有1组四张相同的牌 | 11,11,14,14,17,17,17,17,22,22,25,25,27,27
    双龙七对 | 七对中有2组四张相同的牌 | 11,11,14,14,14,14,17,17,17,17,22,22,25,25
    清七对 | 清一色的七对；每有1组四张相同的牌再翻倍 | 11,11,12,12,14,14,15,15,16,16,18,18,19,19
    将龙七对 | 全部是2、5、8的龙七对；每多1组四张相同的牌再翻倍 | 12,12,15,15,18,18,22,22,25,25,28,28,28,28
    清幺九 | 清一色，每副牌和将牌都有1或9 | 19(碰),11,12,13,11,12,13,17,18,19,11,11
    清金钩钓 | 清一色的金钩钓 | 12(碰),15(碰),17(碰),19(碰),11,11
    将金钩钓 | 全部是2、5、8的金钩钓 | 12(碰),15(碰),22(碰),28(碰),25,25
    三龙七对 | 七对中有3组四张相同的牌 | 11,11,11,11,14,14,14,14,17,17,17,17,22,22
    十八罗汉 | 4个杠 | 12(杠),17(杠),21(杠),25(杠),14,14
    清十八罗汉 | 清一色的十八罗汉 | 12(杠),15(杠),17(杠),19(杠),14,14
    """;

// The built-in pages name their examples by the client's RuleFanType: pattern | number
var builtInExamples = Rows(
        "鸡胡|0\n平胡|1\n混一色|2\n碰碰胡|3\n混碰|4\n清一色|5\n清碰|6\n混幺九|7\n小三元|8\n小四喜|9\n字一色|10\n大三元|11\n大四喜|12\n七对|18\n七小对|18\n十八罗汉|28"
    )
    .ToDictionary(row => row[0], row => int.Parse(row[1]));

// Options of friend rooms: title | text
var options = """
    人数、局数和托管 | 2到4人都能开局。打满选好的局数后结算总分。选择了托管时间，超时就由系统代打；选“无托管”就一直等。
    鬼牌 | 无鬼、白板做鬼、红中做鬼、翻鬼或翻双鬼。翻鬼是翻开1张牌，它的下一张就是鬼牌。选了无鬼加倍，胡牌时手里没有鬼牌就加倍。
    买马 | 胡牌后开马，马牌中了赢家，赢家多赢一份。马跟底分：每匹马多赢一份胡牌分；1马：每匹马固定加分。马跟杠：赢家的杠也跟着加。
    抢杠胡 | 别人补杠的那张牌正好是你要胡的，可以抢来胡。选了抢杠承包，被抢的人包三家。
    杠爆承包 | 别人打出的牌让你明杠，你杠上开花，由打出那张牌的人包三家。
    12张落地承包 | 打出第4副牌让别人碰或杠的人，那个人自摸时由他包三家。
    跟庄 | 庄家打出第1张牌，其他人都跟着打同一种，庄家给每人1分。
    节节高 | 庄家每连庄1次，胡牌多加2分。
    流局算杠 | 流局时杠分照算；不选就退回。
    封顶 | 胡牌分不会超过选好的上限，马分另算。
    定庄和轮庄 | 第1局随机坐庄或房主坐庄；之后赢家坐庄，或者逆时针轮换。
    """;

var pages = new JsonArray();
var fans = Load("fan_config").ToDictionary(fan => (int)fan!["id"]!, fan => fan!);
var crazyFans = Load("crazy_fan_config");
var hands = Rows(examples).ToDictionary(row => int.Parse(row[0]), row => (Condition: row[1], Tiles: row[2].Replace(' ', ',')));

foreach (var row in Rows(types))
{
    var type = int.Parse(row[0]);
    Title(type, 0, "牌");
    Words(type, 0, row[1]);
    Title(type, 0, "吃碰杠胡");
    Words(type, 0, row[2]);
    Title(type, 0, "特色");
    Words(type, 0, row[3]);
    Title(type, 0, "怎样胡牌");
    Words(type, 0, "轮流摸1张、打1张，先凑成4副顺子或刻子加1对将牌，或者7个对子，就能胡牌。");
    Tiles(type, 0, type == 4 ? "21,22,23,0,24,25,26,0,27,28,29,0,31,31,31,0,35,35" : "11,12,13,0,15,16,17,0,22,23,24,0,28,28,28,0,19,19");

    if (guangdong.Contains(type))
        GuangdongPages(type);
    else if (blood.Contains(type))
        BloodPages(type);
    else
        CrazyPages(type);

    if (!friends.Contains(type))
        continue;
    foreach (var (index, option) in Rows(options).Index())
    {
        // Second on the page: the room form's question mark opens it scrolled past the first option.
        if (type == 6 && index == 1)
        {
            Title(type, 4, "番型叠加");
            Words(type, 4, "不可叠加：只算最大的一个番型。可叠加：牌里有的番型全部加起来，例如碰碰胡加混一色。");
        }
        Title(type, 4, option[0]);
        Words(type, 4, option[1]);
    }
}

var format = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
File.WriteAllText(
    PathOf("game_rule_config"),
    "[\n" + string.Join(",\n", pages.Select(page => "  " + page!.ToJsonString(format))) + "\n]\n"
);
Console.WriteLine($"game_rule_config: {pages.Count}");
WriteBuiltInPages();

// What the client shows for a type that a server's configuration leaves out.
void WriteBuiltInPages()
{
    var book = new JsonObject();
    var pattern = "";
    foreach (var entry in pages)
    {
        var (key, data) = ((int)entry!["key"]!, (string)entry["data"]!);
        if (key == 0)
            pattern = data.Split('（')[0];
        if (key == 2 && !builtInExamples.ContainsKey(pattern))
            continue;
        var page = (book[entry["tab"]!.ToString()] ??= new JsonObject())[entry["subTab"]!.ToString()] ??= new JsonArray();
        page.AsArray().Add((JsonNode)new JsonObject { ["key"] = key, ["data"] = key == 2 ? builtInExamples[pattern] : data });
    }
    File.WriteAllText(
        PathOf("../config/ruleData"),
        new JsonObject { ["friendconfig"] = book.ToJsonString(format) }.ToJsonString(format) + "\n"
    );
}

void GuangdongPages(int type)
{
    var rules = GameRules.ForType(type);
    if (type is 2 or 31)
    {
        Title(type, 1, $"普通胡牌（{rules.FlatValue}倍）");
        Words(type, 1, "4副顺子或刻子，加1对将牌。");
        Example(type, 1);
        Title(type, 1, $"七小对（{rules.FlatValue * rules.SevenPairs}倍）");
        Words(type, 1, "由7个对子组成；每有4张相同的牌再翻倍。");
        Example(type, 6);
    }
    else if (type == 9)
    {
        Title(type, 1, $"鸡胡（{rules.FanValues[1]}倍）");
        Words(type, 1, "任何牌型都是鸡胡。");
        Example(type, 1);
        Title(type, 1, $"13吆（{rules.FanValues[23]}倍）");
        Words(type, 1, "三种花色的1、9和七种字牌各1张，其中1种有2张。");
        Example(type, 23);
    }
    else
    {
        foreach (var (id, value) in rules.FanValues.OrderBy(fan => fan.Value).ThenBy(fan => fan.Key))
        {
            Title(type, 1, $"{fans[id]["name"]}（{value}倍）");
            Words(type, 1, hands[id].Condition);
            Example(type, id);
        }
    }
    Title(type, 2, "胡牌");
    Words(
        type,
        2,
        "输赢 = 倍数 × 底分。有几种番型时只算最大的一种。\\n"
            + (rules.SelfDrawn > 1 ? $"自摸：对家付{rules.SelfDrawn}份。" : "自摸：其他每家都付。")
            + (rules.DiscardWins == DiscardWins.No ? "" : "点炮胡：放炮的人付。")
            + "抢杠胡：被抢的人替所有输家付。"
    );
    Title(type, 2, "加倍");
    Words(
        type,
        2,
        (type == 19 ? "" : $"有鬼牌的房间里，胡牌时手里没有鬼牌 ×{rules.NoWild}。")
            + $"杠上开花 ×{rules.AfterKong}。海底捞月 ×{rules.LastTile}。"
            + (rules.PassedWinLimit > 0 ? $"每过胡1次 ×2，最多{rules.PassedWinLimit}次。" : "")
            + (rules.SetAsidePoint > 0 ? $"亮出的每张{(type == 3 ? "红中" : "花牌")}再加{rules.SetAsidePoint}倍。" : "")
            + (friends.Contains(type) ? "\\n好友房的番型倍数和加倍项目以房间的选项为准。" : "")
    );
    if (rules.FollowDealer)
    {
        Title(type, 2, "跟庄");
        Words(type, 2, "庄家打出第1张牌，其他人都跟着打同一种，庄家付给每家1倍底分。");
    }
    Title(type, 2, "杠");
    Words(type, 2, Kongs(type) + (rules.KongsStayWhenDrawn ? "\\n流局时杠分照算。" : "\\n流局时退回杠分。"));
    Title(type, 2, "封顶");
    Words(type, 2, "金币场里，一次胡牌赢的金币不会超过自己带入的金币。");
    Title(type, 3, "鬼牌");
    Words(type, 3, type == 19 ? "没有鬼牌，花牌只用来加分。" : "鬼牌能当任何牌，但是不能打出，也不能吃、碰、杠。");
    Title(type, 3, "买马");
    Words(
        type,
        3,
        rules.Horses.Owners switch
        {
            HorseOwners.Winner => "自摸后由赢家开马。",
            HorseOwners.Seats => "金币场里每家都买马，自摸后开马。",
            _ => "胡牌后开马，马数由房主决定。",
        }
            + (rules.Seats == 2 ? "单数是庄家，双数是对家" : "从庄家数起，1、5、9是庄家，2、6是下家，3、7是对家，4、8是上家")
            + "，字牌按东南西北和中发白数。\\n马牌落在赢家身上，就跟着赢一份"
            + (rules.Horses.LoserHits ? "；金币场里落在输家身上，就跟着输一份。" : "。")
    );
}

// Only with tiles that the type's wall has: no characters in some, bamboo alone in the one for two players.
void Example(int type, int id)
{
    var tiles = hands[id].Tiles;
    if (type == 4 && Rows(bambooExamples).FirstOrDefault(row => row[0] == $"{id}") is { } own)
        tiles = own[1].Replace(' ', ',');
    else if (type == 4 && tiles != "" && tiles.Split(',').Select(int.Parse).ToList() is var dots && !dots.Any(kind => kind / 10 == 2))
        tiles = string.Join(',', dots.Select(kind => kind / 10 == 1 ? kind + 10 : kind));
    var kinds = tiles.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).ToList();
    if (kinds.Count > 0 && !kinds.Any(kind => kind is > 0 and < 10 && type is 1 or 4 or 30 || kind is > 10 and < 20 && type == 4))
        Tiles(type, 1, tiles);
}

void BloodPages(int type)
{
    foreach (var pattern in Rows(bloodPatterns))
    {
        var pieces = pattern[2].Split(',');
        var tiles = pieces.Where(piece => !piece.Contains('(')).Select(int.Parse).ToList();
        var melds = pieces
            .Where(piece => piece.Contains('('))
            .Select(piece => Meld.Of(piece.Contains('碰') ? MeldKind.Pong : MeldKind.ExposedKong, int.Parse(piece[..^3])))
            .ToList();
        var score = new RoundJudge(GameRules.ForType(type), []).Judge(new Holding(tiles[..^1], melds), tiles[^1], Luck.None)!;
        Title(type, 1, $"{pattern[0]}（{score.Fans[0].Point}倍）");
        Words(type, 1, pattern[1]);
        Tiles(type, 1, Plain(pattern[2]));
    }
    Title(type, 1, "天胡、地胡");
    Words(type, 1, "庄家起手胡牌，或闲家第1次摸牌就胡牌，至少算32倍。");
    Title(type, 1, "加倍");
    Words(type, 1, "每个根（4张相同的牌）加倍。自摸、门清、断幺九、杠上开花、杠上炮、抢杠胡、海底捞月都加倍，带幺九4倍。");
    Title(type, 2, "胡牌");
    Words(type, 2, "自摸：还在打的每家都付。点炮胡：放炮的人付。");
    Title(type, 2, "杠");
    Words(type, 2, Kongs(type));
    Title(type, 2, "牌墙摸完");
    Words(type, 2, "退税：没有听牌的人退回杠钱。查叫：没有听牌的人赔给听牌的人。查花猪：手里还有三种花色的人赔给每一家。");
    Title(type, 3, "换三张");
    Words(type, 3, "开局每人选3张同花色的牌，和指定的一家交换。");
    Title(type, 3, "定缺");
    Words(type, 3, "选一种花色不要，手里有这种花色就必须先打出，也不能胡牌。");
}

void CrazyPages(int type)
{
    foreach (var scored in CrazyFan.All.Where(fan => fan.Factor(type) > 0).OrderBy(fan => fan.Factor(type)))
    {
        var fan = crazyFans.First(row => (int)row!["id"]! == scored.Id)!;
        Title(type, 1, $"{fan["name"]}（{scored.Factor(type)}倍）");
        Words(type, 1, (string)fan["desc"]!);
        if ((string)fan["cards"]! is { Length: > 0 } cards)
            Tiles(type, 1, Plain(cards));
    }
    Title(type, 2, "胡牌");
    Words(type, 2, "所有番型的倍数相乘，再乘底分。自摸：还在打的每家都付。点炮胡：放炮的人付。一次最多1000倍。");
    Title(type, 2, "加倍");
    Words(
        type,
        2,
        "自摸、门清、杠上开花、杠上炮、抢杠胡、海底捞月、妙手回春、手里没有鬼牌，每项 ×2。\\n"
            + (type is 35 or 36 ? "每个根（4张相同的牌）×2。" : "每个四归一（4张相同的牌没有杠）×2。")
    );
    Title(type, 2, "杠");
    Words(type, 2, Kongs(type));
    Title(type, 2, "牌墙摸完");
    Words(type, 2, "没有听牌的人退回杠钱，并赔给听牌但没有胡过的人。" + (type is 35 or 36 ? "手里还有三种花色的人赔给每一家。" : ""));
    Title(type, 3, "鬼牌");
    Words(type, 3, "鬼牌能当任何牌。打出鬼牌算1次鬼杠，每家付1倍底分，再补1张牌，胡牌时每个鬼杠加倍。");
    Title(type, 3, "换三张");
    Words(
        type,
        3,
        type is 35 or 36 ? "开局每人选3张牌交换，红中不能换出；然后定缺一门，缺的花色必须先打出。" : "开局每人选3张牌交换，花牌不能换出。"
    );
    if (type == 29)
        return;
    Title(type, 3, "明牌");
    Words(type, 3, "第一次胡牌前可以把手牌亮给大家看，之后赢的加倍，场次越高倍数越大。");
}

static string Kongs(int type) => $"明杠：放杠的人付{GameRules.ForType(type).ExposedKong}倍底分。暗杠：每家付2倍底分。补杠：每家付1倍底分。";

// Claimed sets apart, the rest as it is.
static string Plain(string cards) =>
    string.Join(
        ",",
        cards
            .Split(',')
            .Select(piece =>
                piece.EndsWith("(碰)") ? Repeat(piece, 3)
                : piece.EndsWith("(杠)") ? Repeat(piece, 4)
                : piece
            )
    );

static string Repeat(string piece, int times) => string.Concat(Enumerable.Repeat(piece[..^3] + ",", times)) + "0";

void Title(int type, int page, string text) => Add(type, page, 0, text);
void Words(int type, int page, string text) => Add(type, page, 1, text);
void Tiles(int type, int page, string tiles) => Add(type, page, 2, tiles);
void Add(int type, int page, int key, string data) =>
    pages.Add(
        (JsonNode)
            new JsonObject
            {
                ["tab"] = type,
                ["subTab"] = page,
                ["key"] = key,
                ["data"] = data,
            }
    );

static IEnumerable<string[]> Rows(string table) =>
    table.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('|', StringSplitOptions.TrimEntries));

JsonArray Load(string name) => JsonNode.Parse(File.ReadAllText(PathOf(name)))!.AsArray();

static string PathOf(string name)
{
    var place = new DirectoryInfo(Environment.CurrentDirectory);
    while (place is not null && !File.Exists(Path.Combine(place.FullName, "Lumora.slnx")))
        place = place.Parent;
    return Path.Combine(
        place?.FullName ?? throw new DirectoryNotFoundException("Run this inside the repository."),
        "assets",
        "server",
        name + ".json"
    );
}
