#:property PublishAot=false
// Writes the long configurations of assets/server from the tables below: dotnet run tools/server-data/make.cs
// The short ones beside them are written by hand.
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

// ---- Coin rooms -------------------------------------------------------------------------------------------
// One line a level: enter with at least and at most, base points and fee where wins are small, where they are
// middling (blood) and where they multiply (crazy). Bean rooms count in thousands of these.
var levels = """
    1 |    1000 |    50000 |   100 |    50 |    50 |   10
    2 |   20000 |   300000 |   300 |   150 |   150 |   30
    3 |   80000 |  1500000 |  1000 |   500 |   600 |  100
    4 |  300000 |  6000000 |  3000 |  1500 |  2000 |  300
    5 | 1000000 | 30000000 | 10000 |  5000 |  6000 | 1000
    6 | 5000000 |        0 | 60000 | 30000 | 30000 | 5000
    """;

// type | name | family | players | horses | wild tiles in level 1 to 6 (0 none 2 white 3 turned 4 two turned 5 flowers 6 red)
var coinTypes = """
    1  | 100张       | plain | 4 | 2 | 3 3 4 3 4 4
    2  | 推倒胡       | plain | 4 | 2 | 0 3 3 4 3 4
    3  | 红中王       | plain | 4 | 2 | 2 2 2 2 2 2
    4  | 二人麻将     | plain | 2 | 2 | 3 3 4 3 4 4
    14 | 做牌推倒胡   | plain | 4 | 2 | 0 3 3 4 3 4
    30 | 过胡100张    | plain | 4 | 2 | 3 3 4 3 4 4
    31 | 红中推倒胡   | plain | 4 | 2 | 6 6 6 6 6 6
    15 | 血流麻将     | blood | 4 | 0 | 0 0 0 0 0 0
    16 | 血战到底     | blood | 4 | 0 | 0 0 0 0 0 0
    29 | 无限胡       | crazy | 4 | 0 | 5 5 5 5 5 5
    35 | 红中血流     | crazy | 4 | 0 | 6 6 6 6 6 6
    32 | 无限胡不洗牌 | beans | 4 | 0 | 5 5 5 5 5 5
    36 | 红中不洗牌   | beans | 4 | 0 | 6 6 6 6 6 6
    """;

// The multiple of an open hand in level 1 to 6, for the types that know one.
int[] openHand = [2, 2, 3, 4, 6, 8];

// ---- Options of friend rooms --------------------------------------------------------------------------------
// key | offered | default | other defaults (type=value). The order of the offered values fixes their labels.
var options = """
    cancelPon | 0,1 | 0
    cancelHu | 0,1 | 1
    confirmDealer | 1,2 | 1
    kongBombContract | 0,1 | 0
    followDealer | 0,1 | 0
    quickMode | 0,1 | 0
    openGhostType | 1,2,3,4,6 | 1 | 1=3 3=2 9=5
    horseNum | 0,1,2,4,6,8 | 2
    higherAndHigher | 0,1 | 0
    lastTileWinMultiple | 0,2,3 | 0
    drawnWithKong | 0,1 | 0
    noneGhostMultiple | 0,2 | 2
    hasHonors | 0,1 | 1
    robKongContract | 0,1 | 1
    redDragonPoint | 0,1,2 | 1
    canWinByRobKong | 0,1 | 1
    robKongWinMultiple | 0,2,3 | 0
    roundNum | 4,8,16,32 | 8
    sevenPairsMultiple | 0,2,4 | 2
    twelveGroundContract | 0,1 | 0
    highMutiContract | 0,1 | 0
    winAfterKongMultiple | 0,2,3 | 2
    roundDealer | 2,1 | 2
    systemCountdownTime | 0,15,30,60 | 0
    playerNum | 2,3,4 | 4
    voiceSwitch | 0,1 | 1
    positionSwitch | 0,1 | 0
    onlyGroup | 0,1 | 0
    ronWin | 0,1 | 0 | 6=1 18=1 19=1
    chickenCantRonwin | 0,1 | 1
    smallWin | 0,1 | 0
    twoRoomCard | 0,1 | 0
    buyHorseType | 1,2,3,4 | 2
    maxWinFen | 0,50,100,200 | 0
    horseRule | 0,1 | 0
    toolSwitch | 0,1 | 1
    forceWin | 0,1 | 0
    horseKong | 0,1 | 0
    flowerCount | 0,2,4,6,8 | 4
    chickenWin | 0,1 | 0
    anKangRobKong | 0,1 | 0
    tenMutiCanWin | 0,1 | 0
    tenMutiRelief | 0,1 | 0
    lastRoundCantPon | 0,1 | 0
    twelveGroundMinMulti | 0,4,8,10 | 0
    tingAllCannotRobKong | 0,1 | 0
    fanComb | 0,1 | 0
    deadHorseScore | 1,2,3,5 | 1
    horseDiFen | 0,1 | 1
    flowerScore | 1,2,3 | 1
    """;

