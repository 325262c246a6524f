/// <summary>The tables from which make.cs writes the server's configurations.</summary>
static class ServerTables
{
    // ---- Coin rooms -------------------------------------------------------------------------------------------
    // One line a level: enter with at least and at most, base points and fee where wins are small, where they are
    // middling (blood) and where they multiply (crazy). Bean rooms count in thousands of these.
    public const string levels = """
        1 |    1000 |    50000 |   100 |    50 |    50 |    1
        2 |   20000 |   300000 |   300 |   150 |   150 |    3
        3 |   80000 |  1500000 |  1000 |   500 |   600 |   10
        4 |  300000 |  6000000 |  3000 |  1500 |  2000 |   30
        5 | 1000000 | 30000000 | 10000 |  5000 |  6000 |  100
        6 | 5000000 |        0 | 60000 | 30000 | 30000 |  500
        """;

    // type | name | family | players | horses | wild tiles in level 1 to 6 (0 none 2 white 3 turned 4 two turned 5 flowers 6 red)
    // | highest multiple of a win in level 1, low enough that few new players are soon broke ("rounds beginners" tries it out)
    public const string coinTypes = """
        1  | 100张       | plain | 4 | 2 | 3 3 4 3 4 4
        2  | 推倒胡       | plain | 4 | 2 | 0 3 3 4 3 4
        3  | 红中王       | plain | 4 | 2 | 2 2 2 2 2 2
        4  | 二人麻将     | plain | 2 | 2 | 3 3 4 3 4 4
        14 | 做牌推倒胡   | plain | 4 | 2 | 0 3 3 4 3 4
        30 | 过胡100张    | plain | 4 | 2 | 3 3 4 3 4 4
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

    // ---- Options of friend rooms --------------------------------------------------------------------------------
    // key | offered | default | other defaults (type=value). The order of the offered values fixes their labels.
    public const string options = """
        cancelPon | 0,1 | 0
        cancelHu | 0,1 | 1
        confirmDealer | 1,2 | 1
        kongBombContract | 0,1 | 0
        followDealer | 0,1 | 0
        quickMode | 0,1 | 0
        openGhostType | 1,2,3,4,6 | 1 | 1=3 3=2 9=5
        horseNum | 0,1,2,4,6,8 | 2
        higherAndHigher | 0,1 | 0
        lastTileWinMultiple | 0,2,3 | 0
        drawnWithKong | 0,1 | 0
        noneGhostMultiple | 0,2 | 2
        hasHonors | 0,1 | 1
        robKongContract | 0,1 | 1
        redDragonPoint | 0,1,2 | 1
        canWinByRobKong | 0,1 | 1
        robKongWinMultiple | 0,2,3 | 0
        roundNum | 4,8,16,32 | 8
        sevenPairsMultiple | 0,2,4 | 2
        twelveGroundContract | 0,1 | 0
        highMutiContract | 0,1 | 0
        winAfterKongMultiple | 0,2,3 | 2
        roundDealer | 2,1 | 2
        systemCountdownTime | 0,15,30,60 | 0
        playerNum | 2,3,4 | 4
        voiceSwitch | 0,1 | 1
        positionSwitch | 0,1 | 0
        onlyGroup | 0,1 | 0
        ronWin | 0,1 | 0 | 6=1 18=1 19=1
        chickenCantRonwin | 0,1 | 1
        smallWin | 0,1 | 0
        twoRoomCard | 0,1 | 0
        buyHorseType | 1,2,3,4 | 2
        maxWinFen | 0,50,100,200 | 0
        horseRule | 0,1 | 0
        toolSwitch | 0,1 | 1
        forceWin | 0,1 | 0
        horseKong | 0,1 | 0
        flowerCount | 0,2,4,6,8 | 4
        chickenWin | 0,1 | 0
        anKangRobKong | 0,1 | 0
        tenMutiCanWin | 0,1 | 0
        tenMutiRelief | 0,1 | 0
        lastRoundCantPon | 0,1 | 0
        twelveGroundMinMulti | 0,4,8,10 | 0
        tingAllCannotRobKong | 0,1 | 0
        fanComb | 0,1 | 0
        deadHorseScore | 1,2,3,5 | 1
        horseDiFen | 0,1 | 1
        flowerScore | 1,2,3 | 1
        """;

    // type | default's key | points' key
    public const string forms = """
        1  | 100           | 100
        2  | Push          | Push
        3  | Red           | Red
        6  | Chaoshan      | Chaoshan
        9  | BaiDa         | BaiDa
        14 | Zuo           | ZuoPush
        18 | HuizhouGhost  | HuiZhouGhost
        19 | HuizhouFlower | HuiZhouFlower
        """;

    /// <summary>The cells of a table, row by row.</summary>
    public static IEnumerable<string[]> Rows(string table) =>
        table.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('|', StringSplitOptions.TrimEntries));
}
