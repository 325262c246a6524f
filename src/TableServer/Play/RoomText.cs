using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Writes a room's "homeConfig" JSON, from which the client derives labels, tile counts and warnings.</summary>
static class RoomText
{
    /// <summary>The rows of a coin room.</summary>
    public static JsonObject Of(CoinRoom room)
    {
        var text = room.Record.Copy();
        // The coin rule's "tumoAddOne" is a factor. At the top level the client expects a flag, and would reject the whole text.
        foreach (var (key, value) in room.Rule ?? [])
            if (!text.ContainsKey(key) && key != "tumoAddOne")
                text[key] = value?.DeepClone();
        if (room.Rule is { } rule)
            text["goldRule"] = rule.Copy();
        return text;
    }

    /// <summary>
    /// Every option of a creation request under its own name, laid over the type's row in "home_config": after a
    /// reconnect the client reads this text as if it were such a row.
    /// </summary>
    public static JsonObject Of(Req_Stage_HomeCreate request, CoinRoom? row)
    {
        var text = row?.Record.Copy() ?? [];
        foreach (var option in MessageField.All(typeof(Bean_Stage_HomeCreate_Basic_Rule)))
            text[option.Name] = option.GetValue(request.BasicRule ?? new()) switch
            {
                bool flag => flag,
                int number => number,
                var other => other?.ToString(),
            };
        text["category"] = request.Category;
        text["subType"] = request.Category;
        // With level 0 the client would show the kong warning of its no-loss rooms; a locked room would end every match early.
        text["level"] = 1;
        text["locked"] = false;
        return text;
    }

    /// <summary>Adds the effective rules; the client's tile counter rebuilds the wall from them.</summary>
    public static JsonObject Describe(this GameRules rules, JsonObject text)
    {
        bool Has(ulong kinds) => (rules.Kinds & kinds) == kinds;
        text["hasMan"] = Has(Tile.Characters);
        text["hasPin"] = Has(Tile.Dots);
        text["hasSou"] = Has(Tile.Bamboo);
        text["hasHonors"] = Has(Tile.Honours);
        if (!Has(Tile.Characters) && Has(Tile.Bit(1) | Tile.Bit(9)))
            text["yiJiuWan"] = true;
        text["flowerCount"] = System.Numerics.BitOperations.PopCount(rules.Kinds & Tile.Flowers);
        text["playerNum"] = rules.Seats;
        // Where nothing is wild, the record of a coin room says 0.
        text["openGhostType"] = rules.Wild == WildRule.None && !rules.IsFriendRoom ? 0 : (int)rules.Wild;
        text["canChow"] = rules.Chow;
        text["canWinByDiscard"] = rules.DiscardWins != DiscardWins.No;
        text["ronWin"] = rules.DiscardWins != DiscardWins.No;
        text["canWinFowlByDiscard"] = rules.DiscardWins == DiscardWins.All;
        text["fourGhostWin"] = rules.FanValue(YakuType.SiGuiHu) > 0;
        text["eightFlowerWin"] = rules.FanValue(YakuType.BaHuaHu) > 0;
        text["flowerPigFan"] = rules.PigPoint;
        return text;
    }

    /// <summary>What each pattern of the form is worth in this room; 0 for one that does not count.</summary>
    public static string FansOf(GameRules rules)
    {
        var fans = new JsonArray();
        foreach (var id in GameRules.OfferedFans(rules.Category))
            fans.Add(new JsonObject { ["FanType"] = id, ["Point"] = rules.FanValue(id) });
        return Configurations.Write(fans);
    }
}