// type | default's key | points' key
var forms = """
    1  | 100           | 100
    2  | Push          | Push
    3  | Red           | Red
    6  | Chaoshan      | Chaoshan
    9  | BaiDa         | BaiDa
    14 | Zuo           | ZuoPush
    18 | HuizhouGhost  | HuiZhouGhost
    19 | HuizhouFlower | HuiZhouFlower
    """;

// Patterns of friend rooms: id | name | value. Offered are nothing, the value and twice the value.
var patterns = """
    1 | 鸡胡 | 1
    2 | 平胡 | 2
    3 | 四鬼胡牌 | 4
    4 | 碰碰胡 | 4
    5 | 混一色 | 4
    6 | 七小对 | 4
    7 | 清一色 | 8
    8 | 混碰 | 8
    9 | 豪华七小对 | 8
    10 | 小三元 | 8
    11 | 小四喜 | 8
    12 | 清碰 | 12
    13 | 混幺九 | 10
    14 | 大三元 | 12
    15 | 大四喜 | 16
    16 | 字一色 | 16
    17 | 清幺九 | 16
    18 | 双豪华七小对 | 16
    19 | 三豪华七小对 | 24
    20 | 十八罗汉 | 36
    21 | 天胡 | 20
    22 | 地胡 | 20
    23 | 13吆 | 20
    26 | 清七对 | 12
    48 | 八花胡牌 | 20
    51 | 混七对 | 8
    52 | 混幺九七小对 | 10
    53 | 清幺九七小对 | 20
    56 | 混一色豪华七小对 | 12
    57 | 字一色七小对 | 20
    58 | 清一色豪华七小对 | 16
    60 | 幺九七小对 | 10
    61 | 混双豪华七小对 | 20
    62 | 清双豪华七小对 | 24
    """;

// Where a form prices a pattern otherwise: type.id | offered | default
var otherPrices = """
    2.7  | 0,2,4 | 0
    2.23 | 0,2,4 | 0
    9.23 | 0,4,8 | 4
    """;

