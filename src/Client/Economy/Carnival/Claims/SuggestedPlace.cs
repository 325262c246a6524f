using System.Text;

namespace Lumora.Client.Economy;

/// <summary>Turns a place that the map service suggests into the two fields of the delivery form.</summary>
public static class SuggestedPlace
{
    static readonly string[] levels = ["province", "city", "district"];

    public static (string Area, string Address) Split(JsonNode? place)
    {
        var full = place.Text("address");
        var area = "";
        var last = "";
        // Where the street begins in the full address, behind the names that belong to the area.
        var street = 0;
        foreach (var level in levels)
        {
            var name = place.Text(level);
            // A municipality is both province and city.
            if (name == "" || name == last)
                continue;
            area += name;
            last = name;
            var at = full.IndexOf(name, StringComparison.Ordinal);
            if (at >= 0)
                street = Math.Max(street, at + name.Length);
        }
        return (area, RemoveBrackets(full[street..]) + place.Text("title"));
    }

    /// <summary>Removes what stands in ASCII brackets. From an unmatched bracket on, the text stays as it is.</summary>
    static string RemoveBrackets(string text)
    {
        var kept = new StringBuilder();
        int depth = 0,
            next = 0;
        for (var at = 0; at < text.Length; at++)
            if (text[at] == '(' && depth++ == 0)
            {
                kept.Append(text, next, at - next);
                next = at;
            }
            else if (text[at] == ')')
            {
                if (depth == 0)
                    break;
                if (--depth == 0)
                    next = at + 1;
            }
        return kept.Append(text, next, text.Length - next).ToString();
    }
}
