/*
 * Turns what happens in the client into analytics events: a method here pairs the caller's values
 * with one StatisticEnum member and passes both to Send. Values count by position, so the order of
 * arguments is part of an event's format, and swapping two strings or two ints still compiles.
 * Wrappers such as ShopCoinTab and SkinPurchased choose many of the codes and call in here with
 * them. RequestNotificationAuth and FridayNightAction look at CarnivalMgr first and may send
 * nothing; the other methods have no condition and keep no state.
 */
namespace Lumora.Client.Platform;

/// <summary>One method per analytics event; each sends its arguments unchanged. The other files name the codes.</summary>
public static partial class Statistic
{
    // ---- videos ----

    public static void RewardVideoRetry() => Send(StatisticEnum.REWARD_VIDEO_RERTY);

    public static void RewardVideoCancel() => Send(StatisticEnum.REWARD_VIDEO_CANCEL);

    public static void ClickVideoReward() => Send(StatisticEnum.CLICK_VIDEO_REWARD);

    public static void GetVideoReward() => Send(StatisticEnum.GET_VIDEO_REWARD);

    // ---- login and coin matches ----

    public static void EnterLoginView() => Send(StatisticEnum.EnterLoginView);

    public static void StartLogin(string kind) => Send(StatisticEnum.StartLogin, kind);

    /// <summary>
    /// The outcome arrives as text that the caller has already encoded; no bool is converted here.
    /// </summary>
    public static void LoginResult(string succeeded) => Send(StatisticEnum.LoginResult, succeeded);

    public static void LegalWindow(string answer) => Send(StatisticEnum.LegalWindow, answer);

    public static void LegalCheckBox() => Send(StatisticEnum.LegalCheckBox);

    /// <summary>
    /// Category comes before server in the coin-match events. Both are strings, so exchanged
    /// arguments would compile and land in each other's position.
    /// </summary>
    public static void GoldStartMatch(string category, string serverId) => Send(StatisticEnum.GoldStartMatch, category, serverId);

    public static void GoldStart(string category, string serverId) => Send(StatisticEnum.GoldStart, category, serverId);

    public static void GoldEnd(string category, string serverId) => Send(StatisticEnum.GoldEnd, category, serverId);

    public static void GoldAgain(string category, string serverId) => Send(StatisticEnum.GoldAgain, category, serverId);

    /// <summary>
    /// The attribute marks methods that patches call, so a lack of ordinary callers does not prove
    /// one unused. Keep the name and the parameter list when editing.
    /// </summary>
    [CalledByPatches]
    public static void GoldStartClick(string category, string serverId) => Send(StatisticEnum.GoldStartClick, category, serverId);

    // ---- clicks in the lobby and at the table ----

    public static void HallSelectGame(string button) => Send(StatisticEnum.HallSelectGame, button);

    public static void HallEnterLevel(string level) => Send(StatisticEnum.HallEnterLevel, level);

    public static void HallSelectCategory(string game) => Send(StatisticEnum.HallSelectCategory, game);

    public static void HallClickCurrency(string button) => Send(StatisticEnum.HallClickCurrency, button);

    public static void HallClickItem(string button) => Send(StatisticEnum.HallClickItem, button);

    public static void HallCreateRoom(string button) => Send(StatisticEnum.HallCreateRoom, button);

    public static void CreateRoomLeftTab(string game) => Send(StatisticEnum.CreateRoomLeftTab, game);

    public static void CreateRoomCreate() => Send(StatisticEnum.CreateRoomCreate);

    public static void FriendRoomInvite() => Send(StatisticEnum.FriendRoomInvite);

    public static void MultyStart(string players) => Send(StatisticEnum.MultyStart, players);

    /// <summary>
    /// Takes the same three values in the same order as UserInfoInRoomAction, but under its own
    /// code.
    /// </summary>
    public static void GameClickAvatar(string action, string own, string extra) => Send(StatisticEnum.GameClickAvatar, action, own, extra);

    public static void GameMenuClick(string button) => Send(StatisticEnum.GameMenuClick, button);

    public static void GameUIItemClick(string button) => Send(StatisticEnum.GameUIItemClick, button);

    public static void FinalResultClick(string button) => Send(StatisticEnum.FinalResultClick, button);

    [CalledByPatches]
    public static void MyInfoClick(string button) => Send(StatisticEnum.MyInfoClick, button);

