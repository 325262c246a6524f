// What the table's logic and other features call on the overlay of the table. Each class leaves this file when it is built, with these
// names: the compiler holds the two together. All is asked of the view at each call, and skipped where there is none.
namespace Lumora.Client.TableUi;

// The overlay stands in assets/ui/table/table-overlay.xml, which the table's scene lays on the sheet below all windows. GameView finds its
// panels there by class: GameAniView, ActionSelectView, CardsSelectView, ClockView, GameTargetBoard.

/// <summary>What lies flat over the table: seats, marks, buttons, clocks.</summary>
public class GameUIView : BaseView
{
    /// <summary>The player asked for another table by the overlay's own button.</summary>
    public static bool IsChangeDesk { get => Stage.Current.Single<Asked>().ForDesk; set => Stage.Current.Single<Asked>().ForDesk = value; }

    sealed class Asked { public bool ForDesk; }

    public MatchTask? matchTask;
    public virtual void OnVoiceBase64(string clip) => Ask();
    public SceneObject? czmjBXPFanBtn, Ting, autoPlayNode, MingPaiIcon;
    public Image?[] OnChargeDes = new Image?[5];
    public Bean_Desk_HandCardTingInfo? lastTingInfo;

    /// <summary>Which path last refreshed the ready-hand button.</summary>
    public string tingScene = "";
    public bool HasXueZhanHu;
    public int maxCrzayHuScore;

    public override ViewConst GetViewKey() => ViewConst.GameUI;

    // ---- the whole overlay ----
    public virtual void SetVisible(bool flag) => Ask();
    public virtual void Reset(bool ignoreIcon) => Ask();
    public virtual void UpdateUI() => Ask();
    public virtual BaseGameUIViewCompt? GetCompt() => null;

    // ---- seats ----
    public virtual Direction[] GetDirectionArray() => GameUtils.GetDirectionArray();
    public virtual void UpdatePartnerInfo() => Ask();
    public virtual void UpdateIconByDirection(Direction direction) => Ask();
    public virtual void UpdatePartnerCoinInfo() => Ask();
    public virtual List<Dictionary<string, object?>> GetPlayerList() => [];
    public virtual string GetOwnerName() => "";
    public virtual void SetUpDealerPos() => Ask();

    /// <summary>The dealer's mark enters, or flies to the new dealer.</summary>
    public virtual void PlayFirstInEffect(long dealerUid, long lastDealerUid) => Ask();

    /// <summary>The glow goes to the seat that has the turn.</summary>
    public virtual void ShowLight(Direction direction) => Ask();

    /// <summary>How often in a row the seat has won.</summary>
    public virtual void ShowHu(Direction direction, int totalNum) => Ask();
    public virtual void RemoveLight() => Ask();
    public virtual void UpdateAvatarFrame(IReadOnlyList<Direction> dicList) => Ask();
    public virtual void HideAllAvatarFrame() => Ask();
    public virtual void UpdateAvatarFrameEffect() => Ask();
    public virtual void ShowAvatarBrokeEff(Direction direction) => Ask();

    // ---- between rounds ----
    public virtual void ReadyIconVisible(bool flag) => Ask();
    public virtual void ShowPlayReady(IReadOnlyList<long> uids) => Ask();
    public virtual void OkToclear() => Ask();
    public virtual void ShowStartBtn(int type) => Ask();
    public virtual void HideStartBtn() => Ask();
    public virtual void ShowChangeDesk() => Ask();
    public virtual void HideChangeDeskBtn() => Ask();
    public virtual void HideQuitBtnBeforGameEnd() => Ask();
    public virtual void NextRoundByCallBack() => Ask();
    public virtual void UpdateRoundBtn() => Ask();

    // ---- wall and counters ----
    public virtual void UpdateRemainCardCount(int num) => Ask();
    public virtual void HideCardCount() => Ask();
    public virtual void DisplayGhostCard(IReadOnlyList<int> cidList) => Ask();
    public virtual void showKaimaCardEffect() => Ask();
    public virtual void OnShowHongzhong(bool isNeedRdm) => Ask();
    public virtual void PlayHongzhongTip(Direction direction, bool flag) => Ask();
    public virtual void ShowHongzhong(Direction direction, int count) => Ask();
    public virtual void ShowHua(Direction direction, int count) => Ask();
    public virtual void PlayGuohuTip(Direction direction, bool flag) => Ask();
    public virtual void ShowGuohu(Direction direction, int count) => Ask();

