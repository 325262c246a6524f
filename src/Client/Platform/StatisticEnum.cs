/*
 * Gives each event the number under which it is sent. Statistic casts a member to int, and
 * SendEvent writes that number as text, so the number is the contract with the server while the
 * name matters only inside the program. Keep existing numbers when adding members. The order and
 * number of an event's values are not declared here but fixed by the method that sends it.
 */
namespace Lumora.Client.Platform;

/// <summary>What the event log counts, by the number under which the server knows it.</summary>
public enum StatisticEnum
{
    /// <summary>
    /// FRIEND_GAME_END goes out from RoundEnd with five values, for rounds that are not played for
    /// coins.
    /// </summary>
    FRIEND_GAME_END = 10004, REWARD_VIDEO_RERTY = 10360, REWARD_VIDEO_CANCEL = 10361, CLICK_VIDEO_REWARD = 10504, GET_VIDEO_REWARD = 10505,
    BlessIcon = 11293, BlessItem = 11294, BlessResult = 11295, BlessIconClick = 11469, BlessNumUse = 11470, USER_CLOTH = 11533,
    BlessRoundWord = 11562, Launch = 30000, EnterLoginView = 30001, StartLogin = 30002, LoginResult = 30003, EnterHall = 30005, LegalWindow = 30007,
    /// <summary>
    /// LaunchNew goes out right after Launch, under the same stored flag, so the two are sent
    /// together.
    /// </summary>
    LegalCheckBox = 30008, LaunchNew = 30040, GoldStartMatch = 30100, GoldStart = 30101, GoldEnd = 30102, GoldAgain = 30103, GoldStartClick = 30104,
    NewSceneEnd = 30105, HallSelectGame = 30500, HallEnterLevel = 30501, HallSelectCategory = 30502, HallClickCurrency = 30503, HallClickItem = 30504,
    HallCreateRoom = 30505, CreateRoomLeftTab = 30506, CreateRoomCreate = 30507, FriendRoomInvite = 30508, MultyStart = 30509,
    /// <summary>
    /// HallMainClick has no fixed length: BackFromRooms sends one value and QuickStartInRooms two.
    /// </summary>
    GameClickAvatar = 30510, GameMenuClick = 30511, GameUIItemClick = 30512, FinalResultClick = 30513, HallMainClick = 30514, MyInfoClick = 30515,
    CopyRoomId = 30528, GetAppGuideAward = 30529, CheckAccount = 30530, AppGuideShow = 30531, AppGuideClick = 30532, AppGuideAward = 30533,
    FriendRoomStart = 30534, FriendRoomReady = 30535, AppGuideHallClick = 30537, AppGuideViewClick = 30538, AppGuideAwardClick = 30539,
    AppGuideViewShow = 30540, ShopClickLeftTab = 30541, ZuanshiToCoin = 30542, GetZuanshi = 30543, ChatViewShow = 30544, ChatPlay = 30545,
    OpenResetNickName = 30549, CommitNickName = 30550, OpenSelectAvatar = 30551, UpdateAvatar = 30552, SelectAvatar = 30553,
    AppGuideMiniAwardShow = 30554, AppGuideMiniAwardClick = 30555, AppGuideResultShow = 30556, AppGuideResultClick = 30557,
    AppGuideCaiShenShow = 30558, AppGuideCaiShenClick = 30559, HistoryRecordBtnClick = 30560, HistoryRecordShow = 30561, HistoryRecordClick = 30562,
    KickUserClick = 30564, KickUserErrClick = 30565, HallNoticeBtnClick = 30566, NoticeVersionShow = 30567, NoticeVersionClick = 30568,
    NoticeRealNameShow = 30569, NoticeRealNameClick = 30570, BaoyingShow = 30572, BaoyingClick = 30573, BaoyingPopShow = 30574,
    BaoyingPopClick = 30575, UpgradeRound = 30576, GoldBrokenPop = 30577, GoldBrokenBuy = 30578, GoldMaxLimitPop = 30579, LiuShuiBtnClick = 30591,
    ChatInterEmoShow = 30592, ChatInterEmoUse = 30593, ChatInterEmoClick = 30594, AlmsVideo = 30595, HallBigBtnClick = 30596, ReliefPop = 31000,
    /// <summary>
    /// VideoClick, HallBottomClick and HallTopClick begin with a fixed 2 for a click, which their
    /// methods add; callers pass only what follows.
    /// </summary>
    VideoClick = 31001, HallBottomClick = 31002, HallTopClick = 31003, ShopGoldClick = 31004, ShopDemoClick = 31005, NoticeVersion = 31006,
    RealName = 31007, SettingClick = 31008, AppTaskAward = 31009, Sign = 31010, ShareClick = 31011, NewHallGuide = 31012, NewHallClick = 31013,
    /// <summary>
    /// The numbers have gaps, such as 31018 between SettingTs and BigWinShare, so the next number
    /// cannot be found by counting members.
    /// </summary>
    NewHallMoreCategory = 31014, NoviceWelfare = 31015, Logout = 31016, SettingTs = 31017, BigWinShare = 31019, NewResultDetailPop = 31020,
    ShowGameRule = 31022, OperateGameRule = 31023, NewRoleInfo = 31024, ClickTingBtn = 31025, MatchTaskClick = 31026, WelfareCenter = 31027,
    /// <summary>
    /// NoLoseOrDouble is also the key under which its values wait in State until they are sent.
    /// </summary>
    TimedOnlineReward = 31028, FriendHallClick = 31029, CzmjFanClick = 31030, GameResurrection = 31031, NoLoseOrDouble = 31032, FreeGold = 31033,
    ShopItemState = 31034, HallAbBtnClick = 31035, NotificationClick = 31036, FirstTimeBuy = 31037, FirePowerBuy = 31038, PassHu = 31039,
    /// <summary>
    /// Carnival and HallZpwxhGuide share 31044 and are therefore equal: a switch cannot have a case
    /// for each, and as keys of the staged records they would share one entry.
    /// </summary>
    NewPlayersBuy = 31040, CustomAndRepair = 31041, LoginFlow = 31042, ShopTicketClick = 31043, Carnival = 31044, HallZpwxhGuide = 31044,
    PurcahseState = 31045, FridayNight = 31046, CarnivalTask = 31048, NewSkin = 31049, NewSkinBuy = 31050, NewSkinExpire = 31051,
    HallActivity = 31052, UserInfoInRoom = 31054, RequestNotificationAuth = 31055, Noble = 31056, HallView_Init = 50000, GameScene3D_Init = 50001,
    PlayFan = 50002, FuncRunTime = 50003, DeviceBasicInfo = 50004, DeviceGPUInfo = 50005, DeviceScreenInfo = 50006, ABMd5CalcFailed = 60000,
    ABLoadFailed = 60001, IOSPaySuccess = 61001,
}
