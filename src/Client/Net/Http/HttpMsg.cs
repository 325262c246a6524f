/*
 * Gives each HTTP command a text name under which its answer is announced, and tells which of
 * those names must be asked for again until they are answered. The commands of MahjongHttpCmd hand
 * such a name to the sender together with an address from UrlData, so the name identifies the
 * answer and plays no part in choosing the address. Two commands may therefore share one address
 * and still be told apart, as CarnivalGetUserInfo and CarnivalCombineUserInfo do. IsMsgNeedRetry
 * compares exactly, including case: "VIDEO_AWARD" gives true, while "video_award", an empty text
 * and null give false.
 */
namespace Lumora.Client.Net;

/// <summary>The events under which answers to HTTP commands are raised, with the answer's text; <see cref="HttpError"/> names the command that failed.</summary>
public static class HttpMsg
{
    /// <summary>
    /// Each value repeats its own identifier, odd spellings included. As a class can't declare an
    /// identifier twice, no two events can share a text by accident; keep to this when adding one.
    /// The fields must stay const, because IsMsgNeedRetry uses two of them as patterns, which
    /// accept only constants. The compiler also copies a const into the code that uses it, so an
    /// assembly built against an old value keeps it until it is rebuilt. A login is answered under
    /// HttpLogin or HttpSessionLogin, depending on which way login() took, so a listener for logins
    /// has to know both.
    /// </summary>
    public const string
        HttpGetServer = "HttpGetServer", HttpError = "HttpError", HttpLogin = "HttpLogin", HttpSessionLogin = "HttpSessionLogin",
        WXSETUSERINFO = "WXSETUSERINFO", HttpGetUserInfoList = "HttpGetUserInfoList", HttpGetMyInfo = "HttpGetMyInfo",
        HttpReliefAward = "HttpReliefAward", GetReliefInfo = "GetReliefInfo", GetReliefAward = "GetReliefAward",
        GetFreeGoldInfo = "GetFreeGoldInfo", HttpServerInfo = "HttpServerInfo", HttpServerInfoForReconnect = "HttpServerInfoForReconnect",
        REAL_NAME_INFO = "REAL_NAME_INFO", REAL_NAME_AUTH = "REAL_NAME_AUTH", REAL_NAME_AWARD = "REAL_NAME_AWARD",
        GET_VERSION_AWARD = "GET_VERSION_AWARD", CAN_GET_VERSION_AWARD = "CAN_GET_VERSION_AWARD", ACTIVITY_ID = "ACTIVITY_ID",
        SCOREINFO = "SCOREINFO", REQ_UNLOCK_REPLAY = "REQ_UNLOCK_REPLAY", REQ_TOTAL_SCORE_INFO = "REQ_TOTAL_SCORE_INFO",
        REQ_UNLOCK_TOTAL_SCORE_INFO = "REQ_UNLOCK_TOTAL_SCORE_INFO", LONG_RECORD = "LONG_RECORD", LONG_RECORD_DETAIL = "LONG_RECORD_DETAIL",
        LONG_RECORD_REPLAY = "LONG_RECORD_REPLAY", QUICK_USERS_INFO = "QUICK_USERS_INFO",
        LONG_RECORD_TOTAL_SCORE = "LONG_RECORD_TOTAL_SCORE", LONG_RECORD_UNLOCK_REPLAY = "LONG_RECORD_UNLOCK_REPLAY",
        LONG_RECORD_UNLOCK_INFO = "LONG_RECORD_UNLOCK_INFO", GetFreeGoldAward = "GetFreeGoldAward", GetFreeBeanAward = "GetFreeBeanAward",
        FEEDBACK_CONFIG = "FEEDBACK_CONFIG", FEEDBACK_COMMIT = "FEEDBACK_COMMIT", HttpServerInfoForExtend = "HttpServerInfoForExtend",
        HttpBindAccount = "HttpBindAccount", HttpCheckAccount = "HttpCheckAccount", GetShareBaseUrl = "GetShareBaseUrl",
        SaveCache = "SaveCache", GetAppGuideCoin = "GetAppGuideCoin", GetAppGuideInfo = "GetAppGuideInfo",
        GetAppGuideAward = "GetAppGuideAward", GetAppGuideDayAward = "GetAppGuideDayAward", GetAppGuideRegAward = "GetAppGuideRegAward",
        GetGroupInfo = "GetGroupInfo", CHECKOUTUPDATE = "CHECKOUTUPDATE", SendIdfa = "SendIdfa", SelectAvatar = "SelectAvatar",
        SEE_MY_RECORD = "SEE_MY_RECORD", HttpShopBuy = "HttpShopBuy", PREPAY = "PREPAY", CHECK_PAYRESULT = "CHECK_PAYRESULT",
        HttpIosPurchaseCallBack = "HttpIosPurchaseCallBack", HttpGoldHistoryRecord = "HttpGoldHistoryRecord", Logout = "Logout",
        VIDEO_AWARD = "VIDEO_AWARD", HTTP_CONFIG = "HTTP_CONFIG", HTTP_EXCHANGE_CONFIG = "HTTP_EXCHANGE_CONFIG",
        HTTP_EXCHANGE_INFO = "HTTP_EXCHANGE_INFO", HTTP_VOUCHER_EXCHANGE = "HTTP_VOUCHER_EXCHANGE",
        APP_DAILY_SIGNIN_INFO = "APP_DAILY_SIGNIN_INFO", APP_DAILY_SIGNIN_GET_REWARD = "APP_DAILY_SIGNIN_GET_REWARD",
        GET_NEW_USER_AWARD_INFO = "GET_NEW_USER_AWARD_INFO", GET_NEW_USER_AWARD = "GET_NEW_USER_AWARD", GET_CODE = "GET_CODE",
        HTTP_RUN_MSG_GET = "HTTP_RUN_MSG_GET", APP_BOARD_GET = "APP_BOARD_GET", APP_BOARD_AWARD = "APP_BOARD_AWARD",
        CANCEL_DESTROT_ACCOUNT = "CANCEL_DESTROT_ACCOUNT", DEVICE_TOKEN = "DEVICE_TOKEN", GifePackage = "GifePackage",
        TICKET_FRIST_BUY = "TICKET_FRIST_BUY", GetClothInfo = "GetClothInfo", TicketExchangeAvoid = "TicketExchangeAvoid",
        TicketFreeExchange = "TicketFreeExchange", TicketExchangeBean = "TicketExchangeBean", SetDeskBgChange = "SetDeskBgChange",
        SET_CLOTH = "SET_CLOTH", BUY_CLOTH = "BUY_CLOTH", EXCHANGE_CARNING_REWARD = "EXCHANGE_CARNING_REWARD",
        GET_MINI_UID = "GET_MINI_UID", TICKET_TO_BEAN = "TICKET_TO_BEAN", GetCarnivalInfo = "GetCarnivalInfo",
        GOLD_TO_BEAN = "GOLD_TO_BEAN", TICKET_FREE_EXCHANGE_COIN = "TICKET_FREE_EXCHANGE_COIN",
        TICKET_FREE_EXCHANGE_BEAN = "TICKET_FREE_EXCHANGE_BEAN", COIN_FREE_EXCHANGE_BEAN = "COIN_FREE_EXCHANGE_BEAN",
        CarnivalSign = "CarnivalSign", CarnivalRecord = "CarnivalRecord", CarnivalGetReward = "CarnivalGetReward",
        CarnivalRewardHistory = "CarnivalRewardHistory", CarnivalExchangeInfo = "CarnivalExchangeInfo",
        CarnivalGetUserInfo = "CarnivalGetUserInfo", CarnivalDrawDone = "CarnivalDrawDone", GetCommonActivity = "GetCommonActivity",
        GetFreeLifeAward = "GetFreeLifeAward", GetBeanReliefAward = "GetBeanReliefAward", CarnivalGetTaskInfo = "CarnivalGetTaskInfo",
        CarnivalTaskGetUserInfo = "CarnivalTaskGetUserInfo", CarnivalCombine = "CarnivalCombine",
        CarnivalCombineUserInfo = "CarnivalCombineUserInfo", SyncAppleWeixinUserInfo = "SyncAppleWeixinUserInfo",
        SetDefaultSkin = "SetDefaultSkin", LaunchConfig = "LaunchConfig", NobleInfo = "NobleInfo", NobleReward = "NobleReward",
        BlessInfo = "BlessInfo", GETCARDINFO = "GETCARDINFO", GET_USER_ITEMS = "GET_USER_ITEMS", GET_CITY_FROM_SVR = "GET_CITY_FROM_SVR",
        BUY_GPS_USE_TICKET = "BUY_GPS_USE_TICKET", BUY_ROUND_GPS = "BUY_ROUND_GPS", GET_CITYBYQQ = "GET_CITYBYQQ",
        REQ_GEO_LOCATION = "REQ_GEO_LOCATION";

    /// <summary>A reward behind it would be lost: asked again until answered.</summary>
    public static bool IsMsgNeedRetry(string msg) => msg is VIDEO_AWARD or APP_DAILY_SIGNIN_GET_REWARD;
}