// ---- Patterns of the crazy types ----------------------------------------------------------------------------
// id | name | with flowers wild | with red dragons wild | description | example (p pong, k kong, x3 three of it).
// An example for both kinds uses only dots and bamboo, the tiles that a winning hand has in either.
var crazy = """
    33  | 平胡 | 1 | 1 | 没有其他番型的胡牌 |
    34  | 碰碰胡 | 4 | 4 | 由4副刻子（杠）和1对将牌组成 | p22 p27 11x3 14x3 18x2
    37  | 金钩钓 | 8 | 8 | 4副牌全部碰或杠，单钓将牌 | p12 p14 p22 p27 18x2
    103 | 花金钩钓 | 16 | 0 | 4副牌全部碰或杠，手里只剩花牌，自摸花牌胡 | p1 p14 p22 p27 41 42
    138 | 红中金钩钓 | 0 | 16 | 4副牌全部碰或杠，手里只剩红中，自摸红中胡 | p13 p14 p22 p27 35x2
    112 | 双明杠 | 4 | 4 | 有2个杠，其中至少1个不是暗杠 | k14 k22 11 12 13 25 26 27 19x2
    114 | 双暗杠 | 8 | 8 | 有2个暗杠 | k14 k22 11 12 13 25 26 27 19x2
    104 | 十二金钗 | 16 | 16 | 有3个杠 | k12 k14 k22 26 27 28 19x2
    46  | 十八罗汉 | 88 | 88 | 有4个杠 | k12 k14 k22 k27 18x2
    111 | 双暗刻 | 2 | 2 | 有2个暗刻 | 14x3 22x3 16 17 18 25 26 27 19x2
    91  | 三暗刻 | 8 | 8 | 有3个暗刻 | 11x3 14x3 22x3 26 27 28 19x2
    107 | 四暗刻 | 32 | 32 | 有4个暗刻 | 12x3 14x3 22x3 27x3 19x2
    36  | 七对 | 4 | 4 | 由7个对子组成 | 11x2 12x2 15x2 18x2 22x2 26x2 29x2
    38  | 龙七对 | 8 | 8 | 七对中有1组四张相同的牌 | 12x2 15x4 18x2 22x2 26x2 29x2
    67  | 双龙七对 | 16 | 16 | 七对中有2组四张相同的牌 | 12x4 15x4 18x2 22x2 29x2
    68  | 三龙七对 | 32 | 32 | 七对中有3组四张相同的牌 | 12x4 15x4 22x4 29x2
    71  | 将七对 | 16 | 16 | 全部由2、5、8组成的七对 | 12x2 15x2 18x2 22x2 25x2 28x4
    110 | 连七对 | 88 | 88 | 同一花色7个相连的对子 | 12x2 13x2 14x2 15x2 16x2 17x2 18x2
    151 | 七星连珠 | 88 | 0 | 东南西北中发白各1对 | 31x2 32x2 33x2 34x2 35x2 36x2 37x2
    23  | 13吆 | 64 | 0 | 三种花色的1、9和七种字牌各1张，其中1种有2张 | 1 9 11 19 21 29 31 32 33 34 35 36 37x2
    55  | 九莲宝灯 | 88 | 88 | 同一花色的1112345678999，加上该花色任意1张，不能有碰杠 | 11x3 12 13 14 15x2 16 17 18 19x3
    83  | 双同刻 | 2 | 2 | 2种花色中点数相同的2副刻子 | 14x3 24x3 17 18 19 21 22 23 16x2
    92  | 三同刻 | 8 | 0 | 3种花色中点数相同的3副刻子 | 1x3 11x3 21x3 25 26 27 31x2
    101 | 三连刻 | 8 | 8 | 同一花色3副点数相连的刻子 | 13x3 14x3 15x3 26 27 28 19x2
    129 | 两色三连 | 4 | 4 | 2种花色中3副点数相连的刻子 | 13x3 14x3 25x3 17 18 19 22x2
    87  | 三色三节高 | 8 | 0 | 3种花色中3副点数相连的刻子 | 1x3 12x3 23x3 25 26 27 31x2
    106 | 四连刻 | 32 | 32 | 同一花色4副点数相连的刻子 | 13x3 14x3 15x3 16x3 29x2
    130 | 两色四连 | 16 | 16 | 2种花色中4副点数相连的刻子 | 13x3 14x3 25x3 26x3 19x2
    145 | 三色四连刻 | 32 | 0 | 3种花色中4副点数相连的刻子 | 1x3 12x3 23x3 14x3 31x2
    99  | 全双刻 | 8 | 8 | 由点数为双的刻子和将牌组成 | 12x3 14x3 16x3 24x3 28x2
    40  | 将对 | 16 | 16 | 由2、5、8的刻子和将牌组成 | 12x3 15x3 22x3 25x3 18x2
    115 | 箭刻 | 2 | 0 | 有1副中、发、白的刻子 | 35x3 11 12 13 15 16 17 26 27 28 9x2
    113 | 双箭刻 | 4 | 0 | 有2副中、发、白的刻子 | 35x3 36x3 11 12 13 26 27 28 9x2
    10  | 小三元 | 16 | 0 | 有2副中、发、白的刻子，第3种做将 | 35x3 36x3 37x2 12 13 14 25 26 27
    14  | 大三元 | 32 | 0 | 中、发、白3副刻子 | 35x3 36x3 37x3 12 13 14 29x2
    148 | 南征北战 | 4 | 0 | 南风和北风2副刻子 | 32x3 34x3 11 12 13 26 27 28 9x2
    149 | 东征西讨 | 4 | 0 | 东风和西风2副刻子 | 31x3 33x3 11 12 13 26 27 28 9x2
    150 | 西北射天狼 | 4 | 0 | 西风和北风2副刻子 | 33x3 34x3 11 12 13 26 27 28 9x2
    153 | 孔雀东南飞 | 4 | 0 | 东风和南风2副刻子 | 31x3 32x3 11 12 13 26 27 28 9x2
    102 | 三风刻 | 8 | 0 | 有3副风刻 | 31x3 32x3 33x3 12 13 14 29x2
    11  | 小四喜 | 32 | 0 | 有3副风刻，第4种风做将 | 31x3 32x3 33x3 34x2 12 13 14
    15  | 大四喜 | 64 | 0 | 东南西北4副刻子 | 31x3 32x3 33x3 34x3 29x2
    135 | 风花雪月 | 64 | 0 | 1副风刻和五筒、白板、一筒3副刻子 | 31x3 15x3 37x3 11x3 9x2
    124 | 一般高 | 2 | 2 | 同一花色2副相同的顺子 | 14x2 15x2 16x2 22 23 24 27x3 19x2
    81  | 喜相逢 | 2 | 2 | 2种花色中2副点数相同的顺子 | 14 15 16 24 25 26 11x3 28x3 19x2
    80  | 连六 | 2 | 2 | 同一花色6张相连的牌 | 12 13 14 15 16 17 23 24 25 28x3 11x2
    79  | 老少副 | 2 | 2 | 同一花色的123和789 | 11 12 13 17 18 19 23 24 25 27x3 15x2
    94  | 一色三步高 | 4 | 4 | 同一花色3副依次递增1点或2点的顺子 | 12 13x2 14x3 15x2 16 27x3 19x2
    100 | 清龙 | 8 | 8 | 同一花色的123、456、789 | 11 12 13 14 15 16 17 18 19 24 25 26 28x2
    105 | 一色四步高 | 16 | 16 | 同一花色4副依次递增1点或2点的顺子 | 11 12x2 13x3 14x3 15x2 16 19x2
    131 | 阴阳两仪 | 16 | 16 | 一种花色的2副牌在另一花色中重复出现 | 12 13 14 17x3 22 23 24 27x3 19x2
    108 | 一色双龙会 | 64 | 64 | 同一花色的2副123、2副789，5做将 | 11x2 12x2 13x2 15x2 17x2 18x2 19x2
    77  | 缺一门 | 2 | 0 | 只有2种花色的牌 | 11 12 13 15 16 17 25 26 27 28x3 31x2
    78  | 无字 | 2 | 0 | 没有字牌 | 11 12 13 15 16 17 25 26 27 28x3 19x2
    5   | 混一色 | 4 | 0 | 由1种花色和字牌组成 | 11 12 13 15 16 17 19x3 31x3 35x2
    35  | 清一色 | 8 | 8 | 由同一花色组成 | 11 12 13 13 14 15 16 17 18 19x3 12x2
    16  | 字一色 | 32 | 0 | 全部由字牌组成 | 31x3 32x3 35x3 36x3 37x2
    86  | 五道聚 | 4 | 0 | 万、筒、条、风、箭都有 | 1x3 12 13 14 25 26 27 31x3 35x2
    82  | 断幺 | 2 | 2 | 没有1、9和字牌 | 12 13 14 16 17 18 23 24 25 27x3 15x2
    85  | 全带幺 | 4 | 4 | 每副牌和将牌都有1、9或字牌 | 11 12 13 17 18 19 27 28 29 21x3 19x2
    13  | 混幺九 | 16 | 0 | 由1、9和字牌的刻子和将牌组成 | 1x3 9x3 11x3 31x3 35x2
    42  | 清幺九 | 32 | 32 | 由1、9的刻子和将牌组成 | 11x4 19x4 21x4 29x2
    93  | 全带五 | 8 | 8 | 每副牌和将牌都有5 | 13 14 15 15 16 17 24 25 26 25x3 15x2
    89  | 小于五 | 8 | 8 | 由点数小于5的牌组成 | 11 12 13 12 13 14 21 22 23 24x3 11x2
    90  | 大于五 | 8 | 8 | 由点数大于5的牌组成 | 16 17 18 17 18 19 26 27 28 29x3 16x2
    96  | 全小 | 16 | 16 | 由点数1、2、3的牌组成 | 11x2 12x2 13x2 21 22 23 23x3 12x2
    97  | 全中 | 16 | 16 | 由点数4、5、6的牌组成 | 14x2 15x2 16x2 24 25 26 26x3 15x2
    98  | 全大 | 16 | 16 | 由点数7、8、9的牌组成 | 17x2 18x2 19x2 27 28 29 29x3 18x2
    121 | 全双 | 8 | 8 | 由点数为双的牌组成 | 12x2 14x2 16x2 18x2 22x2 24x2 26x2
    122 | 全单 | 8 | 8 | 由点数为单的牌组成 | 11x2 13x2 15x2 17x2 21x2 23x2 25x2
    128 | 混双 | 4 | 0 | 由点数为双的牌和字牌组成 | 12x2 14x2 16x2 18x2 22x2 24x2 31x2
    127 | 混单 | 4 | 0 | 由点数为单的牌和字牌组成 | 11x2 13x2 15x2 17x2 21x2 23x2 31x2
    119 | 推不倒 | 4 | 4 | 由上下对称的牌组成 | 11 12 13 14x3 24 25 26 28x3 19x2
    109 | 绿一色 | 32 | 0 | 由二、三、四、六、八条和发财组成 | 22x2 23x2 24x2 26x3 28x3 36x2
    120 | 不求人 | 2 | 2 | 没有碰和明杠，自摸胡牌 |
    125 | 坎张 | 2 | 2 | 只胡顺子中间的1张 |
    126 | 边张 | 2 | 2 | 只胡12的3或89的7 |
    136 | 绝张 | 4 | 4 | 胡最后1张，另外3张都已亮出 |
    139 | 天听 | 8 | 8 | 发牌后就听牌，之后一直摸什么打什么 |
    140 | 三鬼拍阵 | 4 | 4 | 胡牌时手里有3张或4张鬼牌 |
    141 | 五鬼闹判 | 16 | 16 | 胡牌时手里有5张以上鬼牌 |
    21  | 天胡 | 64 | 64 | 庄家起手胡牌 |
    22  | 地胡 | 32 | 32 | 闲家第1次摸牌就胡牌 |
    """;

