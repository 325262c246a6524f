namespace Lumora.Client.Platform;

/// <summary>One method per analytics event; each sends its arguments unchanged. The other files name what these values mean.</summary>
public static partial class Statistic
{
    // ---- videos ----

    public static void RewardVideoRetry() => Send(StatisticEnum.REWARD_VIDEO_RERTY);

    public static void RewardVideoCancel() => Send(StatisticEnum.REWARD_VIDEO_CANCEL);

    public static void ClickVideoReward() => Send(StatisticEnum.CLICK_VIDEO_REWARD);

    public static void GetVideoReward() => Send(StatisticEnum.GET_VIDEO_REWARD);

    // ---- login and coin matches ----

    public static void EnterLoginView() => Send(StatisticEnum.EnterLoginView);

    public static void StartLogin(string value1) => Send(StatisticEnum.StartLogin, value1);

    public static void LoginResult(string value1) => Send(StatisticEnum.LoginResult, value1);

    public static void LegalWindow(string value1) => Send(StatisticEnum.LegalWindow, value1);

    public static void LegalCheckBox() => Send(StatisticEnum.LegalCheckBox);

    public static void GoldStartMatch(string value1, string value2) => Send(StatisticEnum.GoldStartMatch, value1, value2);

    public static void GoldStart(string value1, string value2) => Send(StatisticEnum.GoldStart, value1, value2);

    public static void GoldEnd(string value1, string value2) => Send(StatisticEnum.GoldEnd, value1, value2);

    public static void GoldAgain(string value1, string value2) => Send(StatisticEnum.GoldAgain, value1, value2);

    [CalledByPatches]
    public static void GoldStartClick(string value1, string value2) => Send(StatisticEnum.GoldStartClick, value1, value2);

    // ---- clicks in the lobby and at the table ----

    public static void HallSelectGame(string value1) => Send(StatisticEnum.HallSelectGame, value1);

    public static void HallEnterLevel(string value1) => Send(StatisticEnum.HallEnterLevel, value1);

    public static void HallSelectCategory(string value1) => Send(StatisticEnum.HallSelectCategory, value1);

    public static void HallClickCurrency(string value1) => Send(StatisticEnum.HallClickCurrency, value1);

    public static void HallClickItem(string value1) => Send(StatisticEnum.HallClickItem, value1);

    public static void HallCreateRoom(string value1) => Send(StatisticEnum.HallCreateRoom, value1);

    public static void CreateRoomLeftTab(string value1) => Send(StatisticEnum.CreateRoomLeftTab, value1);

    public static void CreateRoomCreate() => Send(StatisticEnum.CreateRoomCreate);

    public static void FriendRoomInvite() => Send(StatisticEnum.FriendRoomInvite);

    public static void MultyStart(string value1) => Send(StatisticEnum.MultyStart, value1);

    public static void GameClickAvatar(string value1, string value2, string value3) =>
        Send(StatisticEnum.GameClickAvatar, value1, value2, value3);

    public static void GameMenuClick(string value1) => Send(StatisticEnum.GameMenuClick, value1);

    public static void GameUIItemClick(string value1) => Send(StatisticEnum.GameUIItemClick, value1);

    public static void FinalResultClick(string value1) => Send(StatisticEnum.FinalResultClick, value1);

    [CalledByPatches]
    public static void MyInfoClick(string value1) => Send(StatisticEnum.MyInfoClick, value1);

    public static void CopyRoomId() => Send(StatisticEnum.CopyRoomId);

    public static void GetAppGuideAward(string value1) => Send(StatisticEnum.GetAppGuideAward, value1);

    public static void CheckAccount(string value1) => Send(StatisticEnum.CheckAccount, value1);

    public static void AppGuideShow(string value1) => Send(StatisticEnum.AppGuideShow, value1);

    public static void AppGuideClick(string value1) => Send(StatisticEnum.AppGuideClick, value1);

    public static void AppGuideAward(string value1) => Send(StatisticEnum.AppGuideAward, value1);

    public static void FriendRoomStart() => Send(StatisticEnum.FriendRoomStart);

    public static void FriendRoomReady() => Send(StatisticEnum.FriendRoomReady);

    public static void AppGuideHallClick(string value1) => Send(StatisticEnum.AppGuideHallClick, value1);

    public static void AppGuideViewClick(string value1) => Send(StatisticEnum.AppGuideViewClick, value1);

    [CalledByPatches]
    public static void AppGuideAwardClick(string value1) => Send(StatisticEnum.AppGuideAwardClick, value1);

    public static void AppGuideViewShow(string value1) => Send(StatisticEnum.AppGuideViewShow, value1);

    public static void ShopClickLeftTab(string value1) => Send(StatisticEnum.ShopClickLeftTab, value1);

    public static void ChatViewShow(string value1) => Send(StatisticEnum.ChatViewShow, value1);

    public static void ChatPlay(string value1) => Send(StatisticEnum.ChatPlay, value1);

    public static void OpenResetNickName(string value1) => Send(StatisticEnum.OpenResetNickName, value1);