    public static void CopyRoomId() => Send(StatisticEnum.CopyRoomId);

    public static void GetAppGuideAward(string code) => Send(StatisticEnum.GetAppGuideAward, code);

    public static void CheckAccount(string action) => Send(StatisticEnum.CheckAccount, action);

    /// <summary>
    /// The registration page and the awards page both send "2" here; the AppGuideViewShow that
    /// follows tells them apart with "1" and "2".
    /// </summary>
    public static void AppGuideShow(string page) => Send(StatisticEnum.AppGuideShow, page);

    /// <summary>
    /// "1" comes from the lobby and is followed by AppGuideHallClick. "2" is sent both for
    /// registering and for the weekly award, so the AppGuideViewClick after it is needed to
    /// separate them: "1" for the former, "2" for the latter.
    /// </summary>
    public static void AppGuideClick(string button) => Send(StatisticEnum.AppGuideClick, button);

    public static void AppGuideAward(string award) => Send(StatisticEnum.AppGuideAward, award);

    public static void FriendRoomStart() => Send(StatisticEnum.FriendRoomStart);

    public static void FriendRoomReady() => Send(StatisticEnum.FriendRoomReady);

    /// <summary>
    /// Second half of MiniProgramInLobby: AppGuideClick("1") goes first, then this event adds which
    /// award is due.
    /// </summary>
    public static void AppGuideHallClick(string awardDue) => Send(StatisticEnum.AppGuideHallClick, awardDue);

    /// <summary>
    /// "1" registers, "2" takes the weekly award, "3" the other award and "4" closes the window.
    /// MiniProgramClosed sends this event alone, without an AppGuideClick.
    /// </summary>
    public static void AppGuideViewClick(string button) => Send(StatisticEnum.AppGuideViewClick, button);

    [CalledByPatches]
    public static void AppGuideAwardClick(string button) => Send(StatisticEnum.AppGuideAwardClick, button);

    public static void AppGuideViewShow(string page) => Send(StatisticEnum.AppGuideViewShow, page);

    /// <summary>
    /// Goes out before the detailed event of the opened tab: ShopCoinTab sends "1" here, then
    /// ShopGoldClick with action "1" and the source.
    /// </summary>
    public static void ShopClickLeftTab(string tab) => Send(StatisticEnum.ShopClickLeftTab, tab);

    public static void ChatViewShow(string tab) => Send(StatisticEnum.ChatViewShow, tab);

    public static void ChatPlay(string id) => Send(StatisticEnum.ChatPlay, id);

    public static void OpenResetNickName(string allowed) => Send(StatisticEnum.OpenResetNickName, allowed);

    public static void CommitNickName(string allowed) => Send(StatisticEnum.CommitNickName, allowed);

    public static void OpenSelectAvatar(string tab) => Send(StatisticEnum.OpenSelectAvatar, tab);

    public static void UpdateAvatar(string action) => Send(StatisticEnum.UpdateAvatar, action);

    public static void SelectAvatar(string avatar) => Send(StatisticEnum.SelectAvatar, avatar);

    /// <summary>
    /// MiniProgramCoins sends "1" when the player confirmed and "2" when not.
    /// </summary>
    public static void AppGuideMiniAwardClick(string answer) => Send(StatisticEnum.AppGuideMiniAwardClick, answer);

    public static void AppGuideResultShow(string outcome) => Send(StatisticEnum.AppGuideResultShow, outcome);

    public static void AppGuideResultClick(string outcome) => Send(StatisticEnum.AppGuideResultClick, outcome);

    public static void AppGuideCaiShenShow(string offer) => Send(StatisticEnum.AppGuideCaiShenShow, offer);

    public static void AppGuideCaiShenClick(string offer) => Send(StatisticEnum.AppGuideCaiShenClick, offer);

    public static void HistoryRecordBtnClick() => Send(StatisticEnum.HistoryRecordBtnClick);

    public static void HistoryRecordShow() => Send(StatisticEnum.HistoryRecordShow);

    public static void KickUserClick(string signsInAgain) => Send(StatisticEnum.KickUserClick, signsInAgain);

    public static void KickUserErrClick() => Send(StatisticEnum.KickUserErrClick);

    public static void HallNoticeBtnClick(string button) => Send(StatisticEnum.HallNoticeBtnClick, button);

