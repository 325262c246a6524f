// What the table's logic and other features call on the table's view. Each class leaves this file when it is built, with these names:
// the compiler holds the two together. All is asked of the view at each call, and skipped where there is none.
using Google.Protobuf;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>The table as the player sees it: walls, hands, rivers, melds, panels.</summary>
public class GameView : BaseView
{
    public SceneObject JinZhongZhao = null!;
    public GameAniView? gameAniView;
    public DashBoard? dashBoard;
    public GameMatchController? matchController;
    public ActionSelectView? actionSelectView;
    public ScmjHuCardView? scmjHuCardView;
    public ScmjChangeCardAniView? changeCardAniView;
    public readonly Dictionary<Direction, BaseHandView> handCardViewMap = [];

    public override ViewConst GetViewKey() => ViewConst.Game;

    // ---- the whole table ----
    public virtual void Clear(bool isByUpdate) => Ask();
    public virtual void OnUpdateView() => Ask();
    public virtual void UpdateGameType() => Ask();
    public virtual void UpdateBaseScore() => Ask();
    public virtual void StartMatch() => Ask();
    public virtual void ShowStartEffect(Action action) => action();
    public virtual BaseGameViewCompt? GetCompt() => null;

    /// <summary>The arms stop where they are.</summary>
    public virtual void StopAllHand() { }

    // ---- wall and hands ----
    public virtual void InitCardWall(int totalCardCnt, long dealerUid, bool hasAction) => Ask();
    public virtual void UpdateCardWall(int totalCardCnt, int remainCardCnt, int kongCnt, bool isShowGhost, bool hasAction) => Ask();
    public virtual void ResetHandCard(MapField<long, Bean_Card_HandCardLineInfo>? handCardMap, bool isNeedRdm, bool isAni) => Ask();

    /// <param name="data">The own draw with its tile, or another's without: the two kinds of push.</param>
    /// <param name="direction">Who draws.</param>
    /// <param name="isKong">From the far end of the wall.</param>
    /// <param name="checkCardCount">Whether a hand that now holds a wrong number of tiles asks for the whole state.</param>
    public virtual void DoPickup(IMessage data, Direction direction, bool isKong, bool checkCardCount) => Ask();
    public virtual void SeparateRightHandCardForPutdown() => Ask();
    public virtual void SetHandCardMask(bool flag) => Ask();
    public virtual void SetHandCardMask(bool flag, int[] exceptIds) => Ask();
    public virtual FrontHandViewAbility? GetFrontHandViewAbility() => null;
    public virtual IFrontHandView? GetIFrontHandView() => null;

    // ---- discards ----
    public virtual void InitCardRiverPos() => Ask();
    public virtual void InitCardRiver() => Ask();
    public virtual void DoPutDown(Push_Desk_NewPutdownCardInfo data, bool isQuick) => Ask();
    public virtual void InnerShowPoint(Bean_Card_RiverCardInfo? data) => Ask();
    public virtual void HideDisplayCard() => Ask();
    public virtual void addPaoEffectToRiver(bool needEffect) => Ask();

    // ---- melds ----
    public virtual void InnerInitFuuro() => Ask();
    public virtual void NewFuuro(Direction direction, Bean_Card_FuuroCardInfo fuuro, bool isNeedAction, bool isNeedRemove, Direction lastDirection) => Ask();
    public virtual void HideKaKongCard(Direction direction, int cid) => Ask();
    public virtual void PlayKaKongAction(Direction flag, ActionType type) => Ask();

    // ---- panels ----
    public virtual void ShowActionSelectPanel(IMessage msg) => Ask();
    public virtual void HideActionSelectPanel() => Ask();
    public virtual void CheckCloseActionPanel() => Ask();
    public virtual void CloseActionSelectView() => Ask();
    public virtual void ShowCardsSelectPanel(IReadOnlyList<Bean_Desk_SelectCardInfo> info, Bean_Card_RiverCardInfo? targetCard) => Ask();
    public virtual void HideCardsSelectPanel() => Ask();
    public virtual void TryOpenActionMingpai() => Ask();