// -------------------------------------------------------------------------------------------------------------

var folder = Path.Combine(Root(), "assets", "server");
var rooms = new JsonArray();
var coinRules = new JsonArray();
foreach (var type in Rows(coinTypes))
{
    var category = int.Parse(type[0]);
    var (family, wild) = (type[2], type[5].Split(' ').Select(int.Parse).ToArray());
    foreach (var level in Rows(levels).Select(row => row.Select(long.Parse).ToArray()))
    {
        var serverId = 10000 + category * 100 + (int)level[0];
        var place = (int)level[0] - 1;
        var scale = family == "beans" ? 1000 : 1;
        var basePoint =
            scale
            * (
                family switch
                {
                    "plain" => level[3],
                    "blood" => level[5],
                    _ => level[6],
                }
            );
        rooms.Add(
            Room(
                serverId,
                category,
                (int)level[0],
                basePoint,
                level[4] * scale,
                level[1] * scale,
                level[2] * scale,
                int.Parse(type[4]),
                wild[place],
                int.Parse(type[3])
            )
        );
        if (CoinRule(serverId, category, family, wild[place], place) is { } rule)
            coinRules.Add(rule);
    }
}

// The sure-win room: its players cannot lose. Nothing else may have its base points.
var sureWin = Room(20006, 1, 0, 500, 0, 0, 2000, 0, 3, 4);
rooms.Insert(0, sureWin);

