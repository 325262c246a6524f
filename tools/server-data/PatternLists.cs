/*
 * Builds the pattern lists as JSON from the same rules the server plays by. OfForms gives each
 * pattern a pair of columns for every room form that offers it, while OfUnlimitedGames gives one
 * row with the values of two games and a shared example hand. Both walk Pattern.All, keep its
 * order and leave out patterns that have no value in the games concerned.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

/// <summary>The two lists of patterns that the client downloads: those that room forms offer, and those of the unlimited games.</summary>
static class PatternLists
{
    public static JsonArray OfForms()
    {
        var list = new JsonArray();
        foreach (var pattern in Pattern.All.Where(pattern => RoomFormLayout.All.Any(form => pattern.Values.ContainsKey(form.GameType))))
        {
            var row = new JsonObject { ["id"] = pattern.Id, ["name"] = pattern.Name };
            foreach (var form in RoomFormLayout.All)
            {
                // A form that offers no points for the pattern adds no columns, so rows differ in
                // their fields.
                var offered = GameRules.OfferedPoints(form.GameType, pattern.Id);
                if (offered.Length == 0)
                    continue;
                row["pointInFriend" + form.PatternColumn] = string.Join(',', offered);
                row["defaultPointInFriend" + form.PatternColumn] = pattern.Values[form.GameType];
            }
            // The cast selects the Add that takes a node, not the generic one that takes any
            // value.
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
            // A value of 0 means that the game does not score the pattern. Only a pattern that
            // neither game scores is skipped; the other game's column then simply holds 0.
            var (withFlowers, withReds) = (flowers.FanValue(pattern.Id), reds.FanValue(pattern.Id));
            if (withFlowers + withReds == 0)
                continue;
            // The same example stands for both games, so it must fit both.
            var hand = pattern
                .Hands.Select(text => new ExampleHand(text))
                .FirstOrDefault(hand => (withFlowers == 0 || hand.Shows(pattern, flowers)) && (withReds == 0 || hand.Shows(pattern, reds)));
            // If no example fits, cards is an empty text. The priority falls by 10 with each
            // doubling of the higher value: 1 gives 90, 8 gives 60, and 6 gives 65, because 25.8
            // is cut to 25.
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