    public static void NoticeVersionShow(string button) => Send(StatisticEnum.NoticeVersionShow, button);

    public static void NoticeVersionClick(string button) => Send(StatisticEnum.NoticeVersionClick, button);

    public static void NoticeRealNameShow(string button) => Send(StatisticEnum.NoticeRealNameShow, button);

    public static void NoticeRealNameClick(string button) => Send(StatisticEnum.NoticeRealNameClick, button);

    public static void BaoyingShow() => Send(StatisticEnum.BaoyingShow);

    [CalledByPatches]
    public static void BaoyingClick() => Send(StatisticEnum.BaoyingClick);

    [CalledByPatches]
    public static void BaoyingPopShow() => Send(StatisticEnum.BaoyingPopShow);

    [CalledByPatches]
    public static void BaoyingPopClick(string button) => Send(StatisticEnum.BaoyingPopClick, button);

    /// <summary>
    /// The neutral parameter names reflect that the calling patch decides what the two values mean;
    /// nothing is checked here.
    /// </summary>
    [CalledByPatches]
    public static void UpgradeRound(string value1, string value2) => Send(StatisticEnum.UpgradeRound, value1, value2);

    /// <summary>
    /// The action is "1" for the window shown, "2" for an exchange, "3" for a purchase, "4" for a
    /// move to a lower room and "5" for closing. Of the Broke wrappers only BrokeExchangeShown
    /// fills the offer, with "2"; the others pass an empty string to keep the position.
    /// </summary>
    public static void GoldBrokenBuy(string action, string offer) => Send(StatisticEnum.GoldBrokenBuy, action, offer);

    public static void GoldMaxLimitPop(string action) => Send(StatisticEnum.GoldMaxLimitPop, action);

    public static void LiuShuiBtnClick() => Send(StatisticEnum.LiuShuiBtnClick);

    public static void ChatInterEmoShow() => Send(StatisticEnum.ChatInterEmoShow);

    public static void ChatInterEmoUse(string emotion, string count, string member) =>
        Send(StatisticEnum.ChatInterEmoUse, emotion, count, member);

    public static void ChatInterEmoClick(string button) => Send(StatisticEnum.ChatInterEmoClick, button);

    public static void AlmsVideo(string action) => Send(StatisticEnum.AlmsVideo, action);

    public static void HallBigBtnClick(string button) => Send(StatisticEnum.HallBigBtnClick, button);

    // ---- windows and activities ----

    public static void ReliefPop(string action, string kind, string offer, string result) =>
        Send(StatisticEnum.ReliefPop, action, kind, offer, result);

    /// <summary>
    /// Action "1" is the opened tab and carries only the source; "2" concerns a product. Its result
    /// is "3" for a pressed card, otherwise an Outcome code for paid or declined. Pressing product
    /// 12 from source "5" sends "2", "5", "12", "3".
    /// </summary>
    public static void ShopGoldClick(string action, string source, string product, string result) =>
        Send(StatisticEnum.ShopGoldClick, action, source, product, result);

    /// <summary>
    /// Has the positions of ShopGoldClick, for diamonds: ShopProductPressed picks it for
    /// ShopItemType.Diamond, and ShopExchangeDeclined when forDiamonds is true.
    /// </summary>
    public static void ShopDemoClick(string action, string source, string product, string result) =>
        Send(StatisticEnum.ShopDemoClick, action, source, product, result);

    public static void NoticeVersion(string action, string result) => Send(StatisticEnum.NoticeVersion, action, result);

    public static void RealName(string action, string result) => Send(StatisticEnum.RealName, action, result);

    public static void SettingClick(string action, string button, string result) =>
        Send(StatisticEnum.SettingClick, action, button, result);

    public static void AppTaskAward(string task, string game, string coins) => Send(StatisticEnum.AppTaskAward, task, game, coins);

    /// <summary>
    /// Button is "1" for a single claim, "2" for a doubled one and "4" when nothing was due and the
    /// player goes on to a game. A doubled claim on day 3 sends the click action, "3", "2", the
    /// success outcome and an empty extra; breaking off the video changes only the outcome.
    /// </summary>
    public static void Sign(string action, string day, string button, string result, string extra) =>
        Send(StatisticEnum.Sign, action, day, button, result, extra);