// The welfare centre starts its relief threshold from the first row, so that row must ask for coins.
var firstRow = rooms.First(room => (int)room!["serverId"]! == 10201);
rooms.Remove(firstRow);
rooms.Insert(0, firstRow);

// Rows that friend rooms refer to by id; no coin list shows a level above 6.
foreach (var form in Rows(forms).Select(row => int.Parse(row[0])).Append(15).Append(16))
{
    var room = Room(21000 + form, form, 7, 1, 0, 0, 0, 0, 0, 4);
    room["locked"] = true;
    room["extendMatch"] = 1;
    room["extendMatchNum"] = new JsonArray(4, 8);
    room["voiceSwitch"] = true;
    rooms.Add(room);
}
Write("home_config", rooms);
Write("gold_rule_config", coinRules);

var rules = new JsonArray();
foreach (var option in Rows(options))
{
    var rule = new JsonObject { ["key"] = option[0], ["options"] = option[1] };
    var others = option.Length > 3 ? option[3].Split(' ').Select(pair => pair.Split('=')).ToDictionary(p => p[0], p => p[1]) : [];
    foreach (var form in Rows(forms))
        rule["valIn" + form[1]] = int.Parse(others.GetValueOrDefault(form[0], option[2]));
    rules.Add(rule);
}
Write("friend_rule_config", rules);

