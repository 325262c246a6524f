using System.Numerics;
using SkiaSharp;

namespace Lumora.Client.TableUi;

/// <summary>
/// The elements' operations, under the names by which code that is downloaded later knows them. Each only leads on. Code in this
/// repository calls the element itself.
/// </summary>
public partial class GameUIView
{
    // ---- chat ----

    public void OnTapChatBubble() => TouchItem();

    public void ShowInput(long uid, string text, int bubbleId) => chat.ShowInput(uid, text, bubbleId);

    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) =>
        chat.ShowChat(uid, type, id, targetUid, num, bubbleId);

    public void ShowChatBubble(Direction dir, string des, int bubbleId, float time, bool needShowDot) =>
        chat.ShowChatBubble(dir, des, bubbleId, time, needShowDot);

    public void OnVoiceBase64(string value) => voice.OnVoiceBase64(value);

    public void OnBase64ToMp3(string path) => Log.Debug($"语音文件路径：{path}");

    public void PlayVoice(SoundClip clip) => voice.PlayVoice(clip);

    public void PlayVoice(byte[] bytes) => voice.PlayVoice(bytes);

    public void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId) =>
        voice.ShowVoiceChat(direction, text, seconds, bubbleId);

    public void HideVoiceChat(Direction direction) => voice.HideVoiceChat(direction);

    // ---- the location check ----

    public void CheckGPS(bool myJoin) => location.CheckGPS();

    public void HideGPS() => location.HideGPS();

    public void ShowGPS() => location.ShowGPS();

    public static bool GetIsGpsTest() => LocationCheck.GetIsGpsTest();

    public void UpdateRoundCardNum() => location.UpdateRoundCardNum();

    public void OnShowGPSNewMap(int e) => location.OnShowGPSNewMap(e);

    public void PopGpsTest() => locationTest.PopGpsTest();

    public void ShowGpsWarning() => locationTest.ShowGpsWarning();

    public void ShowGpsTestHint() => locationTest.ShowGpsTestHint();

    public void ShowGPSUseTip(bool success) => location.ShowGPSUseTip(success);

    public void ReportGps(bool isGpsTest) => location.positionOnEntry.ReportGps(isGpsTest);

    public void GetCityFromThird() => location.positionOnEntry.GetCityFromThird();

    // ---- before the match, and the round's number ----

    public string GetOwnerName() => WaitingRoom.GetOwnerName();

    public List<Dictionary<string, object?>> GetPlayerList() => WaitingRoom.GetPlayerList();

    public void UpdateRoundBtn() => roundCountGroup.Refresh();

    public void ShowStartTips(string text, float pos) => startTips.ShowStartTips(text, pos);

    public void HideStartTips() => startTips.HideStartTips();

    // ---- after a round ----

    public void ShowStartBtn(int time) => roundEnd.ShowStartBtn(time);

    public void HideStartBtn() => roundEnd.HideStartBtn();

    /// <summary>The same step, under the name that the entry into a friend room or a replay uses.</summary>
    public void HideStarBtn() => roundEnd.HideStartBtn();

    public void ShowChangeDesk() => roundEnd.ShowChangeDesk();

    public void HideChangeDeskBtn() => roundEnd.HideChangeDeskBtn();

    public void ShowLeaveBtn() => roundEnd.ShowLeaveBtn();

    public void HideLeaveBtn() => roundEnd.HideLeaveBtn();

    // ---- leaving while the others play ----

    public bool HasXueZhanHu
    {
        get => earlyFinish.HasXueZhanHu;
        set => earlyFinish.HasXueZhanHu = value;
    }

    public static bool IsChangeDesk
    {
        get => EarlyFinish.IsChangeDesk;
        set => EarlyFinish.IsChangeDesk = value;
    }

    public void ShowQuitBtnBeforGameEnd(EndType type) => earlyFinish.Show(type);

    public void HideQuitBtnBeforGameEnd() => earlyFinish.Hide();

    public void NextRoundByCallBack() => EarlyFinish.NextRoundByCallBack();

    // ---- the offer of more rounds ----

    public void HideExtendRoundBtn() => extendMatch.HideExtendRoundBtn();

    public void ShowExtendRoundPop() => extendMatch.ShowExtendRoundPop();

    public void HideExtendRoundPop() => extendMatch.HideExtendRoundPop();

    public void StartExtendRoundCd(int milliseconds) => extendMatch.StartExtendRoundCd(milliseconds);

    public void HideExtendRoundCd() => extendMatch.HideExtendRoundCd();

    public void ShowExtendSucc() => extendMatch.ShowExtendSucc();

    // ---- the rules ----

    public void ShowRuleGuideEffect(float time, bool isIgnore) => rules.ShowRuleGuideEffect(time, isIgnore);

    public void ShowFanCombTip() => rules.ShowFanCombTip();

    public void ShowYakuBubbleAniIfNeed() => rules.ShowYakuBubbleAniIfNeed();

    public void UpdateCzmjFanBubble() => rules.UpdateCzmjFanBubble();

    public void UpdateCzmjBXPFanBubble() => rules.UpdateCzmjBXPFanBubble();

    // ---- tasks, tips and the invitation's picture ----

    public void OnPushAppTask2Info(object? body) => matchTask.OnPushAppTask2Info(body);

    public void ShowGoldAwardTips(string text, long amount) => taskAward.ShowGoldAwardTips(text, amount);

    public void HideGoldAwardTips() => taskAward.HideGoldAwardTips();

    public void ClearGoldAward() => taskAward.ClearGoldAward();

    public void PlayCoinFly() => taskAward.PlayCoinFly();

    public void ShowCarnivalTaskTips() => carnival.ShowTips();

    public void ShowNewSkinTips(bool isShow) => newskinTips.Show(isShow);

    public byte[] ScreenShot_ReadPixelsWithCamera() => shareCard.ScreenShot_ReadPixelsWithCamera();

    public static SKImage ScaleTextureCutOut(SKImage image, float startX, float startY, float originalWidth, float originalHeight) =>
        SharePicture.ScaleTextureCutOut(image, startX, startY, originalWidth, originalHeight);

    // ---- the seats ----

    public Direction[] GetDirectionArray() => GameUtils.GetDirectionArray();

    public SeatIcon? GetIconByDirection(Direction direction) => seats.At(direction);

    public Vector3 GetWorldPosGroup(Direction d) => seats.MiddleOf(d);

    public void UpdatePartnerInfo() => seats.ShowPartners();

    public void UpdateIconByDirection(Direction direction) => seats.ShowGuest(direction);

    public void UpdatePartnerCoinInfo() => seats.ShowBalances();

    public void updateMyIcon() => seats.frontIcon.ShowPicture(TableSeats.OwnPicture ?? "", GameContext.Uid);

    // ---- who is ready, and who is away ----

    public void ReadyIconVisible(bool flag) => seatBadges.ReadyIconVisible(flag);

    public void ShowPlayReady(IReadOnlyList<long>? uids) => seatBadges.ShowPartnersReady(uids);

    public void ShowOffline(Bean_Stage_PlayerInfo? player, bool isResume) => seatBadges.ShowStatus(player, isResume);

    public void ShowOfflineTime() => seatBadges.ShowCountdown();

    public void HideOffLineInfo() => seatBadges.HideAbsence();

    public void ResetOfflineIcon() => seatBadges.HideOffline();

    public void CheckTrust(long uid) => seatBadges.ShowAutoPlay(uid);

    public void ShineAvatar(Direction direction, bool on) => seats.At(direction)?.absence.Blink(on);

    // ---- the dealer, the turn and the wall ----

    public void SetUpDealerPos() => dealer.Show();

    public void PlayFirstInEffect(long dealerUid, long lastDealerUid) => dealer.FlyToDealer(dealerUid, lastDealerUid);

    public void RemoveLight() => turnLight.Hide();

    public void UpdateRemainCardCount(int num) => wallCount.Show(num);

    public void ShowCardCount() => wallCount.cardNumBg.SetActive(true);

    public void HideCardCount() => wallCount.Hide();

    // ---- auto-play ----

    public void SetAutoPlayIcon(bool flag) => autoPlay.Show(flag);

    public bool GetIsAutoPlay() => autoPlay.IsOn;

    // ---- the ready hand ----

    public SceneObject Ting => readyHandButton.Ting;

    public Bean_Desk_HandCardTingInfo? lastTingInfo
    {
        get => readyHandButton.lastTingInfo;
        set => readyHandButton.lastTingInfo = value;
    }

    public string tingScene
    {
        get => readyHandButton.tingScene;
        set => readyHandButton.tingScene = value;
    }

    public void UpdateTingTipsBtn(bool end, bool showEffect) => readyHandButton.UpdateTingTipsBtn(end, showEffect);

    public void HideCardTing() => readyHandButton.HideCardTing();

    // ---- wild tiles, tiles laid aside, and wins ----

    public void DisplayGhostCard(IReadOnlyList<int> cidList) => wildTiles.DisplayGhostCard(cidList);

    public void showKaimaCardEffect() => TableNow.View?.LayHorses(quietly: false);

    public void ShowHongzhong(Direction direction, int totalNum) => GetIconByDirection(direction)?.ShowDragons(totalNum);

    public void ShowHua(Direction direction, int totalNum) => GetIconByDirection(direction)?.ShowFlowers(totalNum);

    public void PlayHongzhongTip(Direction direction, int num) => laidAside.Announce(direction, num);

    public void HideAllHongzhong() => laidAside.Reset();

    public void DoPutDown(Push_Desk_NewPutdownCardInfo push) => laidAside.DoPutDown(push);

    /// <param name="direction">Always the local player's.</param>
    /// <param name="totalNum">How many.</param>
    public void ShowGuohu(Direction direction, int totalNum) => passedWins.Show(totalNum);

    public void PlayGuohuTip(Direction direction, int num) => passedWins.HideCount();

    public void HideGuoHuMask() => passedWins.HideGlow();

    public void ShowHu(Direction direction, int totalNum) => GetIconByDirection(direction)?.ShowWins(totalNum);

    // ---- open hands ----

    public SceneObject MingPaiIcon => openHands.MingPaiIcon;

    public void UpdateAvatarFrame(IReadOnlyList<Direction> dicList) => openHands.Show(dicList);

    public void HideAllAvatarFrame() => openHands.Show([]);

    public void UpdateAvatarFrameEffect() { }

    // ---- whose round is over, and who is broke ----

    public void ClearEndState() => endFlags.Reset();

    public void ClearScmj() => endFlags.Reset();

    public void ShowAvatarBrokeEff(Direction direction) => GetIconByDirection(direction)?.openHand.ShowAvatarBrokeEff();

    /// <summary>By <see cref="Direction"/>.</summary>
    public IReadOnlyList<Image?> OnChargeDes => [null, .. seats.All.Select(seat => seat.OnChargeDes)];

    // ---- the menu button, the room's plate and the connection ----

    public void SetExitBtnVisible(bool flag) => header.SetVisible(flag);

    public void UpdateNetStatus(long delay) => rightupGroup.UpdateNetStatus(delay);

    public void HideWifi() => rightupGroup.Hide();
}