    public static void CommitNickName(string value1) => Send(StatisticEnum.CommitNickName, value1);

    public static void OpenSelectAvatar(string value1) => Send(StatisticEnum.OpenSelectAvatar, value1);

    public static void UpdateAvatar(string value1) => Send(StatisticEnum.UpdateAvatar, value1);

    public static void SelectAvatar(string value1) => Send(StatisticEnum.SelectAvatar, value1);

    public static void AppGuideMiniAwardClick(string value1) => Send(StatisticEnum.AppGuideMiniAwardClick, value1);

    public static void AppGuideResultShow(string value1) => Send(StatisticEnum.AppGuideResultShow, value1);

    public static void AppGuideResultClick(string value1) => Send(StatisticEnum.AppGuideResultClick, value1);

    public static void AppGuideCaiShenShow(string value1) => Send(StatisticEnum.AppGuideCaiShenShow, value1);

    public static void AppGuideCaiShenClick(string value1) => Send(StatisticEnum.AppGuideCaiShenClick, value1);

    public static void HistoryRecordBtnClick() => Send(StatisticEnum.HistoryRecordBtnClick);

    public static void HistoryRecordShow() => Send(StatisticEnum.HistoryRecordShow);

    public static void KickUserClick(string value1) => Send(StatisticEnum.KickUserClick, value1);

    public static void KickUserErrClick() => Send(StatisticEnum.KickUserErrClick);

    public static void HallNoticeBtnClick(string value1) => Send(StatisticEnum.HallNoticeBtnClick, value1);

    public static void NoticeVersionShow(string value1) => Send(StatisticEnum.NoticeVersionShow, value1);

    public static void NoticeVersionClick(string value1) => Send(StatisticEnum.NoticeVersionClick, value1);

    public static void NoticeRealNameShow(string value1) => Send(StatisticEnum.NoticeRealNameShow, value1);

    public static void NoticeRealNameClick(string value1) => Send(StatisticEnum.NoticeRealNameClick, value1);

    public static void BaoyingShow() => Send(StatisticEnum.BaoyingShow);

    [CalledByPatches]
    public static void BaoyingClick() => Send(StatisticEnum.BaoyingClick);

    [CalledByPatches]
    public static void BaoyingPopShow() => Send(StatisticEnum.BaoyingPopShow);

    [CalledByPatches]
    public static void BaoyingPopClick(string value1) => Send(StatisticEnum.BaoyingPopClick, value1);

    [CalledByPatches]
    public static void UpgradeRound(string value1, string value2) => Send(StatisticEnum.UpgradeRound, value1, value2);

    public static void GoldBrokenBuy(string value1, string value2) => Send(StatisticEnum.GoldBrokenBuy, value1, value2);

    public static void GoldMaxLimitPop(string value1) => Send(StatisticEnum.GoldMaxLimitPop, value1);

    public static void LiuShuiBtnClick() => Send(StatisticEnum.LiuShuiBtnClick);

    public static void ChatInterEmoShow() => Send(StatisticEnum.ChatInterEmoShow);

    public static void ChatInterEmoUse(string value1, string value2, string value3) =>
        Send(StatisticEnum.ChatInterEmoUse, value1, value2, value3);

    public static void ChatInterEmoClick(string value1) => Send(StatisticEnum.ChatInterEmoClick, value1);

    public static void AlmsVideo(string value1) => Send(StatisticEnum.AlmsVideo, value1);

    public static void HallBigBtnClick(string value1) => Send(StatisticEnum.HallBigBtnClick, value1);

    // ---- windows and activities ----

    public static void ReliefPop(string value1, string value2, string value3, string value4) =>
        Send(StatisticEnum.ReliefPop, value1, value2, value3, value4);

    public static void ShopGoldClick(string value1, string value2, string value3, string value4) =>
        Send(StatisticEnum.ShopGoldClick, value1, value2, value3, value4);

    public static void ShopDemoClick(string value1, string value2, string value3, string value4) =>
        Send(StatisticEnum.ShopDemoClick, value1, value2, value3, value4);

    public static void NoticeVersion(string value1, string value2) => Send(StatisticEnum.NoticeVersion, value1, value2);

    public static void RealName(string value1, string value2) => Send(StatisticEnum.RealName, value1, value2);

    public static void SettingClick(string value1, string value2, string value3) =>
        Send(StatisticEnum.SettingClick, value1, value2, value3);

    public static void AppTaskAward(string value1, string value2, string value3) =>
        Send(StatisticEnum.AppTaskAward, value1, value2, value3);

    public static void Sign(string value1, string value2, string value3, string value4, string value5) =>
        Send(StatisticEnum.Sign, value1, value2, value3, value4, value5);

    [CalledByPatches]
    public static void NewHallGuide(string value1, string value2) => Send(StatisticEnum.NewHallGuide, value1, value2);

    public static void NewHallClick(string value1) => Send(StatisticEnum.NewHallClick, value1);