    // ---- ready hands ----
    public virtual void ShowTingMark() => Ask();
    public virtual void HideTingMark() => Ask();
    public virtual void UpdateHandCardTingFire() => Ask();
    public virtual void UpdateCardsTingPanel(int cid, bool isByTips) => Ask();
    public virtual void HideCardsTingPanel() => Ask();

    // ---- words, sounds, effects ----
    public virtual void ShowGameTip() => Ask();
    public virtual void HideGameTip() => Ask();
    public virtual void PlayGameTip(Direction flag, GameTipType type) => Ask();

    /// <param name="player">Whose seat.</param>
    /// <param name="score">What the seat won or lost.</param>
    /// <param name="state">The protocol's CoinUpdateState, or -1.</param>
    public virtual void PlayTipScore(Direction player, long score, int state) => Ask();
    public virtual void PlayHuSound(Direction flag, ActionType type) => Ask();
    public virtual void PlayActionTip(Direction flag, ActionType type, float delayTime, float scale, Action? complete = null) => complete?.Invoke();
    public virtual void PlayGameSpine(string type) => Ask();

    static void Ask([System.Runtime.CompilerServices.CallerMemberName] string operation = "") => NotThereYet.Tell($"GameView.{operation}");
}

/// <summary>The middle of the table: winds, turn, clock, dice.</summary>
public class DashBoard : BaseBehaviour
{
    public virtual void UpdateLicenceOwner(Direction direction) { }

    /// <summary>Counts down from the nearest whole second, halves to the even one.</summary>
    public virtual void StartCountdown(float seconds) { }
    public virtual void StopCountdown() { }
    public virtual void OnlyShowWind() { }
    public virtual void ResetDashboard() { }
    public virtual void UpdateWindInfo() { }
    public virtual void OnDice(Push_Desk_DiceInfo data) { }
}

/// <summary>One seat's hand.</summary>
public class BaseHandView : BaseView
{
    public override ViewConst GetViewKey() => ViewConst.None;

    /// <summary>Takes a tile out; 0 is a tile of another seat, whose face nobody knows.</summary>
    public virtual void DoPutdown(int sid, float time, int outIndex) { }

    /// <summary>Another seat draws; without a record when nothing is known of it.</summary>
    public virtual void DoPickup(Push_Desk_NewPickupCardOthersInfo? data) { }
    public virtual void OrderHandCard() { }
    public virtual void ShowMingPai(MapField<int, Bean_Card_HandCardInfo> HandCardMap) { }
}

/// <summary>The local player's hand.</summary>
public interface IFrontHandView
{
    void OrderHandCard();
    ITingCard? GetCardBySid(int sid);
}

/// <summary>A tile in the local player's hand.</summary>
public interface ITingCard { bool GetIsMask(); }

public class FrontHandViewAbility
{
    public virtual ScmjFrontHandCardViewAb? GetScmjAb() => null;
    public virtual void RemoveCards(IEnumerable<int> sids) { }
    public virtual void ChangeCard(Bean_Card_HandCardLineInfo handCard, IEnumerable<int> newSids) { }
    public virtual void MaskAllCard() { }
    public virtual void HideTingMark() { }
}

/// <summary>Choosing tiles of the local hand to exchange.</summary>
public class ScmjFrontHandCardViewAb
{
    public bool hasHuPai;

    /// <summary>1 is normal play, 3 the exchange.</summary>
    public virtual void SetChooseCardNum(int num) { }
    public virtual void SetChooseCards(IEnumerable<int> sids) { }
    public virtual void ClearTingMark() { }
}

/// <summary>The tiles that each seat has won with, in games that play on.</summary>
public class ScmjHuCardView : BaseBehaviour
{
    public virtual void AddHuCard(Direction dir, Bean_Card_RiverCardInfo card, Direction srcDir, bool hasEffect) { }
    public virtual void Clear() { }
    public virtual int FrontHuPaiNum() => 0;
}

/// <summary>The exchange of three tiles.</summary>
public class ScmjChangeCardAniView : BaseBehaviour
{
    public virtual void Reset() { }
    public virtual void ShowCardByDir(Direction dir) { }
    public virtual void Play(int type, Action func, bool mustPlay) => func();
}

/// <summary>A scoring pattern to play at a seat, or in the middle at none.</summary>
public sealed record FanData(YakuType type, Direction flag) { public Direction flag { get; set; } = flag; }