var prices = Rows(otherPrices).ToDictionary(row => row[0]);
var fans = new JsonArray();
foreach (var pattern in Rows(patterns))
{
    var value = int.Parse(pattern[2]);
    var fan = new JsonObject { ["id"] = int.Parse(pattern[0]), ["name"] = pattern[1] };
    foreach (var form in Rows(forms))
    {
        var price = prices.GetValueOrDefault(form[0] + "." + pattern[0]) ?? [pattern[0], $"0,{value},{value * 2}", pattern[2]];
        fan["pointInFriend" + form[2]] = price[1];
        fan["defaultPointInFriend" + form[2]] = int.Parse(price[2]);
    }
    fans.Add(fan);
}
Write("fan_config", fans);

var crazyFans = new JsonArray();
foreach (var fan in Rows(crazy))
{
    var (flowers, red) = (int.Parse(fan[2]), int.Parse(fan[3]));
    crazyFans.Add(
        new JsonObject
        {
            ["id"] = int.Parse(fan[0]),
            ["name"] = fan[1],
            ["desc"] = fan[4],
            ["cards"] = Cards(fan.ElementAtOrDefault(5) ?? ""),
            // The more valuable pattern's animation plays first.
            ["playPriority"] = 90 - (int)(10 * Math.Log2(Math.Max(flowers, red))),
            ["showingame"] = 1,
            ["showingameBxp"] = 1,
            ["pointInGoldCrazy"] = flowers,
            ["pointInGoldCrazyV2"] = flowers,
            ["pointInGoldHong"] = red,
            ["pointInGoldHongV2"] = red,
        }
    );
}
Write("crazy_fan_config", crazyFans);