    // ---- the ready-hand button ----
    public virtual void UpdateTingTipsBtn(bool end, bool showEffect) => Ask();

    // ---- marks at the seats ----
    public virtual void SetAutoPlayIcon(bool flag) => Ask();
    public virtual bool GetIsAutoPlay() => autoPlayNode is { Active: true };
    public virtual void CheckTrust(long uid) => Ask();
    public virtual void ShowOffline(Bean_Stage_PlayerInfo player, bool flag) => Ask();
    public virtual void ResetOfflineIcon() => Ask();
    public virtual void ShowOfflineTime() => Ask();
    public virtual void HideOffLineInfo() => Ask();

    // ---- location, network ----
    public virtual void HideGPS() => Ask();
    public virtual void CheckGPS(bool myJoin) => Ask();
    public virtual void PopGpsTest() => Ask();
    public virtual void ShowGPSUseTip(bool success) => Ask();
    public virtual void UpdateNetStatus(long delay) => Ask();
    public virtual void HideWifi() => Ask();

    // ---- talk ----
    public virtual void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) => Ask();
    public virtual void ShowInput(long uid, string text, int bubbleId) => Ask();
    public virtual void PlayVoice(byte[] bytes) => Ask();
    public virtual void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId) => Ask();
    public virtual void HideVoiceChat(Direction direction) => Ask();

    // ---- tips ----
    public virtual void ShowRuleGuideEffect(float time, bool ignore) => Ask();
    public virtual void ShowYakuBubbleAniIfNeed() => Ask();
    public virtual void UpdateCzmjFanBubble() => Ask();
    public virtual void UpdateCzmjBXPFanBubble() => Ask();
    public virtual void ShowCarnivalTaskTips() => Ask();
    public virtual void ShowStartTips(string text, float pos) => Ask();
    public virtual void HideStartTips() => Ask();
    public virtual void ShowGoldAwardTips(string text, long amount) => Ask();

    // ---- a longer match ----
    public virtual void HideExtendRoundPop() => Ask();

    /// <param name="milliseconds">Left to answer.</param>
    public virtual void StartExtendRoundCd(int milliseconds) => Ask();
    public virtual void ShowExtendSucc() => Ask();
    public virtual void HideExtendRoundBtn() => Ask();
    public virtual void HideExtendRoundCd() => Ask();

    static void Ask([System.Runtime.CompilerServices.CallerMemberName] string operation = "") => NotThereYet.Tell($"GameUIView.{operation}");
}

/// <summary>What the overlay shows otherwise in each family of rules.</summary>
public abstract class BaseGameUIViewCompt : BaseCompt
{
    public virtual void Reset() { }
    public virtual void UpdateUI() { }
    public virtual void UpdateReadyBtn() { }
}

public class ScmjGameUIViewCompt : BaseGameUIViewCompt
{
    /// <summary>The local player's suit has flown in.</summary>
    public bool hasPlayMyAni;

    /// <param name="type">1 the exchange, 2 the missing suit.</param>
    /// <param name="map">Who is done; nobody without it.</param>
    public virtual void ShowOtherPlayerState(int type, IDictionary<long, bool>? map) { }
    public virtual void HideOhterPlayerState(long uid, int type) { }

    /// <summary>Also writes the suit into the seat's record.</summary>
    public virtual void ShowQueMenMark(long uid, int suit)
    {
        if (App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)?.GetPartnerInfo(uid) is { } seat) seat.ShortCard = suit;
    }

    public virtual void ShowEndState(Direction direction, EndType type, int index) { }
    public virtual void ShowCharge(Direction direction, int time) { }
    public virtual void ClearCharge(Direction direction) { }
    public virtual void UpdateCharge() { }
    public virtual void ShowPlayerBroken(Direction direction) { }
    public virtual void HuAutoPlay() { }
}

