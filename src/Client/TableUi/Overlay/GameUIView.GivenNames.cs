/*
 * Gives later-loaded code a stable set of entry points on the overlay and passes the calls to the
 * elements that keep the state and do the drawing. Names, parameter lists and return types are the
 * contract here, so a parameter stays even where the element has no use for it, as in CheckGPS.
 * Most members call one element; a few set a field of it directly, combine two elements, or look
 * something up in the table's model. The elements must be bound before an instance member is
 * called.
 */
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

    [CalledByPatches]
    public void OnTapChatBubble() => TouchItem();

    [CalledByPatches]
    public void ShowInput(long uid, string text, int bubbleId) => chat.ShowInput(uid, text, bubbleId);

    [CalledByPatches]
    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) =>
        chat.ShowChat(uid, type, id, targetUid, num, bubbleId);

    [CalledByPatches]
    public void ShowChatBubble(Direction dir, string des, int bubbleId, float time, bool needShowDot) =>
        chat.ShowChatBubble(dir, des, bubbleId, time, needShowDot);

    [CalledByPatches]
    public void OnVoiceBase64(string value) => voice.OnVoiceBase64(value);

    /// <summary>
    /// Writes the path to the debug log and plays nothing; sound goes through the two PlayVoice
    /// overloads.
    /// </summary>
    [CalledByPatches]
    public void OnBase64ToMp3(string path) => Log.Debug($"语音文件路径：{path}");

    [CalledByPatches]
    public void PlayVoice(SoundClip clip) => voice.PlayVoice(clip);

    /// <summary>
    /// The argument's type picks the overload: raw bytes come here, a finished clip goes to the one
    /// above.
    /// </summary>
    [CalledByPatches]
    public void PlayVoice(byte[] bytes) => voice.PlayVoice(bytes);

    [CalledByPatches]
    public void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId) =>
        voice.ShowVoiceChat(direction, text, seconds, bubbleId);

    [CalledByPatches]
    public void HideVoiceChat(Direction direction) => voice.HideVoiceChat(direction);

    // ---- the location check ----

    [CalledByPatches]
    public void CheckGPS(bool myJoin) => location.CheckGPS();

    [CalledByPatches]
    public void HideGPS() => location.HideGPS();

    /// <summary>
    /// Redraws the location image alone, without starting a check as CheckGPS does.
    /// </summary>
    [CalledByPatches]
    public void CheckGreenGPS() => location.GpsImg.Refresh();

    [CalledByPatches]
    public void ShowGPS() => location.ShowGPS();

    /// <summary>
    /// Static, so it can be asked without an overlay.
    /// </summary>
    [CalledByPatches]
    public static bool GetIsGpsTest() => LocationCheck.GetIsGpsTest();

    [CalledByPatches]
    public void UpdateRoundCardNum() => location.UpdateRoundCardNum();

    [CalledByPatches]
    public void OnShowGPSNewMap(int e) => location.OnShowGPSNewMap(e);

    [CalledByPatches]
    public void PopGpsTest() => locationTest.PopGpsTest();

    [CalledByPatches]
    public void ShowGpsWarning() => locationTest.ShowGpsWarning();

    [CalledByPatches]
    public void ShowGpsTestHint() => locationTest.ShowGpsTestHint();

    [CalledByPatches]
    public void ShowGPSUseTip(bool success) => location.ShowGPSUseTip(success);

    /// <summary>
    /// Goes two levels down, to the part of the location check that handles the position on entry.
    /// </summary>
    [CalledByPatches]
    public void ReportGps(bool isGpsTest) => location.positionOnEntry.ReportGps(isGpsTest);

    [CalledByPatches]
    public void GetCityFromThird() => location.positionOnEntry.GetCityFromThird();

    // ---- before the match, and the round's number ----

    [CalledByPatches]
    public string GetOwnerName() => WaitingRoom.GetOwnerName();

    /// <summary>
    /// Built by the waiting room from static state, so this overlay's own fields play no part.
    /// Values in the dictionaries may be null.
    /// </summary>
    [CalledByPatches]
    public List<Dictionary<string, object?>> GetPlayerList() => WaitingRoom.GetPlayerList();

    /// <summary>
    /// Redraws the whole round counter; there is no separate step for its button.
    /// </summary>
    [CalledByPatches]
    public void UpdateRoundBtn() => roundCountGroup.Refresh();

    [CalledByPatches]
    public void ShowStartTips(string text, float pos) => startTips.ShowStartTips(text, pos);

    [CalledByPatches]
    public void HideStartTips() => startTips.HideStartTips();

    [CalledByPatches]
    public void CheckShowStartTips() => startTips.Refresh();

    // ---- after a round ----

    [CalledByPatches]
    public void ShowStartBtn(int time) => roundEnd.ShowStartBtn(time);

    [CalledByPatches]
    public void HideStartBtn() => roundEnd.HideStartBtn();

    /// <summary>The same step, under the name that the entry into a friend room or a replay uses.</summary>
    [CalledByPatches]
    public void HideStarBtn() => roundEnd.HideStartBtn();

    [CalledByPatches]
    public void ShowChangeDesk() => roundEnd.ShowChangeDesk();

    [CalledByPatches]
    public void HideChangeDeskBtn() => roundEnd.HideChangeDeskBtn();

    [CalledByPatches]
    public void ShowLeaveBtn() => roundEnd.ShowLeaveBtn();

    [CalledByPatches]
    public void HideLeaveBtn() => roundEnd.HideLeaveBtn();

    // ---- leaving while the others play ----

    [CalledByPatches]
    public bool HasXueZhanHu
    {
        get => earlyFinish.HasXueZhanHu;
        set => earlyFinish.HasXueZhanHu = value;
    }

    [CalledByPatches]
    public static bool IsChangeDesk
    {
        get => EarlyFinish.IsChangeDesk;
        set => EarlyFinish.IsChangeDesk = value;
    }

    [CalledByPatches]
    public void ShowQuitBtnBeforGameEnd(EndType type) => earlyFinish.Show(type);

    [CalledByPatches]
    public void HideQuitBtnBeforGameEnd() => earlyFinish.Hide();

    [CalledByPatches]
    public void NextRoundByCallBack() => EarlyFinish.NextRoundByCallBack();

    // ---- the offer of more rounds ----

    [CalledByPatches]
    public void ShowExtendRoundBtn() => extendMatch.extendRoundBtn.SetActive(true);

    /// <summary>
    /// Hiding is left to the element, while showing merely switches the button's object on.
    /// </summary>
    [CalledByPatches]
    public void HideExtendRoundBtn() => extendMatch.HideExtendRoundBtn();

    [CalledByPatches]
    public void ShowExtendRoundPop() => extendMatch.ShowExtendRoundPop();

    [CalledByPatches]
    public void HideExtendRoundPop() => extendMatch.HideExtendRoundPop();

    /// <summary>
    /// Replaces the text only; whether it can be seen is decided by the other calls of this group.
    /// </summary>
    [CalledByPatches]
    public void SetExtendRoundTxt(string str) => extendMatch.extendRoundTxt.Value = str;

    /// <summary>
    /// The time is in milliseconds, unlike ShowVoiceChat, which takes seconds.
    /// </summary>
    [CalledByPatches]
    public void StartExtendRoundCd(int milliseconds) => extendMatch.StartExtendRoundCd(milliseconds);

    [CalledByPatches]
    public void HideExtendRoundCd() => extendMatch.HideExtendRoundCd();

    [CalledByPatches]
    public void ShowExtendSucc() => extendMatch.ShowExtendSucc();

    // ---- the rules ----

    [CalledByPatches]
    public void ShowRuleGuideEffect(float time, bool isIgnore) => rules.ShowRuleGuideEffect(time, isIgnore);

    [CalledByPatches]
    public void ShowFanCombTip() => rules.ShowFanCombTip();

    [CalledByPatches]
    public void ShowYakuBubbleAniIfNeed() => rules.ShowYakuBubbleAniIfNeed();

    /// <summary>
    /// Withdrawn from the notices instead of being switched off, since they decide which notice is
    /// on show. The bubble's object is the key, so it must be the same one that was added.
    /// </summary>
    [CalledByPatches]
    public void HideYakuAniBubble() => notices.Withdraw(rules.YakuAniBubbleObj);

    [CalledByPatches]
    public void UpdateCzmjFanBubble() => rules.UpdateCzmjFanBubble();

    [CalledByPatches]
    public void UpdateCzmjBXPFanBubble() => rules.UpdateCzmjBXPFanBubble();

    // ---- tasks, tips and the invitation's picture ----

    [CalledByPatches]
    public void OnPushAppTask2Info(object? body) => matchTask.OnPushAppTask2Info(body);

    [CalledByPatches]
    public void ShowGoldAwardTips(string text, long amount) => taskAward.ShowGoldAwardTips(text, amount);

    [CalledByPatches]
    public void HideGoldAwardTips() => taskAward.HideGoldAwardTips();

    [CalledByPatches]
    public void ClearGoldAward() => taskAward.ClearGoldAward();

    [CalledByPatches]
    public void PlayCoinFly() => taskAward.PlayCoinFly();

    [CalledByPatches]
    public void ShowCarnivalTaskTips() => carnival.ShowTips();

    [CalledByPatches]
    public void ShowNewSkinTips(bool isShow) => newskinTips.Show(isShow);

    [CalledByPatches]
    public byte[] ScreenShot_ReadPixelsWithCamera() => shareCard.ScreenShot_ReadPixelsWithCamera();

    /// <summary>
    /// Static and independent of any overlay: the picture and the cut-out's measures all come from
    /// the caller.
    /// </summary>
    [CalledByPatches]
    public static SKImage ScaleTextureCutOut(SKImage image, float startX, float startY, float originalWidth, float originalHeight) =>
        SharePicture.ScaleTextureCutOut(image, startX, startY, originalWidth, originalHeight);

    // ---- the seats ----

    [CalledByPatches]
    public Direction[] GetDirectionArray() => GameUtils.GetDirectionArray();

    /// <summary>
    /// Null where the direction has no seat, so callers have to check; the seat calls further down
    /// do so with "?." and then do nothing.
    /// </summary>
    [CalledByPatches]
    public SeatIcon? GetIconByDirection(Direction direction) => seats.At(direction);

    [CalledByPatches]
    public Vector3 GetWorldPosGroup(Direction d) => seats.MiddleOf(d);

    /// <summary>
    /// Asks the seating itself, not this overlay's portraits.
    /// </summary>
    [CalledByPatches]
    public long GetUidByDirection(Direction direction) => TableSeats.PlayerAt(direction);

    /// <summary>
    /// Gives 0 without a table or when the player is not in it, so a caller cannot tell that from a
    /// real score of 0.
    /// </summary>
    [CalledByPatches]
    public int GetPlayerPoint(long uid) => TableNow.Model?.GetPartnerInfo(uid)?.PointNum ?? 0;

    [CalledByPatches]
    public void UpdatePartnerInfo() => seats.ShowPartners();

    [CalledByPatches]
    public void UpdateIconByDirection(Direction direction) => seats.ShowGuest(direction);

    [CalledByPatches]
    public void UpdatePartnerCoinInfo() => seats.ShowBalances();

    /// <summary>
    /// Touches the front seat only. A missing picture is passed on as an empty string, together
    /// with the local player's uid.
    /// </summary>
    [CalledByPatches]
    public void updateMyIcon() => seats.frontIcon.ShowPicture(TableSeats.OwnPicture ?? "", GameContext.Uid);

    // ---- who is ready, and who is away ----

    [CalledByPatches]
    public void ReadyIconVisible(bool flag) => seatBadges.ReadyIconVisible(flag);

    [CalledByPatches]
    public void UpdateReadyIcon(Direction target) => seatBadges.ShowGuestsReady(target);

    [CalledByPatches]
    public void ShowPlayReady(IReadOnlyList<long>? uids) => seatBadges.ShowPartnersReady(uids);

    [CalledByPatches]
    public void ShowOffline(Bean_Stage_PlayerInfo? player, bool isResume) => seatBadges.ShowStatus(player, isResume);

    [CalledByPatches]
    public void ShowOfflineTime() => seatBadges.ShowCountdown();

    [CalledByPatches]
    public void HideOffLineInfo() => seatBadges.HideAbsence();

    [CalledByPatches]
    public void ResetOfflineIcon() => seatBadges.HideOffline();

    [CalledByPatches]
    public void ResetOnlineIcon() => seatBadges.HideReturn();

    [CalledByPatches]
    public void CheckTrust(long uid) => seatBadges.ShowAutoPlay(uid);

    /// <summary>
    /// The blinking belongs to the seat's absence part. A direction without a seat is ignored.
    /// </summary>
    [CalledByPatches]
    public void ShineAvatar(Direction direction, bool on) => seats.At(direction)?.absence.Blink(on);

    // ---- the dealer, the turn and the wall ----

    [CalledByPatches]
    public void SetUpDealerPos() => dealer.Show();

    [CalledByPatches]
    public void ResetDealerImg() => dealer.Reset();

    /// <summary>
    /// Mind the order: the new dealer comes first, the previous one second.
    /// </summary>
    [CalledByPatches]
    public void PlayFirstInEffect(long dealerUid, long lastDealerUid) => dealer.FlyToDealer(dealerUid, lastDealerUid);

    [CalledByPatches]
    public void RemoveLight() => turnLight.Hide();

    /// <summary>
    /// Takes the number of tiles left; ShowCardCount below takes none and leaves the number as it
    /// was.
    /// </summary>
    [CalledByPatches]
    public void UpdateRemainCardCount(int num) => wallCount.Show(num);

    /// <summary>
    /// Switches on the background object only. Call UpdateRemainCardCount when the number has to
    /// change as well.
    /// </summary>
    [CalledByPatches]
    public void ShowCardCount() => wallCount.cardNumBg.SetActive(true);

    [CalledByPatches]
    public void HideCardCount() => wallCount.Hide();

    // ---- auto-play ----

    [CalledByPatches]
    public void SetAutoPlayIcon(bool flag) => autoPlay.Show(flag);

    /// <summary>
    /// The same flag keeps the turn clock hidden: ClockView does not ring while it is on.
    /// </summary>
    [CalledByPatches]
    public bool GetIsAutoPlay() => autoPlay.IsOn;

    // ---- the ready hand ----

    [CalledByPatches]
    public SceneObject Ting => readyHandButton.Ting;

    /// <summary>
    /// Reads and writes go straight to the ready-hand button, so there is no second copy here to
    /// keep in step.
    /// </summary>
    [CalledByPatches]
    public Bean_Desk_HandCardTingInfo? lastTingInfo
    {
        get => readyHandButton.lastTingInfo;
        set => readyHandButton.lastTingInfo = value;
    }

    [CalledByPatches]
    public string tingScene
    {
        get => readyHandButton.tingScene;
        set => readyHandButton.tingScene = value;
    }

    [CalledByPatches]
    public void UpdateTingTipsBtn(bool end, bool showEffect) => readyHandButton.UpdateTingTipsBtn(end, showEffect);

    [CalledByPatches]
    public void HideCardTing() => readyHandButton.HideCardTing();

    // ---- wild tiles, tiles laid aside, and wins ----

    [CalledByPatches]
    public void DisplayGhostCard(IReadOnlyList<int> cidList) => wildTiles.DisplayGhostCard(cidList);

    /// <summary>
    /// Handled by the table's view instead of an overlay element, and not quietly. Nothing happens
    /// while there is no view.
    /// </summary>
    [CalledByPatches]
    public void showKaimaCardEffect() => TableNow.View?.LayHorses(quietly: false);

    /// <summary>
    /// The count is drawn at the seat itself, whereas PlayHongzhongTip announces through the
    /// laid-aside tiles.
    /// </summary>
    [CalledByPatches]
    public void ShowHongzhong(Direction direction, int totalNum) => seats.At(direction)?.ShowDragons(totalNum);

    [CalledByPatches]
    public void ShowHua(Direction direction, int totalNum) => seats.At(direction)?.ShowFlowers(totalNum);

    [CalledByPatches]
    public void PlayHongzhongTip(Direction direction, int num) => laidAside.Announce(direction, num);

    /// <summary>
    /// Resets the laid-aside element as a whole, not one seat's count.
    /// </summary>
    [CalledByPatches]
    public void HideAllHongzhong() => laidAside.Reset();

    [CalledByPatches]
    public void DoPutDown(Push_Desk_NewPutdownCardInfo push) => laidAside.DoPutDown(push);

    /// <param name="direction">Always the local player's.</param>
    /// <param name="totalNum">How many.</param>
    [CalledByPatches]
    public void ShowGuohu(Direction direction, int totalNum) => passedWins.Show(totalNum);

    /// <summary>Leaves only the glow of <see cref="ShowGuohu"/>.</summary>
    [CalledByPatches]
    public void PlayGuohuTip(Direction direction, int num) => passedWins.HideCount();

    /// <summary>
    /// Lights the glow alone and leaves the count untouched; HideGuoHuMask puts it out again.
    /// </summary>
    [CalledByPatches]
    public void ShowGuoHuMask() => passedWins.Glow();

    [CalledByPatches]
    public void HideGuoHuMask() => passedWins.HideGlow();

    [CalledByPatches]
    public void ShowHu(Direction direction, int totalNum) => seats.At(direction)?.ShowWins(totalNum);

    /// <summary>
    /// Win counts live in two places, at the seats and with the passed wins, so both have to be
    /// cleared.
    /// </summary>
    [CalledByPatches]
    public void HideAllHuNumber()
    {
        seats.HideWins();
        passedWins.ClearCount();
    }

    // ---- open hands ----

    [CalledByPatches]
    public SceneObject MingPaiIcon => openHands.MingPaiIcon;

    /// <summary>
    /// The list names the directions with an open hand; passing an empty one is how
    /// HideAllAvatarFrame clears the frames.
    /// </summary>
    [CalledByPatches]
    public void UpdateAvatarFrame(IReadOnlyList<Direction> dicList) => openHands.Show(dicList);

    [CalledByPatches]
    public void HideAllAvatarFrame() => openHands.Show([]);

    /// <summary>Nothing is left to update: the frames follow <see cref="UpdateAvatarFrame"/>.</summary>
    [CalledByPatches]
    public void UpdateAvatarFrameEffect() { }

    // ---- whose round is over, and who is broke ----

    [CalledByPatches]
    public void ClearEndState() => endFlags.Reset();

    /// <summary>
    /// Does exactly what ClearEndState does, so calling either one is enough.
    /// </summary>
    [CalledByPatches]
    public void ClearScmj() => endFlags.Reset();

    /// <summary>
    /// The effect sits on the seat's open-hand part; without a seat in that direction nothing
    /// plays.
    /// </summary>
    [CalledByPatches]
    public void ShowAvatarBrokeEff(Direction direction) => seats.At(direction)?.openHand.ShowAvatarBrokeEff();

    /// <summary>By <see cref="Direction"/>.</summary>
    [CalledByPatches]
    public IReadOnlyList<Image?> OnChargeDes => [null, .. seats.All.Select(seat => seat.OnChargeDes)];

    // ---- the menu button, the room's plate and the connection ----

    [CalledByPatches]
    public void SetExitBtnVisible(bool flag) => header.SetVisible(flag);

    /// <summary>
    /// Takes milliseconds and returns before anything is drawn: the badge first waits for a ping
    /// and shows the smaller value. A delay of 120 with a ping of 40 shows 40ms at level 1; with no
    /// ping it shows 120ms at level 2. In a replay or a level nothing is drawn.
    /// </summary>
    [CalledByPatches]
    public void UpdateNetStatus(long delay) => rightupGroup.UpdateNetStatus(delay);

    /// <summary>
    /// Not lasting: the next delay that the badge draws switches it on again, even if the value is
    /// unchanged.
    /// </summary>
    [CalledByPatches]
    public void HideWifi() => rightupGroup.Hide();
}