    [CalledByPatches]
    public static void NewHallGuide(string value1, string value2) => Send(StatisticEnum.NewHallGuide, value1, value2);

    public static void NewHallClick(string button) => Send(StatisticEnum.NewHallClick, button);

    public static void NewHallMoreCategory(string button) => Send(StatisticEnum.NewHallMoreCategory, button);

    /// <summary>
    /// The day depends on the action: the number of days reached when the window is shown, the day
    /// being claimed on a click.
    /// </summary>
    public static void NoviceWelfare(string action, string day) => Send(StatisticEnum.NoviceWelfare, action, day);

    public static void Logout(string action, string answer, string stage) => Send(StatisticEnum.Logout, action, answer, stage);

    public static void SettingTs(string setting, string state) => Send(StatisticEnum.SettingTs, setting, state);

    /// <summary>
    /// The button may be null and is handed to Send as it is.
    /// </summary>
    public static void BigWinShare(string action, string? button) => Send(StatisticEnum.BigWinShare, action, button);

    public static void NewResultDetailPop(string seat, string outcome, string game) =>
        Send(StatisticEnum.NewResultDetailPop, seat, outcome, game);

    /// <summary>
    /// Source comes first and game second, while OperateGameRule puts the game first. Both take two
    /// ints, so the compiler does not notice a mix-up.
    /// </summary>
    public static void ShowGameRule(int source, int game) => Send(StatisticEnum.ShowGameRule, source, game);

    public static void OperateGameRule(int game, int action) => Send(StatisticEnum.OperateGameRule, game, action);

    public static void NewRoleInfo(string action, string button, string result) => Send(StatisticEnum.NewRoleInfo, action, button, result);

    public static void ClickTingBtn(string button) => Send(StatisticEnum.ClickTingBtn, button);

    public static void MatchTaskClick(int action, int button, int result) => Send(StatisticEnum.MatchTaskClick, action, button, result);

    /// <summary>
    /// Action 1 is the window shown, 2 a choice in it or in the lobby. Activity 1 is the lobby
    /// entry; 2 to 5 are WelfareActivity numbers. Result is 1 for granted, 2 for not granted and
    /// None where nothing was claimed, so a granted relief gives 2, 4, 1.
    /// </summary>
    public static void WelfareCenter(int action, int activity, int result) => Send(StatisticEnum.WelfareCenter, action, activity, result);

    /// <summary>
    /// With action 2, button 1 is the lobby entry, 3 the first claim, 4 a later claim and 5 the
    /// reminder. The OnlineReward wrappers fill the result only for the reminder: 1 when allowed, 2
    /// when not.
    /// </summary>
    public static void TimedOnlineReward(int action, int button, int result) =>
        Send(StatisticEnum.TimedOnlineReward, action, button, result);

    public static void FriendHallClick(int action, int button, int result) => Send(StatisticEnum.FriendHallClick, action, button, result);

    public static void CzmjFanClick(int action, int button) => Send(StatisticEnum.CzmjFanClick, action, button);

    public static void HallAbBtnClick(int way, int game) => Send(StatisticEnum.HallAbBtnClick, way, game);

    /// <summary>Counted only while there is a carnival.</summary>
    public static void RequestNotificationAuth(string answer, string occasion)
    {
        // Here carnivalInfo serves only as a switch; unlike FridayNightAction, the event does not
        // say which carnival it belongs to.
        if (CarnivalMgr.Instance.carnivalInfo != null)
            Send(StatisticEnum.RequestNotificationAuth, answer, occasion);
    }

    public static void NotificationClick() => Send(StatisticEnum.NotificationClick);

    /// <summary>
    /// Step is an OfferStep number: 1 shown, 2 ordered, 3 paid. Product 7 taken all the way gives
    /// (1, 7), (2, 7) and (3, 7).
    /// </summary>
    public static void FirePowerBuy(int step, int product) => Send(StatisticEnum.FirePowerBuy, step, product);

    /// <summary>
    /// Four ints of unlike meaning stand side by side, so naming them at the call guards against a
    /// silent exchange.
    /// </summary>
    public static void PassHu(int passedWins, int serverId, int wildTiles, int outcome) =>
        Send(StatisticEnum.PassHu, passedWins, serverId, wildTiles, outcome);

