namespace Lumora.Client.Lobby;

/// <summary>
/// Opens the round details and the rules of a listed friend match. Those of a thirty-day match are in a file, which <see cref="RecordFiles"/>
/// opens when it has come.
/// </summary>
static class MatchDetails
{
    /// <summary>What the file is fetched for.</summary>
    public const int ForDetail = 1,
        ForRules = 2;

    static LastOpened Opened => Stage.Current.Single<LastOpened>();

    /// <summary><see cref="ForDetail"/> or <see cref="ForRules"/>.</summary>
    public static int Purpose => Opened.Purpose;

    public static bool WasOpenedLast(MyFriendRoomRecord match) =>
        match.record.BattleId >= 1 ? match.record.BattleId == Opened.BattleId : match.startTime > 0 && match.startTime == Opened.StartTime;

    /// <summary>Whether this client has the match's game; if not, it says so.</summary>
    public static bool CheckGameType(Bean_Stage_FriendRoomRecord record)
    {
        var available = GameUtils.IsAvailableGameType((GameType)record.GameType);
        if (!available)
            GameUtils.ToastTips(ReplayLoader.Unsupported);
        return available;
    }

    public static void Open(RecordEntry entry)
    {
        var (match, record) = (entry.ItemData, entry.ItemData.record);
        Statistic.RecordsClick(Statistic.RecordsButton.Details, entry.isRoleInfo);
        if (record.BattleId == 0 ? match.startTime == 0 : !CheckGameType(record))
            return;
        HistoryRecordWindow.curUseItem = entry;
        (Opened.Purpose, Opened.BattleId, Opened.StartTime) = (ForDetail, record.BattleId, match.startTime);
        if (record.BattleId == 0)
            MahjongHttpCmd.GetLongRecordDetail(match.startTime, record.HomeId);
        else
            App.WindowManager.Open(WindowConst.HistoryRecordDetail, record.BattleId, match.Caption.Names(), match.Caption.Uids(), record);
    }

    public static void OpenRules(RecordEntry entry)
    {
        var record = entry.ItemData.record;
        // Our own rows have no such button for a thirty-day match; a downloaded one may.
        if (record.DataHomeConfig.Length == 0 || record.BattleId == 0)
        {
            (HistoryRecordWindow.curUseItem, Opened.Purpose) = (entry, ForRules);
            MahjongHttpCmd.GetLongRecordDetail(entry.ItemData.startTime, record.HomeId);
        }
        else if (CheckGameType(record))
            GameUtils.GetRuleConfig(() => ShowRules(record));
    }

    static void ShowRules(Bean_Stage_FriendRoomRecord record)
    {
        // The window shows the rules of the table's room.
        TableNow
            .Model
            ?.homeInfo = new()
            {
                HomeType = (int)HomeType.FriendGame,
                Category = Json.Parse(record.DataHomeConfig).Int("category", record.GameType),
                HomeConfig = record.DataHomeConfig,
                HomeFanConfig = record.DataFanConfig,
            };
        App.WindowManager.Open(WindowConst.GameLiuShui, GameLiuShuiWindow.RulesOnly);
    }

    /// <summary>The match whose details were opened last, and what its file or another's was asked for.</summary>
    sealed class LastOpened
    {
        public int BattleId = -1,
            Purpose = ForDetail;
        public long StartTime = -1;
    }
}
