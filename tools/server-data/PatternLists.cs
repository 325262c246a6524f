using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

/// <summary>The two lists of patterns that the client downloads: those that room forms offer, and those of the unlimited games.</summary>
static class PatternLists
{
    public static JsonArray OfForms()
    {
        var forms = ServerTables.Rows(ServerTables.forms).Select(form => (Type: int.Parse(form[0]), Column: form[2])).ToList();
        var list = new JsonArray();
        foreach (var pattern in Pattern.All.Where(pattern => forms.Exists(form => pattern.Values.ContainsKey(form.Type))))
        {
            var row = new JsonObject { ["id"] = pattern.Id, ["name"] = pattern.Name };
            foreach (var (type, column) in forms)
            {
                var offered = GameRules.OfferedPoints(type, pattern.Id);
                if (offered.Length == 0)
                    continue;
                row["pointInFriend" + column] = string.Join(',', offered);
                row["defaultPointInFriend" + column] = pattern.Values[type];
            }
            list.Add((JsonNode)row);
        }
        return list;
    }

    public static JsonArray OfUnlimitedGames()
    {
        var (flowers, reds) = (GameRules.ForType(29), GameRules.ForType(35));
        var list = new JsonArray();
        foreach (var pattern in Pattern.All)
        {
            var (withFlowers, withReds) = (flowers.FanValue(pattern.Id), reds.FanValue(pattern.Id));
            if (withFlowers + withReds == 0)
                continue;
            // The same example stands for both games, so it must fit both.
            var hand = pattern
                .Hands.Select(text => new ExampleHand(text))
                .FirstOrDefault(hand => (withFlowers == 0 || hand.Shows(pattern, flowers)) && (withReds == 0 || hand.Shows(pattern, reds)));
            list.Add(
                (JsonNode)
                    new JsonObject
                    {
                        ["id"] = pattern.Id,
                        ["name"] = pattern.Name,
                        ["desc"] = pattern.Condition,
                        ["cards"] = hand?.ForList ?? "",
                        // The more valuable pattern's animation plays first.
                        ["playPriority"] = 90 - (int)(10 * Math.Log2(Math.Max(withFlowers, withReds))),
                        ["showingame"] = 1,
                        ["showingameBxp"] = 1,
                        ["pointInGoldCrazy"] = withFlowers,
                        ["pointInGoldCrazyV2"] = withFlowers,
                        ["pointInGoldHong"] = withReds,
                        ["pointInGoldHongV2"] = withReds,
                    }
            );
        }
        return list;
    }
}
