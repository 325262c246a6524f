namespace Lumora.Client.Lobby;

/// <summary>The titles of room options and patterns on the form.</summary>
static class RoomLabels
{
    /// <summary>The last of the patterns that have a title whether or not a form offers them.</summary>
    const int LastFan = 62;

    /// <summary>A win on a drawn tile, which is not among the patterns that score.</summary>
    const int SelfDrawn = 32;

    /// <summary>An option without a title gives its key.</summary>
    public static string OfOption(string key, GameType type) =>
        RoomOption.Describe(key, (int)type) is { Title: not "" } option ? option.Title : key;

    /// <summary>The form words three patterns differently from the results; an unknown one gives its number.</summary>
    public static string OfFan(int id) =>
        id switch
        {
            (int)YakuType.SiGuiHu => "四鬼胡牌",
            (int)YakuType.DanDiao => "单吊",
            SelfDrawn => "自摸",
            _ when Pattern.Find(id) is { } pattern && (id <= LastFan || IsOnAForm(pattern)) => pattern.Name,
            _ => id.ToString(),
        };

    static bool IsOnAForm(Pattern pattern) => pattern.Values.Keys.Any(type => RoomLayouts.ColumnsOf((GameType)type).Fan != "");
}