/// <summary>The panel of waiting tiles.</summary>
public class CardTingPanel : BaseView
{
    /// <summary>Takes the presses that fall on it from the hand below.</summary>
    public SceneObject? bg1;

    public virtual void ShowTingInfo(int cid, bool isByTips) { }
    public override ViewConst GetViewKey() => ViewConst.CardTing;
    public virtual void Clear() { }
}

public class ScmjChangeCardWindow : BaseWindow { public Button? btn; }
public abstract class GPSMapWindow : BaseWindow { public abstract void UpdateView(); }

public abstract class GPSMapNewWindow : BaseWindow
{
    public abstract void UpdateView(bool flag);
    public abstract void PlayAni();
    public virtual void AuthBack(bool allowed) { }
}

public abstract class NewMatchWindow : BaseWindow { public abstract void ShowMatchEffect(IReadOnlyList<Bean_Desk_PartnerInfo> datas, Action endAction); }

/// <summary>The results of rounds and matches.</summary>
public class ResultController : BaseController
{
    /// <summary>True when the results of this family of rules are still to be loaded.</summary>
    public virtual bool CheckCompt() => false;
    public virtual void LoadCompt(object? obj) { }
}

/// <summary>The task of a coin match.</summary>
public class MatchTask : BaseBehaviour
{
    public virtual void ShowClose() { }

    /// <summary>It may open by itself now.</summary>
    public static bool IsCanShowPop { get => Stage.Current.Single<Allowed>().Pop; set => Stage.Current.Single<Allowed>().Pop = value; }

    sealed class Allowed { public bool Pop; }
}

/// <summary>The patterns of the unlimited games, as the server's configuration describes them.</summary>
public sealed class FanDesMgr : Singleton<FanDesMgr>
{
    const int Last = 9999;

    public void InitFanDes() => NotThereYet.Tell("FanDesMgr.InitFanDes");

    public string GetFanDesById(int fanId) => "";

    /// <summary>What it is worth in the room's game; 0 for none.</summary>
    public int GetFanMultiById(int fanId) => 0;

    /// <summary>The lowest plays first.</summary>
    public int GetFanPlayPriorityById(int fanId) => Last;
    public int GetFengdingPriority() => Last;
}

public sealed class ProtectMgr : Singleton<ProtectMgr>
{
    public int RoundCardNum;
    public void Clear() { }

    /// <summary>The location check is sold by the round.</summary>
    public bool IsRoundCard() => false;
    public void GetRoundCardNum(Action<int> callback) => callback(RoundCardNum);
}

public enum ChatType { None, ChatTypeText, ChatTypeEmotion, ChatTypeInteractionEmotion, ChatTypeInput, ChatTypePrayEmotion }

/// <summary>What the local player may do now: it opens with an offer, with 0 for the way out of a choice, or with "MingPai".</summary>
public abstract class ActionSelectView : BaseView
{
    public override ViewConst GetViewKey() => ViewConst.ActionSelect;
    public virtual void InitSpine() { }
    public abstract void HideAllBtns();

    /// <summary>The open offer holds a win.</summary>
    public virtual bool HasHu() => false;
}

/// <summary>Which tiles, where an action fits several groups.</summary>
public class CardsSelectView : BaseBehaviour
{
    public virtual void ShowActionCards(IReadOnlyList<Bean_Desk_SelectCardInfo> info, Bean_Card_RiverCardInfo? targetCard) { }
}

/// <summary>The last seconds of the own turn.</summary>
public class ClockView : BaseBehaviour
{
    /// <summary>The turn's tile has been discarded.</summary>
    public static bool IsPutDown { get => Stage.Current.Single<Turn>().Done; set => Stage.Current.Single<Turn>().Done = value; }

    sealed class Turn { public bool Done; }

    /// <summary>Arrows over the hand need the clock's place.</summary>
    public bool hasTingArrow;
    public virtual void ShowClock(int num) { }
    public virtual void HideClock() { }
}

/// <summary>What a level asks for.</summary>
public class GameTargetBoard : BaseBehaviour { public virtual void UpdateContent(object? condition) { } }
