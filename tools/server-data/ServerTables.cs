/// <summary>The tables from which make.cs writes the server's configurations.</summary>
static class ServerTables
{
    // ---- Coin rooms -------------------------------------------------------------------------------------------
    // One line a level: enter with at least and at most, base points and fee where wins are small, where they are
    // middling (blood), where they multiply (crazy), and in the 100张 games, where jokers come early. Bean rooms count in thousands of these.
    // From the second level on, a player needs about 200 times the plain base points. He may stay until he owns a good deal more
    // than the next level asks for, but less than the one after it, so that he rises by one level and does not fall back at once.
    // "rounds beginners" tries it out.
    public const string levels = """
        1 |     1000 |   100000 |   100 |    50 |    50 |    1 |   100
        2 |    60000 |   300000 |   300 |   150 |   150 |    3 |   300
        3 |   200000 |  1000000 |  1000 |   500 |   600 |    6 |   700
        4 |   600000 |  5000000 |  3000 |  1500 |  2000 |   20 |  3000
        5 |  2000000 | 30000000 | 10000 |  5000 |  6000 |  100 | 10000
        6 | 12000000 |        0 | 60000 | 30000 | 30000 |  500 | 60000
        """;

    // type | name | family | players | horses | wild tiles in level 1 to 6 (0 none 2 white 3 turned 4 two turned 5 flowers 6 red)
    // | highest multiple of a win, low enough that few players are soon too poor for their room ("rounds evenings" tries it out)
    public const string coinTypes = """
        1  | 100张       | 100   | 4 | 2 | 3 3 4 3 4 4
        2  | 推倒胡       | plain | 4 | 2 | 3 3 3 4 3 4
        3  | 红中王       | plain | 4 | 2 | 2 2 2 2 2 2
        4  | 二人麻将     | 100   | 2 | 2 | 3 3 3 3 4 4
        14 | 做牌推倒胡   | plain | 4 | 2 | 0 3 3 4 3 4
        30 | 过胡100张    | 100   | 4 | 2 | 3 3 4 3 4 4
        31 | 红中推倒胡   | plain | 4 | 2 | 6 6 6 6 6 6
        15 | 血流麻将     | blood | 4 | 0 | 0 0 0 0 0 0
        16 | 血战到底     | blood | 4 | 0 | 0 0 0 0 0 0
        29 | 无限胡       | crazy | 4 | 0 | 5 5 5 5 5 5 | 300
        35 | 红中血流     | crazy | 4 | 0 | 6 6 6 6 6 6 | 500
        32 | 无限胡不洗牌 | beans | 4 | 0 | 5 5 5 5 5 5 | 200
        36 | 红中不洗牌   | beans | 4 | 0 | 6 6 6 6 6 6 | 300
        """;

    // The multiple of an open hand in level 1 to 6, for the types that know one.
    public static readonly int[] openHand = [2, 2, 3, 4, 6, 8];

    /// <summary>The cells of a table, row by row.</summary>
    public static IEnumerable<string[]> Rows(string table) =>
        table.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('|', StringSplitOptions.TrimEntries));
}