    /// <summary>
    /// Uses the steps of FirePowerBuy; currency is 1 for beans and 2 otherwise. The enum member is
    /// NewPlayersBuy, so a text search for the method's name misses it.
    /// </summary>
    public static void NewPlayerBuy(int step, int product, int currency) => Send(StatisticEnum.NewPlayersBuy, step, product, currency);

    /// <summary>
    /// Button comes before action, the reverse of CzmjFanClick. The enum member lacks the final "e"
    /// of the method's name.
    /// </summary>
    public static void CustomAndRepaire(int button, int action) => Send(StatisticEnum.CustomAndRepair, button, action);

    public static void LoginFlow(int step, int repairType) => Send(StatisticEnum.LoginFlow, step, repairType);

    /// <summary>
    /// Has the positions of ShopGoldClick. ShopTicketsOrdered encodes in the result whether the
    /// order was paid, while a mere press of the card sends "3".
    /// </summary>
    public static void ShopTicketClick(string action, string source, string product, string result) =>
        Send(StatisticEnum.ShopTicketClick, action, source, product, result);

    public static void Carnival(int action, int button, int result) => Send(StatisticEnum.Carnival, action, button, result);

    [CalledByPatches]
    public static void HallZpwxhGuide(string value1) => Send(StatisticEnum.HallZpwxhGuide, value1);

    /// <summary>
    /// PaymentConfirmed sends state 2.
    /// </summary>
    public static void PurcahseState(int state) => Send(StatisticEnum.PurcahseState, state);

    /// <summary>
    /// The page leads and the action follows, whereas NewSkinAction and HallActivityAction begin
    /// with the action.
    /// </summary>
    public static void CarnivalTaskAction(string page, string action, string extra) =>
        Send(StatisticEnum.CarnivalTask, page, action, extra);

    /// <summary>
    /// Skin encodes the SkinAction with Code and formats the two numbers, so kind 3 and item 20
    /// arrive as "3" and "20".
    /// </summary>
    public static void NewSkinAction(string action, string kind, string item) => Send(StatisticEnum.NewSkin, action, kind, item);

    /// <summary>
    /// Action "1" shows the purchase, "2" closes it and "3" buys. Owned is "2" when the item's
    /// canUse is true, "1" when it is not or there is no item, and "4" from SkinShopFromNotice.
    /// Buying item 20, not yet owned, at its second price and with enough money sends "3", "1",
    /// "2", "1", "20".
    /// </summary>
    public static void NewSkinBuyAction(string action, string owned, string price, string result, string item) =>
        Send(StatisticEnum.NewSkinBuy, action, owned, price, result, item);

    /// <summary>
    /// Action "1" is the notice shown, "2" an answer without renewal and "3" a renewal; the
    /// SkinExpiry wrappers put NoText in both extras.
    /// </summary>
    public static void NewSkinExpireAction(string action, string extra1, string extra2) =>
        Send(StatisticEnum.NewSkinExpire, action, extra1, extra2);

    /// <summary>Counted for the present carnival; without one there is nothing to count.</summary>
    public static void FridayNightAction(string button, string codeOutcome, string own, string level, string step)
    {
        // The pattern reads carnivalInfo once, so the null test and the fid use the same object.
        // The fid goes sixth, after the five arguments.
        if (CarnivalMgr.Instance.carnivalInfo is { } period)
            Send(StatisticEnum.FridayNight, button, codeOutcome, own, level, step, $"{period.fid}");
    }

    /// <summary>
    /// The SkinNews wrappers send "1" for shown, "2" for closed and "3" for followed.
    /// </summary>
    public static void HallActivityAction(string action, string extra1, string extra2) =>
        Send(StatisticEnum.HallActivity, action, extra1, extra2);

    public static void UserInfoInRoomAction(string action, string own, string extra) =>
        Send(StatisticEnum.UserInfoInRoom, action, own, extra);

    // ---- resources and purchases ----

    public static void ABCalcMd5Failed(string bundle) => Send(StatisticEnum.ABMd5CalcFailed, bundle);

    /// <summary>
    /// Only the order tells these five strings apart, so a new value belongs at the end.
    /// </summary>
    public static void IosPaySuccessEvent(string uid, string stage, string id, string product, string pack) =>
        Send(StatisticEnum.IOSPaySuccess, uid, stage, id, product, pack);
}
