/*
 * Builds the request that creates a friend room by asking callbacks for a value for each offered
 * option and pattern, so the same steps serve deliberate and random choices.
 */
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>Fills in the form that creates a friend room.</summary>
static class FriendForm
{
    /// <summary>A request with these choices. As on the form, options switch patterns off.</summary>
    public static Req_Stage_HomeCreate Fill(int category, Func<RoomOption, int> choose, Func<int[], int> choosePoints)
    {
        var request = new Req_Stage_HomeCreate
        {
            Category = category,
            HomeType = (int)RoomKind.Friend,
            BasicRule = new(),
        };
        var chosen = new Dictionary<string, int>();
        foreach (var option in RoomOption.OfferedIn(category))
            if (MessageField.Find<Bean_Stage_HomeCreate_Basic_Rule>(option.Key) is { } field)
            {
                // Only an option with a matching field in the rule message is chosen and
                // remembered. A bool field takes any value but 0 as true.
                var value = chosen[option.Key] = choose(option);
                field.SetValue(request.BasicRule, field.Type == typeof(bool) ? value != 0 : value);
            }
        foreach (var fan in GameRules.OfferedFans(category))
        {
            // Patterns come after the options because the remembered values decide which of them
            // are off. An option that was not chosen counts as -1.
            var isOff = Pattern.Find(fan)!.OffWhileIn(category).Any(off => chosen.GetValueOrDefault(off.Option, -1) == off.Value);
            request.FanMap[fan] = isOff ? 0 : choosePoints(GameRules.OfferedPoints(category, fan));
        }
        return request;
    }

    public static Req_Stage_HomeCreate FillAtRandom(int category, Random chance) =>
        Fill(category, option => chance.GetItems([.. option.Values], 1)[0], points => chance.GetItems(points, 1)[0]);
}
