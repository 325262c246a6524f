#!/usr/bin/env dotnet
#:property PublishAot=false
#:include ServerTables.cs
#:project ../../src/Protocol/Protocol.csproj
// Writes the rooms in assets/server from ServerTables.cs, and the options of friend rooms from room-options.txt: dotnet run tools/server-data/make.cs
// rulebook.cs writes what concerns the scoring patterns; the short configurations beside them are written by hand.
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Protocol;
using static Protocol.GameType;
using static ServerTables;

// Write does not create this folder, so it must exist before the run.
var folder = Path.Combine(Root(), "assets", "server");
var rooms = new JsonArray();
var coinRules = new JsonArray();
foreach (var type in Rows(coinTypes))
{
    var category = int.Parse(type[0]);
    var (family, wild) = (type[2], type[5].Split(' ').Select(int.Parse).ToArray());
    foreach (var level in Rows(levels).Select(row => row.Select(long.Parse).ToArray()))
    {
        // Category 2 at level 1 gives 10201, category 35 at level 6 gives 13506. The code below
        // looks up 10201 by this number, so a change of the formula must be carried there.
        var serverId = 10000 + category * 100 + (int)level[0];
        var place = (int)level[0] - 1;
        var scale = family == "beans" ? 1000 : 1;
        // The family picks the column of the level; crazy and beans share the last case. Beans at
        // level 1 have 1 * 1000 = 1000, while crazy at level 6 has exactly 500 and is therefore
        // raised to 600 below.
        var basePoint =
            scale
            * (
                family switch
                {
                    "plain" => level[3],
                    "blood" => level[5],
                    "100" => level[7],
                    _ => level[6],
                }
            );
        // A base point of 500 identifies the sure-win room, so no other room may use it.
        if (basePoint == 500)
            basePoint = 600;
        // The seventh cell is optional, and a type without it gets 0.
        var highestWin = type.Length > 6 ? int.Parse(type[6]) : 0;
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
        // CoinRule returns null for types without special rules, so gold_rule_config has fewer
        // rows than home_config.
        if (CoinRule(serverId, category, family, wild[place], place, highestWin) is { } rule)
            coinRules.Add(rule);
    }
}

// The sure-win room: its players cannot lose. Nothing else may have its base points.
var sureWin = Room(SureWinRoom.ServerId, 1, 0, 500, 0, 0, 2000, 0, 3, 4);
// This row is at the front only until the next insertion, which pushes it to second place.
rooms.Insert(0, sureWin);

// The welfare centre starts its relief threshold from the first row, so that row must ask for coins.
var firstRow = rooms.First(room => (int)room!["serverId"]! == 10201);
// A JsonNode can have only one parent, so the row must leave the array before it is inserted
// again; otherwise Insert throws. First throws too if category 2 or its level 1 disappears from
// the tables.
rooms.Remove(firstRow);
rooms.Insert(0, firstRow);

// Rows that friend rooms refer to by id; no coin list shows a level above 6.
foreach (var form in RoomFormLayout.All.Select(form => form.GameType).Append((int)TypeXueLiuChengHe).Append((int)TypeXueZhanDaoDi))
{
    // The ids start from 21000, clear of the coin rooms, whose highest is 13606. The fields set
    // below replace defaults that Room has already filled in.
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
foreach (var key in RoomOption.Keys)
{
    // Every form is asked about the key, and the form is kept beside its answer because the
    // defaults below are written form by form. Describe must not return null here, since the next
    // line reads Values from each answer.
    var offered = RoomFormLayout.All.Select(form => (Form: form, Option: RoomOption.Describe(key, form.GameType)!)).ToList();
    // The union of the values of all forms, in the order in which they first appear. A key for
    // which no form has a value gets no row.
    var values = offered.SelectMany(offer => offer.Option.Values).Distinct().ToList();
    if (values.Count == 0)
        continue;
    var rule = new JsonObject { ["key"] = key, ["options"] = string.Join(',', values) };
    // Each form writes its default into the column named by its OptionColumn, even if it has no
    // values of its own. If two forms shared a column, the later one would win.
    foreach (var (form, option) in offered)
        rule["valIn" + form.OptionColumn] = option.Default;
    rules.Add(rule);
}
Write("friend_rule_config", rules);

// Builds a complete row for both coin and friend rooms, so a field added here reaches all of them.
// Amounts must arrive already scaled, as beans are multiplied by the caller.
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
        ["ronWin"] = (GameType)category is not (TypeTuiDaoHu or TypeBaiDaJiHu or TypeHZTuiDaoHu),
        ["toolSwitch"] = true,
        ["extendMatch"] = 0,
        ["extendMatchNum"] = new JsonArray(),
        ["playerNum"] = players,
        ["positionSwitch"] = false,
        ["voiceSwitch"] = false,
    };

// Returns null unless the game is crazy, beans or the one with passed wins. The place counts from
// 0, because it indexes openHand: level 3 has place 2 and an open hand multiple of 3.
JsonObject? CoinRule(int serverId, int category, string family, int wild, int place, int highestWin)
{
    var crazyType = family is "crazy" or "beans";
    // Compares the category because the family 100 also covers types that get no rule.
    var passedWins = category == (int)TYPE_GUOHU100;
    if (!crazyType && !passedWins)
        return null;
    return new JsonObject
    {
        ["category"] = category,
        ["serverId"] = serverId,
        ["openGhostType"] = wild,
        ["flowerCount"] = (WildRule)wild switch
        {
            WildRule.Flowers => 8,
            WildRule.Red => 6,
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
        ["maxWin"] = highestWin,
        ["guoHu"] = passedWins ? 1 : 0,
        ["guoHuLimit"] = passedWins ? 3 : 0,
        ["noShuffle"] = family == "beans" ? 1 : 0,
        ["maxWinPriority"] = 20,
        ["yiJiuWan"] = (GameType)category is TYPE_CRAZYMJ or TYPE_CRAZYMJ_BUXIPAI,
        ["mingPai"] = (GameType)category is TYPE_CRAZYMJ_BUXIPAI or TYPE_HONGZHONGXUELIU or TYPE_HONGZHONGXUELIU_BXP ? openHand[place] : 0,
    };
}

// Replaces the whole file with one row a line. The relaxed encoder keeps Chinese characters
// legible, where the default one would write them as escapes.
void Write(string name, JsonArray rows)
{
    var format = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    var lines = rows.Select(row => "  " + row!.ToJsonString(format));
    File.WriteAllText(Path.Combine(folder, name + ".json"), "[\n" + string.Join(",\n", lines) + "\n]\n");
    Console.WriteLine($"{name}: {rows.Count}");
}

// Searches upwards from the working directory, not from the script's own place. Above the topmost
// folder Parent is null, which ends the loop and leads to the exception.
static string Root()
{
    var place = new DirectoryInfo(Environment.CurrentDirectory);
    while (place is not null && !File.Exists(Path.Combine(place.FullName, "Lumora.slnx")))
        place = place.Parent;
    return place?.FullName ?? throw new DirectoryNotFoundException("Run this inside the repository.");
}