public class GameAniView : BaseBehaviour
{
    public virtual void Clear() { }
    public virtual void InitSpine() { }
    public virtual void PlayActionTip(Direction flag, ActionType type, float delayTime, float scale, Action? complete = null) => complete?.Invoke();
    public virtual void PlayKaKongAction(Direction flag, ActionType type) => NotThereYet.Tell("GameAniView.PlayKaKongAction");
    public virtual void PlayGameSpine(string type) => NotThereYet.Tell("GameAniView.PlayGameSpine");
    public virtual void PlayGameTip(Direction flag, GameTipType type) => NotThereYet.Tell("GameAniView.PlayGameTip");

    /// <summary>The change floats up from the seat.</summary>
    public virtual void PlayTipScore2(Direction flag, long score, int state) => NotThereYet.Tell("GameAniView.PlayTipScore2");

    /// <summary>The look of a pattern's animation; empty when it has none.</summary>
    public virtual string GetFanSkinName(YakuType type, Direction direction) => "";

    /// <summary>The picture of one pattern at the end of a round.</summary>
    public virtual void PlayEndTip(YakuType type, bool isDouble) { }

    public virtual void StartShowEffectCamera() => NotThereYet.Tell("GameAniView.StartShowEffectCamera");
    public virtual void PlayGuoHuSpine(int num) => NotThereYet.Tell("GameAniView.PlayGuoHuSpine");
    public virtual void PlayEndTipSpine(List<FanData> list, Action? complete = null) => complete?.Invoke();
}

/// <summary>What the table's view shows otherwise in each family of rules.</summary>
public abstract class BaseGameViewCompt : BaseCompt
{
    /// <summary>The final hands, and then the result.</summary>
    public virtual void ShowGameEnd(PbMessage msg) { }
    public virtual void ShowAllHandCardForReconnet(PbMessage msg) { }
    public virtual void Clear(bool isByUpdate) { }
    public virtual void HideActionSelectPanel() { }
    public virtual void OnUpdateView() { }
}

public class ScmjGameViewCompt : BaseGameViewCompt
{
    /// <summary>The patterns that a win shows; none where they are switched off.</summary>
    public virtual List<FanData>? GetFanListFromHuInfo(Push_Desk_HuInfo data) => null;
    public virtual void showHuEffect(Push_Desk_HuInfo data, float delay, Action? complete = null) => complete?.Invoke();
}

/// <summary>The search for a table.</summary>
public class GameMatchController : BaseBehaviour
{
    public bool isEndPos;
    public virtual void Clear() { }

    public static bool IsNewMatch() => false;
    public static void OpenMatchWindow(params object?[] data) => App.WindowManager.Open(WindowConst.MatchWindow, data);

    public static void CloseMatchWindow()
    {
        App.WindowManager.Close(WindowConst.MatchWindow);
        App.WindowManager.Close(WindowConst.NewMatchWindow);
    }
}

public sealed class ThemeManager : Singleton<ThemeManager> { public void CheckNowTheme() { } }

public sealed class CardManager : MonoSingleton<CardManager>
{
    public void ClearPool() { }
    public void HideCards() { }

    /// <summary>Makes the tiles of the player's skin ready.</summary>
    public void LoadCardPrefab(Action loaded) => loaded();
}

/// <summary>Plays pictures one after another.</summary>
public sealed class FrameAnimation : BaseBehaviour
{
    public Image? showImage;
    public string[] spriteList = [];
    public float rateTime = 0.05f;
    float time;

    protected override void OnFrame()
    {
        if (spriteList.Length == 0 || showImage == null) return;
        time += Stage.Clock.DeltaTime;
        showImage.Sprite = spriteList[(int)(time / rateTime) % spriteList.Length];
    }
}

public sealed class DragonManager : MonoSingleton<DragonManager>
{
    public ArmatureComponent? CreateAnimationObject(string skeJsonPath, string texJsonPath, SceneObject gameObj, bool isUGUI, bool isByAb)
    {
        NotThereYet.Tell("DragonManager.CreateAnimationObject");
        return null;
    }
}

public sealed class ArmatureComponent : BaseBehaviour;
