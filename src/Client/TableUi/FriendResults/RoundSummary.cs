namespace Lumora.Client.TableUi;

/// <summary>How a Guangdong round ended for one player: a badge, and a line that names the win, its patterns and the kongs.</summary>
public sealed class RoundSummary
{
    /// <summary>What a dealer gets for each time that he has kept the deal.</summary>
    const int PointsForDeal = 2;

    readonly List<string> words = [];

    /// <param name="round">The round.</param>
    /// <param name="seat">The player.</param>
    /// <param name="game">The game that was played.</param>
    /// <param name="robbedKongPaysAll">The room's rule that whoever is robbed of a kong pays for everybody.</param>
    public RoundSummary(Bean_Desk_RoundItemInfo round, ReusltUserInfo seat, GameType game, bool robbedKongPaysAll)
    {
        var uid = seat.userInfo.Uid;
        ChooseBadge(round, seat, game == GameType.TypeTuiDaoHu && robbedKongPaysAll);
        if (seat.resultInfo is not { } result)
            return;
        if (result.BaseMultiResult is { } worth)
        {
            AddPatterns(worth);
            AddBonuses(worth, game, round.HandCardInfoList.GetValueOrDefault(uid)?.RedDragonCnt ?? 0);
        }
        if (game == GameType.TypeJiHu && result.WinCardInfo != null)
            AddCount("连庄x", round.BenNum);
        AddKongs(result.KongResult, uid);
        if (round.DrawGameKongRestoreInfo.GetValueOrDefault(uid) is not 0 and var returned)
            Add("杠分返还" + App.StringUtils.Signed(returned));
        if (game == GameType.TypeHongZhongMj)
            AddCount(uid == round.DealerUid ? "庄+" : "闲+", result.DealerIncomResult?.Multi ?? 0);
    }

    /// <summary>The badge's sprite, if the player has one.</summary>
    public string? Badge { get; private set; }

    public bool IsWinnersBadge { get; private set; }

    /// <summary>The detail text; each part is followed by a space.</summary>
    public string Detail => string.Concat(words.Select(word => word + " "));

    void ChooseBadge(Bean_Desk_RoundItemInfo round, ReusltUserInfo seat, bool giverPaysAll)
    {
        var uid = seat.userInfo.Uid;
        var wins = seat.resultInfo?.WinCardInfo != null;
        if (round.EndType == (int)EndType.Ron)
        {
            if (wins && seat.resultInfo!.RobKongWin)
                SetBadge("wen_qgh", true, "抢杠胡");
            else if (wins)
                SetBadge("wen_ch", true);
            else if (round.ResultList.Any(result => result.WinCardInfo?.Uid == uid))
                SetBadge(
                    !round.RobbedKong ? "wen_dp"
                        : giverPaysAll ? "wen_qgcb"
                        : "wen_bqg",
                    false
                );
        }
        if (uid != round.Contractor)
        {
            if (round.EndType == (int)EndType.Tumo && wins)
                SetBadge("wen_zm", true, "自摸");
        }
        else if (round.ContractType == (int)Contract.TwelveTiles)
            SetBadge("wen_ldcb", false, "十二张落地承包");
        else if (round.ContractType == (int)Contract.RobbedKong)
            SetBadge("wen_qgcb", false, "抢杠承包");
        else if (round.ContractType == (int)Contract.KongBloom)
            SetBadge("wen_gbqb", false, "杠爆承包");
    }

    void SetBadge(string sprite, bool winners, string word = "")
    {
        Badge = sprite;
        IsWinnersBadge = winners;
        Add(word);
    }

    void AddPatterns(Bean_Desk_BaseMultiInfo worth)
    {
        if (worth.AllFanDetail.Count == 0)
            Add(worth.FanName == "清三龙七对" ? "清一色三豪华七小对" : worth.FanName); // the name that the other lines use
        // A combined pattern says nothing new beside its parts, but where only the best pattern counts, it stands alone.
        var plain = worth.AllFanDetail.Where(fan => Pattern.Find(fan.FanType) is not { IsCombination: true }).ToList();
        foreach (var fan in plain.Count > 0 ? plain : [.. worth.AllFanDetail])
            Add(App.StringUtils.GetFanDes(fan.FanType));
    }

    void AddBonuses(Bean_Desk_BaseMultiInfo worth, GameType game, int redDragons)
    {
        AddIf(worth.SevenPair, GameUtils.SevenPairsName(worth));
        AddIf(worth.NoGhost, GameUtils.NoGhostName((int)game));
        AddIf(worth.LastTileWin, "海底捞月");
        if (game is GameType.TypeHongZhongMj or GameType.TypeHongZhongBao)
        {
            AddCount("门清+", worth.MenQing);
            AddCount("打出红中+", worth.ExtPutHongzhong);
            AddCount("无红中+", worth.NoHongzhong);
            AddCount("买胡+", worth.BuyWin);
        }
        AddIf(worth.ExtraTileWin, "杠上开花");
        AddIf(worth.ExtRedDragon, "红中x" + redDragons);
        AddIf(worth.FlowerWin, "花单吊");
        AddIf(worth.FlowerWithF, "花吊花");
        AddIf(worth.JieJieGaoPoint, "连庄x" + worth.JieJieGaoPoint / PointsForDeal);
        AddCount("花x", worth.FlowerScore);
    }

    void AddKongs(IReadOnlyList<Bean_Desk_KongWinInfo> kongs, long uid)
    {
        AddCount("暗杠x", Made(FuuroType.AnKong));
        AddCount("明杠x", Made(FuuroType.MinKong));
        AddCount("补杠x", Made(FuuroType.KaKong));
        AddCount("点杠x", kongs.Count(kong => kong.KongType == (int)FuuroType.MinKong && kong.TargetUid == uid));

        int Made(FuuroType type) => kongs.Count(kong => kong.KongType == (int)type && kong.SourceUid == uid);
    }

    void Add(string word) => AddIf(word.Length, word);

    void AddCount(string label, int count) => AddIf(count, label + count);

    void AddIf(int counter, string word)
    {
        if (counter > 0)
            words.Add(word);
    }
}
