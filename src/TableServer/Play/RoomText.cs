using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The rules of a room in the words of its "homeConfig", from which the client labels, counts and warns.</summary>
static class RoomText
{
    /// <summary>Every option of a creation request under its own name, and the keys of a coin room that the client expects everywhere.</summary>
    public static JsonObject Of(Req_Stage_HomeCreate request)
    {
        var text = new JsonObject();
        foreach (var option in Bean_Stage_HomeCreate_Basic_Rule.Descriptor.Fields.InDeclarationOrder())
            text[option.Name] = option.Accessor.GetValue(request.BasicRule ?? new()) switch
            {
                bool flag => flag,
                int number => number,
                var other => other.ToString(),
            };
        Set(text, request.Category, "category", "subType");
        // A level of 0 would make the client warn about kongs as in its no-loss rooms.
        text["level"] = 1;
        text["basePoint"] = 1;
        Set(text, 0, "minEnterCoin", "maxEnterCoin", "openBeginTime");
        text["openEndTime"] = 24;
        text["locked"] = false;
        text["extendMatch"] = 1;
        text["extendMatchNum"] = new JsonArray(4, 8);
        return text;
    }

    // One node cannot stand in two places, so no assignment in a row.
    static void Set(JsonObject text, int value, params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys) text[key] = value;
    }

    /// <summary>What the rules came out as: the tile counter rebuilds the wall from this.</summary>
    public static void Describe(this GameRules rules, JsonObject text)
    {
        bool Has(ulong kinds) => (rules.Kinds & kinds) == kinds;
        text["hasMan"] = Has(Tile.Characters);
        text["hasPin"] = Has(Tile.Dots);
        text["hasSou"] = Has(Tile.Bamboo);
        text["hasHonors"] = Has(Tile.Honours);
        if (!Has(Tile.Characters) && Has(Tile.Bit(1) | Tile.Bit(9))) text["yiJiuWan"] = true;
        text["flowerCount"] = System.Numerics.BitOperations.PopCount(rules.Kinds & Tile.Flowers);
        text["playerNum"] = rules.Seats;
        text["openGhostType"] = (int)rules.Wild == 1 && !rules.IsFriendRoom ? 0 : (int)rules.Wild;
        text["canChow"] = rules.Chow;
        text["canWinByDiscard"] = rules.DiscardWins != DiscardWins.No;
        text["ronWin"] = rules.DiscardWins != DiscardWins.No;
        text["canWinFowlByDiscard"] = rules.DiscardWins == DiscardWins.All;
        text["fourGhostWin"] = rules.FanValue(3) > 0;
        text["eightFlowerWin"] = rules.FanValue(48) > 0;
        text["flowerPigFan"] = rules.PigPoint;
    }

    public static string FansOf(Req_Stage_HomeCreate request)
    {
        var fans = new JsonArray();
        foreach (var (id, points) in request.FanMap) fans.Add(new JsonObject { ["FanType"] = id, ["Point"] = points });
        return fans.Text();
    }
}
