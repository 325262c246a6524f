#!/usr/bin/env dotnet
#:property PublishAot=false
#:include RulebookTexts.cs
#:project ../../src/TableServer/TableServer.csproj
// Writes the pages of the rule window, assets/server/game_rule_config.json, and their built-in copy, from RulebookTexts.cs and from
// the values that the server scores by. After make.cs: dotnet run tools/server-data/rulebook.cs
// Pages of a type: 0 how it is played, 1 patterns, 2 payment, 3 wild tiles and horses, 4 options of friend rooms.
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using static RulebookTexts;

int[] guangdong = [1, 2, 3, 4, 6, 9, 14, 18, 19, 30, 31],
    blood = [15, 16],
    crazy = [29, 32, 35, 36],
    friends = [1, 2, 3, 6, 9, 14, 18, 19];

// The built-in pages name their examples by the client's RuleFanType: pattern | number
var builtInExamples = Rows(
        "鸡胡|0\n平胡|1\n混一色|2\n碰碰胡|3\n混碰|4\n清一色|5\n清碰|6\n混幺九|7\n小三元|8\n小四喜|9\n字一色|10\n大三元|11\n大四喜|12\n七对|18\n七小对|18\n十八罗汉|28"
    )
    .ToDictionary(row => row[0], row => int.Parse(row[1]));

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
