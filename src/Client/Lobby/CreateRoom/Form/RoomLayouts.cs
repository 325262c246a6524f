namespace Lumora.Client.Lobby;

/// <summary>What the form of each game type shows, in order: option keys, pattern ids, and negative <see cref="LayoutCode"/>s.</summary>
static class RoomLayouts
{
    /// <summary>In a layout: the game's patterns that it has not named yet, in the order of their table.</summary>
    const string OtherPatterns = "patterns";

    static readonly Dictionary<GameType, string> layouts = new()
    {
        [GameType.Type100] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 openGhostType -1 horseNum horseKong buyHorseType -1
            horseRule -1 horseDiFen deadHorseScore -1 canWinByRobKong drawnWithKong higherAndHigher noneGhostMultiple robKongContract
            kongBombContract twelveGroundContract highMutiContract followDealer robKongWinMultiple winAfterKongMultiple patterns -2
            confirmDealer -3 roundDealer -3 toolSwitch
            """,
        [GameType.TypeTuiDaoHu] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 openGhostType -1 horseNum horseKong buyHorseType -1
            horseRule -1 horseDiFen deadHorseScore -1 confirmDealer -1 roundDealer -1 canWinByRobKong ronWin hasHonors drawnWithKong
            robKongContract kongBombContract twelveGroundContract followDealer higherAndHigher noneGhostMultiple lastRoundCantPon -9 -4
            robKongWinMultiple winAfterKongMultiple sevenPairsMultiple -5 patterns -2 toolSwitch
            """,
        [GameType.TypeHongZhong] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 openGhostType noneGhostMultiple -1 horseNum
            horseKong buyHorseType -1 horseRule -1 horseDiFen deadHorseScore -1 canWinByRobKong higherAndHigher hasHonors drawnWithKong
            robKongContract kongBombContract twelveGroundContract followDealer robKongWinMultiple redDragonPoint winAfterKongMultiple
            lastTileWinMultiple patterns -2 confirmDealer -3 roundDealer -3 toolSwitch
            """,
        [GameType.TypeChaoShan] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 openGhostType -1 horseNum horseKong buyHorseType -1
            horseRule -1 horseDiFen deadHorseScore -1 ronWin chickenCantRonwin smallWin canWinByRobKong robKongContract kongBombContract
            twelveGroundContract drawnWithKong noneGhostMultiple followDealer twoRoomCard hasHonors higherAndHigher anKangRobKong
            tenMutiCanWin forceWin cancelPon cancelHu lastRoundCantPon -9 -4 robKongWinMultiple winAfterKongMultiple lastTileWinMultiple
            tenMutiRelief -6 twelveGroundMinMulti -9 -1 fanComb -3 1 2 3 4 5 6 7 8 9 10 11 12 13 51 26 patterns -2 confirmDealer -3
            roundDealer -3 toolSwitch
            """,
        [GameType.TypeBaiDaJiHu] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 openGhostType -1 horseNum horseKong buyHorseType -1
            horseDiFen deadHorseScore -1 canWinByRobKong hasHonors noneGhostMultiple drawnWithKong robKongContract kongBombContract
            tingAllCannotRobKong followDealer -9 -4 robKongWinMultiple winAfterKongMultiple 23 -2 confirmDealer -3 roundDealer -3
            toolSwitch
            """,
        [GameType.TypeZhuoPaiTuiDaoHu] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 openGhostType -1 horseNum horseKong buyHorseType -1
            horseRule -1 horseDiFen deadHorseScore -1 canWinByRobKong ronWin hasHonors drawnWithKong robKongContract kongBombContract
            twelveGroundContract followDealer higherAndHigher noneGhostMultiple -9 -4 robKongWinMultiple winAfterKongMultiple patterns -2
            confirmDealer -3 roundDealer -3 toolSwitch
            """,
        [GameType.TypeHuiZhouZhuangGuiPai] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 flowerCount -1 horseNum horseKong buyHorseType -1
            horseRule -1 horseDiFen deadHorseScore -1 ronWin chickenWin canWinByRobKong robKongContract kongBombContract
            twelveGroundContract highMutiContract noneGhostMultiple drawnWithKong anKangRobKong cancelPon cancelHu -9 -4
            robKongWinMultiple winAfterKongMultiple patterns -2 confirmDealer -3 roundDealer -3 toolSwitch
            """,
        [GameType.TypeHuiZhouZhuangBuHua] = """
            quickMode -1 playerNum -1 roundNum -1 systemCountdownTime -1 maxWinFen -1 horseNum horseKong flowerScore -1 buyHorseType -1
            horseRule -1 horseDiFen deadHorseScore -1 ronWin chickenCantRonwin canWinByRobKong robKongContract kongBombContract
            twelveGroundContract highMutiContract followDealer drawnWithKong anKangRobKong cancelPon cancelHu -9 -4 robKongWinMultiple
            winAfterKongMultiple patterns -2 confirmDealer -3 roundDealer -3 toolSwitch
            """,
    };

    /// <summary>A new array of strings and ints; null for a game type without a form.</summary>
    public static object[]? Of(GameType type)
    {
        if (!layouts.TryGetValue(type, out var layout))
            return null;
        var entries = new List<object>();
        foreach (var word in layout.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            if (word == OtherPatterns)
                entries.AddRange(Pattern.ValuesIn((int)type).Keys.Cast<object>().Except(entries).ToList());
            else
                entries.Add(int.TryParse(word, System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : word);
        return [.. entries];
    }

    /// <summary>The column suffixes of a game type in the rule and pattern configurations.</summary>
    public static (string Rule, string Fan) ColumnsOf(GameType type) =>
        type switch
        {
            GameType.Type100 => ("100", "100"),
            GameType.TypeTuiDaoHu => ("Push", "Push"),
            GameType.TypeHongZhong => ("Red", "Red"),
            GameType.TypeChaoShan => ("Chaoshan", "Chaoshan"),
            GameType.TypeBaiDaJiHu => ("BaiDa", "BaiDa"),
            GameType.TypeZhuoPaiTuiDaoHu => ("Zuo", "ZuoPush"),
            GameType.TypeHuiZhouZhuangGuiPai => ("HuizhouGhost", "HuiZhouGhost"),
            GameType.TypeHuiZhouZhuangBuHua => ("HuizhouFlower", "HuiZhouFlower"),
            _ => ("", ""),
        };
}
