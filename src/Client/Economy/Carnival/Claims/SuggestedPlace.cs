namespace Lumora.Client.Economy;

/// <summary>Turns a place that the map service suggests into the two fields of the delivery form.</summary>
public static class SuggestedPlace
{
    const int MostPasses = 11;

    public static (string Area, string Address) Split(JsonNode? place)
    {
        var full = place.Text("address");
        var (area, last, cut) = ("", "", 0);
        foreach (var level in (string[])["province", "city", "district"])
        {
            var name = place.Text(level);
            // A municipality is both province and city.
            if (name == "" || name == last)
                continue;
            area += last = name;
            if (full.IndexOf(name, StringComparison.Ordinal) is >= 0 and var at)
                cut = Math.Max(cut, at + name.Length);
        }
        return (area, RemoveBrackets(full[cut..]) + place.Text("title"));
    }

    /// <summary>Removes text in ASCII brackets; stops at an unmatched bracket.</summary>
    public static string RemoveBrackets(string text)
    {
        for (var pass = 0; pass < MostPasses && FirstBracket(text) is var (start, end); pass++)
            text = text[..start] + text[(end + 1)..];
        return text;
    }

    static (int Start, int End)? FirstBracket(string text)
    {
        for (int at = 0, depth = 0; at < text.Length && depth >= 0; at++)
            if (text[at] == '(')
                depth++;
            else if (text[at] == ')' && --depth == 0)
                return (text.IndexOf('('), at);
        return null;
    }
}
