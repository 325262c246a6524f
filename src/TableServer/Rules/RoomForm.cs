using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>Checks a request for a friend room against what the creation form of its game type offers.</summary>
public static class RoomForm
{
    /// <summary>
    /// The request as it will be played, or null when it holds an option or a value that the form does not offer.
    /// The wire cannot tell 0 from a missing field: where 0 is not on offer, it stands for the default.
    /// </summary>
    public static Req_Stage_HomeCreate? Accept(Req_Stage_HomeCreate request)
    {
        var accepted = request.Clone();
        var rule = accepted.BasicRule ??= new();
        foreach (var field in MessageField.All(typeof(Bean_Stage_HomeCreate_Basic_Rule)))
        {
            var option = RoomOption.Find(field.Name, request.Category);
            var value = ValueOf(field, rule);
            if (value != 0 && option?.Values.Contains(value) != true)
                return null;
            if (option != null && option.Accept(value) != value)
                field.SetValue(rule, option.Default);
        }
        return request.FanMap.All(fan => GameRules.OfferedPoints(request.Category, fan.Key).Contains(fan.Value)) ? accepted : null;
    }

    /// <summary>A field's value as a number; -1 for a set field of a type that no form uses.</summary>
    static int ValueOf(MessageField field, Bean_Stage_HomeCreate_Basic_Rule rule) =>
        field.GetValue(rule) switch
        {
            int number => number,
            true => 1,
            false or "" or 0L or System.Collections.ICollection { Count: 0 } or null => 0,
            _ => -1,
        };
}