static JsonObject Room(
    int serverId,
    int category,
    int level,
    long basePoint,
    long cost,
    long least,
    long most,
    int horses,
    int wild,
    int players
) =>
    new()
    {
        ["serverId"] = serverId,
        ["serverIdApp"] = serverId,
        ["category"] = category,
        ["subType"] = category,
        ["subCategory"] = 0,
        ["level"] = level,
        ["basePoint"] = basePoint,
        ["cost"] = cost,
        ["minEnterCoin"] = least,
        ["maxEnterCoin"] = most,
        ["openBeginTime"] = 0,
        ["openEndTime"] = 24,
        ["locked"] = false,
        ["horseNum"] = horses,
        ["openGhostType"] = wild,
        ["twelveGroundContract"] = false,
        ["ronWin"] = category is not (2 or 9 or 31),
        ["toolSwitch"] = true,
        ["extendMatch"] = 0,
        ["extendMatchNum"] = new JsonArray(),
        ["playerNum"] = players,
        ["positionSwitch"] = false,
        ["voiceSwitch"] = false,
    };

JsonObject? CoinRule(int serverId, int category, string family, int wild, int place)
{
    var crazyType = family is "crazy" or "beans";
    if (!crazyType && category != 30)
        return null;
    return new JsonObject
    {
        ["category"] = category,
        ["serverId"] = serverId,
        ["openGhostType"] = wild,
        ["flowerCount"] = wild switch
        {
            5 => 8,
            6 => 6,
            _ => 0,
        },
        ["winAfterKongMultiple"] = 2,
        ["tumoAddOne"] = crazyType ? 2 : 0,
        ["lasLtTileWinMultiple"] = 2,
        ["haidiGun"] = crazyType ? 2 : 0,
        ["robKongWinMultiple"] = crazyType ? 2 : 0,
        ["pointBar"] = 0,
        ["noneGhostMultiple"] = 2,
        ["menQing"] = crazyType ? 2 : 0,
        ["maxWin"] = crazyType ? 1000 : 0,
        ["guoHu"] = category == 30 ? 1 : 0,
        ["guoHuLimit"] = category == 30 ? 3 : 0,
        ["noShuffle"] = family == "beans" ? 1 : 0,
        ["maxWinPriority"] = 20,
        ["yiJiuWan"] = category is 29 or 32,
        ["mingPai"] = category is 32 or 35 or 36 ? openHand[place] : 0,
    };
}

static string Cards(string example) =>
    string.Join(
        ",",
        example
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .SelectMany(piece =>
                piece[0] switch
                {
                    'p' => [piece[1..] + "(碰)"],
                    'k' => [piece[1..] + "(杠)"],
                    _ when piece.Split('x') is [var tile, var times] => Enumerable.Repeat(tile, int.Parse(times)),
                    _ => [piece],
                }
            )
    );

static IEnumerable<string[]> Rows(string table) =>
    table.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('|', StringSplitOptions.TrimEntries));

void Write(string name, JsonArray rows)
{
    var format = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    var lines = rows.Select(row => "  " + row!.ToJsonString(format));
    File.WriteAllText(Path.Combine(folder, name + ".json"), "[\n" + string.Join(",\n", lines) + "\n]\n");
    Console.WriteLine($"{name}: {rows.Count}");
}

static string Root()
{
    var place = new DirectoryInfo(Environment.CurrentDirectory);
    while (place is not null && !File.Exists(Path.Combine(place.FullName, "Lumora.slnx")))
        place = place.Parent;
    return place?.FullName ?? throw new DirectoryNotFoundException("Run this inside the repository.");
}