    public static void NewHallMoreCategory(string value1) => Send(StatisticEnum.NewHallMoreCategory, value1);

    public static void NoviceWelfare(string value1, string value2) => Send(StatisticEnum.NoviceWelfare, value1, value2);

    public static void Logout(string value1, string value2, string value3) => Send(StatisticEnum.Logout, value1, value2, value3);

    public static void SettingTs(string value1, string value2) => Send(StatisticEnum.SettingTs, value1, value2);

    public static void BigWinShare(string value1, string? value2) => Send(StatisticEnum.BigWinShare, value1, value2);

    public static void NewResultDetailPop(string value1, string value2, string value3) =>
        Send(StatisticEnum.NewResultDetailPop, value1, value2, value3);

    public static void ShowGameRule(int value1, int value2) => Send(StatisticEnum.ShowGameRule, value1, value2);

    public static void OperateGameRule(int value1, int value2) => Send(StatisticEnum.OperateGameRule, value1, value2);

    public static void NewRoleInfo(string value1, string value2, string value3) => Send(StatisticEnum.NewRoleInfo, value1, value2, value3);

    public static void ClickTingBtn(string value1) => Send(StatisticEnum.ClickTingBtn, value1);

    public static void MatchTaskClick(int value1, int value2, int value3) => Send(StatisticEnum.MatchTaskClick, value1, value2, value3);

    public static void WelfareCenter(int value1, int value2, int value3) => Send(StatisticEnum.WelfareCenter, value1, value2, value3);

    public static void TimedOnlineReward(int value1, int value2, int value3) =>
        Send(StatisticEnum.TimedOnlineReward, value1, value2, value3);

    public static void FriendHallClick(int value1, int value2, int value3) => Send(StatisticEnum.FriendHallClick, value1, value2, value3);

    public static void CzmjFanClick(int value1, int value2) => Send(StatisticEnum.CzmjFanClick, value1, value2);

    public static void HallAbBtnClick(int value1, int value2) => Send(StatisticEnum.HallAbBtnClick, value1, value2);

    public static void RequestNotificationAuth(string value1, string value2)
    {
        if (CarnivalMgr.Instance.carnivalInfo != null)
            Send(StatisticEnum.RequestNotificationAuth, value1, value2);
    }

    public static void NotificationClick() => Send(StatisticEnum.NotificationClick);

    public static void FirePowerBuy(int value1, int value2) => Send(StatisticEnum.FirePowerBuy, value1, value2);

    public static void PassHu(int value1, int value2, int value3, int value4) => Send(StatisticEnum.PassHu, value1, value2, value3, value4);

    public static void NewPlayerBuy(int value1, int value2, int value3) => Send(StatisticEnum.NewPlayersBuy, value1, value2, value3);

    public static void CustomAndRepaire(int value1, int value2) => Send(StatisticEnum.CustomAndRepair, value1, value2);

    public static void LoginFlow(int value1, int value2) => Send(StatisticEnum.LoginFlow, value1, value2);

    public static void ShopTicketClick(string value1, string value2, string value3, string value4) =>
        Send(StatisticEnum.ShopTicketClick, value1, value2, value3, value4);

    public static void Carnival(int value1, int value2, int value3) => Send(StatisticEnum.Carnival, value1, value2, value3);

    [CalledByPatches]
    public static void HallZpwxhGuide(string value1) => Send(StatisticEnum.HallZpwxhGuide, value1);

    public static void PurcahseState(int value1) => Send(StatisticEnum.PurcahseState, value1);

    public static void CarnivalTaskAction(string value1, string value2, string value3) =>
        Send(StatisticEnum.CarnivalTask, value1, value2, value3);

    public static void NewSkinAction(string value1, string value2, string value3) => Send(StatisticEnum.NewSkin, value1, value2, value3);

    public static void NewSkinBuyAction(string value1, string value2, string value3, string value4, string value5) =>
        Send(StatisticEnum.NewSkinBuy, value1, value2, value3, value4, value5);

    public static void NewSkinExpireAction(string value1, string value2, string value3) =>
        Send(StatisticEnum.NewSkinExpire, value1, value2, value3);

    public static void FridayNightAction(string value1, string value2, string value3, string value4, string value5)
    {
        if (CarnivalMgr.Instance.carnivalInfo is { } period)
            Send(StatisticEnum.FridayNight, value1, value2, value3, value4, value5, $"{period.fid}");
    }

    public static void HallActivityAction(string value1, string value2, string value3) =>
        Send(StatisticEnum.HallActivity, value1, value2, value3);

    public static void UserInfoInRoomAction(string value1, string value2, string value3) =>
        Send(StatisticEnum.UserInfoInRoom, value1, value2, value3);

    // ---- resources and purchases ----

    public static void ABCalcMd5Failed(string value1) => Send(StatisticEnum.ABMd5CalcFailed, value1);

    public static void IosPaySuccessEvent(string value1, string value2, string value3, string value4, string value5) =>
        Send(StatisticEnum.IOSPaySuccess, value1, value2, value3, value4, value5);
}
