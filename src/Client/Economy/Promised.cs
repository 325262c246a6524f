// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Economy;

/// <summary>An item to display; of a dress-up item the icon is a picture's address.</summary>
public class BaseItemInfo
{
    public int id;
    /// <summary>
    /// All three texts start empty instead of null, so an item can be displayed before its fields
    /// are filled in.
    /// </summary>
    public string name = "",
        desc = "",
        icon = "";
    public bool isCloth;

    /// <summary>
    /// A class whose items come in amounts overrides this; without an override the amount is 0.
    /// </summary>
    public virtual long GetDisplayCnt() => 0;
}

public sealed class ItemModel : BaseModel;

public enum NobleFromType
{
    None,
    IconClick,
}

public sealed class NobleModel : BaseModel
{
    /// <summary>A new rank is still to be celebrated.</summary>
    public bool IsAnimationNeedDisplay;

    /// <summary>
    /// Every privilege multiplies by 1, so an amount multiplied by the result stays as it was.
    /// </summary>
    public int GetPrivilegeMulti(int privilegeID) => 1;

    public override bool IsModelReady() => false;

    public int GetCurrentLevel() => 0;

    /// <summary>
    /// The level goes into the name unchecked: 3 gives "noble-3", and the 0 that GetCurrentLevel
    /// returns gives "noble-0", so a picture of that name is needed too.
    /// </summary>
    public string GetNobleImgNameByLevel(int level) => $"noble-{level}";
}

public static class ShopWindow
{
    /// <summary>Where the shop was opened from.</summary>
    public static int scene
    {
        // The value lives in an object that the current stage holds, not in a static field. A
        // reader sees what was written only while Stage.Current is still the same stage.
        get => Stage.Current.Single<Opened>().From;
        set => Stage.Current.Single<Opened>().From = value;
    }

    /// <summary>Tickets that were bought come into the bag.</summary>
    public static void OnPaid() { }

    sealed class Opened
    {
        /// <summary>
        /// Reads 0 until somebody sets the scene.
        /// </summary>
        public int From;
    }
}

public sealed class BagManager : Singleton<BagManager>
{
    /// <summary>
    /// Null until SetLocalItemCfg has run; until then GetItemCfgById finds nothing.
    /// </summary>
    JsonObject? items;

    /// <summary>
    /// Keeps the caller's object itself, not a copy, and replaces the earlier configuration as a
    /// whole. Changes that the caller makes to it later show up in the next lookup.
    /// </summary>
    public void SetLocalItemCfg(JsonObject cfg) => items = cfg;

    public void ReqInitData(float delay) => NotThereYet.Tell("BagManager.ReqInitData");

    public void OpenBag() => App.WindowManager.Open(WindowConst.BagWindow);

    public long GetItemNum(int itemId) => 0;

    public void SetItemNum(int itemId, long count) => NotThereYet.Tell("BagManager.SetItemNum");

    /// <summary>
    /// Searches the "itemConfig" array from the front at every call, so the first of two entries
    /// with the same id wins. The result is null when no configuration is set, when "itemConfig" is
    /// absent or not an array, and when no entry matches. A found entry is the configuration's own
    /// node: whoever changes it changes it for all later lookups.
    /// </summary>
    public JsonNode? GetItemCfgById(int id) =>
        (items?["itemConfig"] as JsonArray)?.FirstOrDefault(item => GameUtils.GetIntFromJson(item, "id") == id);

    public void SetBagItems(UserItems items) => NotThereYet.Tell("BagManager.SetBagItems");
}

public sealed class TicketMgr : MonoSingleton<TicketMgr>
{
    public void ChekcTicketFirstBuy(float delay) => NotThereYet.Tell("TicketMgr.ChekcTicketFirstBuy");

    public bool IsTicketFirstBuy(int productId) => true;
}

public sealed class PurchaseManager : MonoSingleton<PurchaseManager>
{
    /// <summary>
    /// The three describe one purchase and have to be set together; an id of 0 stands for no
    /// purchase.
    /// </summary>
    public int firstBuyScene,
        firstBuyPrice,
        firstBuyId;

    public void OnVerifyPuchaseError() => NotThereYet.Tell("PurchaseManager.OnVerifyPuchaseError");

    public void CheckVerifyPurcahse() => NotThereYet.Tell("PurchaseManager.CheckVerifyPurcahse");

    public void StoreBuy(string productId, string param) => NotThereYet.Tell("PurchaseManager.StoreBuy");
}

public sealed class AppShopVO
{
    public int ProductId,
        Type,
        Extra,
        FirstExtra;
    public long Num;

    /// <summary>
    /// Takes only the product id from the entry; the type, the extras and the amount keep the
    /// values they had.
    /// </summary>
    public void InitData(JsonNode json) => ProductId = GameUtils.GetIntFromJson(json, "productId");
}

/// <summary>From where a recharge with tickets was opened.</summary>
public enum RechargeScene
{
    /// <summary>
    /// The members count up from 0 in the order written, and the numbers matter:
    /// RechargeItem.Currency takes an odd one for beans and an even one for coins, and the number
    /// itself is sent to the server with a store purchase. This one is 0, so coins. Reordering, or
    /// inserting a member between others, would change both.
    /// </summary>
    PAY_FREE_TICKET_SCENE_SHOP_COIN,
    PAY_FREE_TICKET_SCENE_SHOP_BEAN,
    /// <summary>
    /// This one and the next, 2 and 3, are the scenes for which RechargeItem.EntersGame is true.
    /// </summary>
    PAY_FREE_TICKET_SCENE_ENTER_GAME_COIN,
    PAY_FREE_TICKET_SCENE_ENTER_GAME_BEAN,
    PAY_FREE_TICKET_SCENE_RECEIVE_COIN,
    /// <summary>
    /// The last is 5, odd and so beans. A further pair belongs after it, coins first, as 6 and 7.
    /// </summary>
    PAY_FREE_TICKET_SCENE_RECEIVE_BEAN,
}

public sealed class RechargeItem
{
    /// <summary>
    /// Until it is set this is 0, the coin shop, so an item that is never given a scene counts as
    /// one about coins.
    /// </summary>
    public RechargeScene scene;
    public int exVal,
        Ticket;
    public long Num;
}

public static class PayUtils
{
    /// <summary>What was ordered last; one of the two.</summary>
    public static AppShopVO? CommonPayInfo
    {
        // Setting this does not clear CommonPayInfo2, so code that orders an item has to set the
        // other to null itself. PurchaseManager looks at both: a recharge that is set replaces the
        // terms worked out from the configuration, and after the payment each of the two that is
        // not null is announced.
        get => Stage.Current.Single<Order>().Item;
        set => Stage.Current.Single<Order>().Item = value;
    }
    public static RechargeItem? CommonPayInfo2
    {
        // Kept in the same Order as CommonPayInfo, so both belong to the current stage and are
        // null on one where nothing was ordered.
        get => Stage.Current.Single<Order>().Recharge;
        set => Stage.Current.Single<Order>().Recharge = value;
    }

    sealed class Order
    {
        public AppShopVO? Item;
        public RechargeItem? Recharge;
    }

    public static void CommonPay(AppShopVO config) => NotThereYet.Tell("PayUtils.CommonPay");
}

/// <summary>The bonus after a coin round.</summary>
public sealed class CaiShenJiangLinMgr : Singleton<CaiShenJiangLinMgr>
{
    public bool IsChangingScene;
}

/// <summary>When to ask for a rating of the game.</summary>
public sealed class RateManager : Singleton<RateManager>
{
    public void CheckShowRate() { }

    public void CheckResult(PbMessage message) => NotThereYet.Tell("RateManager.CheckResult");
}

public sealed class FreeGoldMgr
{
    public void GetFreeGoldInfo() => NotThereYet.Tell("FreeGoldMgr.GetFreeGoldInfo");

    public bool CanGetFreeGold() => false;

    public void OpenFreeGoldView(bool isBean) => App.WindowManager.Open(WindowConst.FreeGoldWindow);

    public int productId;

    public void BuySuccess() => NotThereYet.Tell("FreeGoldMgr.BuySuccess");
}

public sealed class FirePowerMgr
{
    public void CheckShowSupplyCoinWindow(Push_Desk_RoundEndInfo end) => NotThereYet.Tell("FirePowerMgr.CheckShowSupplyCoinWindow");

    /// <summary>
    /// The argument's type picks the overload: a whole number such as 2 converts to float and lands
    /// here, while a bool goes to the one below, the only one that returns an answer.
    /// </summary>
    public void CheckShowSupplyCoinWindow(float delay) => NotThereYet.Tell("FirePowerMgr.CheckShowSupplyCoinWindow");

    public bool CheckShowSupplyCoinWindow(bool quickStart) => false;
}

public sealed class VipMgr : Singleton<VipMgr>
{
    public bool GetIsVip() => false;

    public int GetOtherAvatarFrame(long uid) => 0;
}

/// <summary>Notices, rewards for new versions, and which activities show now.</summary>
public sealed class NoticeManager : Singleton<NoticeManager>
{
    public bool checkAfterLogin;
    public int lvgrade;
    public RealNameInfo? realNameInfo;

    public void GetRealNameAward() => NotThereYet.Tell("NoticeManager.GetRealNameAward");

    public BeanVersionInfo? versionInfo;

    public void ResetData() { }

    public void UpdateHideVersionReward() => NotThereYet.Tell("NoticeManager.UpdateHideVersionReward");

    public bool IsShowActivity(ActivityVO activity) => false;

    public bool IsShowRed() => false;

    public void GetRealNameInfo() => NotThereYet.Tell("NoticeManager.GetRealNameInfo");

    public void CheckPopNotice(bool pop) => NotThereYet.Tell("NoticeManager.CheckPopNotice");

    public void OpenNoticeWindow(ActivityVO? activity) => App.WindowManager.Open(WindowConst.NoticeWindow);
}

public sealed class ActivityVO(JsonNode node) : IComparable<ActivityVO>
{
    /// <summary>
    /// The three values are read once, at construction, and the node is not kept; later changes to
    /// the JSON do not reach this object.
    /// </summary>
    public int id = GameUtils.GetIntFromJson(node, "id"),
        type = GameUtils.GetIntFromJson(node, "type"),
        redDot = GameUtils.GetIntFromJson(node, "redDot");

    /// <summary>
    /// Orders by ascending id, so 3 comes before 7. Null counts as id 0. Activities with the same
    /// id compare as equal, and List.Sort does not promise to keep their order.
    /// </summary>
    public int CompareTo(ActivityVO? other) => id.CompareTo(other?.id ?? 0);
}

/// <summary>The gift pack at the lobby's edge.</summary>
public sealed class RechargeIcon : Component
{
    public bool successInit;
    public int giftId,
        giftType;
    public long giftData;

    public void SetData(JsonObject data) => NotThereYet.Tell("RechargeIcon.SetData");

    public void ShowRechargeWindow() => NotThereYet.Tell("RechargeIcon.ShowRechargeWindow");
}

public sealed class NoviceWelfareWindow : BaseWindow
{
    /// <summary>The last answer about a new player's seven days.</summary>
    public static JsonObject? active_info
    {
        // Static, so the answer can be read and stored while no such window is open. It is held by
        // the current stage and is null until an answer has been stored there.
        get => Stage.Current.Single<Last>().Info;
        set => Stage.Current.Single<Last>().Info = value;
    }

    sealed class Last
    {
        public JsonObject? Info;
    }
}

public sealed class WelfareCenterWindow : BaseWindow
{
    public void UpdateShow() { }
}

public sealed class FeedBackMgr : Singleton<FeedBackMgr>
{
    public void OnGetFeedbackConfig(object? answer) => NotThereYet.Tell("FeedBackMgr.OnGetFeedbackConfig");

    public void CheckShowFeedback(bool asked) => App.WindowManager.Open(WindowConst.FeedBack);

    public void OnCommitFeedback(object? answer) => NotThereYet.Tell("FeedBackMgr.OnCommitFeedback");
}

public sealed class ActivityResutData
{
    public string activityId = "";
    public int homeId,
        groupId;
}

public sealed class AppGuideManager : Singleton<AppGuideManager>
{
    public void SetIsRequstAward(bool value) => NotThereYet.Tell("AppGuideManager.SetIsRequstAward");

    public void resetData() { }

    public bool IsRegistered => false;

    public bool ShowAppGuideBtn() => false;

    public string GetAwardText() => "";

    public string GetAwardType() => "";

    public void GetAppGuideInfo() => NotThereYet.Tell("AppGuideManager.GetAppGuideInfo");

    /// <summary>Where beginners with few coins play.</summary>
    public const int SafeRoom = 20006;

    /// <summary>Takes such a beginner straight there.</summary>
    public bool BaoyingStart()
    {
        // The limit is inclusive: a player with exactly 2000 coins is still taken to the room, one
        // with 2001 is not.
        const int FewCoins = 2000;
        var session = PlayerInfoMgr.Instance;
        // Each test relies on the one before: the pattern makes sure that there is a configuration
        // of category 1 with a room list before the list is searched. If any test fails, nothing
        // has been changed and the caller can go on with its usual start.
        if (
            session.homeConfig is not { category: 1, homeList: { } rooms }
            || session.loginData.userInfo.coin > FewCoins
            || rooms.Find(room => room.serverId == SafeRoom) is not { } safe
        )
            return false;
        // Enters with the entry found in the player's own room list, so a room that the
        // configuration does not offer is never entered.
        session.EnterGame(safe);
        // True means that entering has already been started; the caller must not pick another room
        // as well.
        return true;
    }

    public void GetMinGoldPaid() => NotThereYet.Tell("AppGuideManager.GetMinGoldPaid");

    /// <summary>
    /// Only hands the amount on to be shown as coins; the balance is not touched here.
    /// </summary>
    public void ShowMinGoldPaidAward(long amount) => GameUtils.ShowReward(RewardType.Coin, amount);
}

public sealed class TimedOnlineRewardMgr : Singleton<TimedOnlineRewardMgr>
{
    public bool isOpen = true;

    public void CheckPullData(bool checkTime) => NotThereYet.Tell("TimedOnlineRewardMgr.CheckPullData");

    public void CheckAutoPop() => NotThereYet.Tell("TimedOnlineRewardMgr.CheckAutoPop");

    public bool CheckCanGetAward() => false;

    public void OpenRewardWindow() => App.WindowManager.Open(WindowConst.TimedOnlineRewardWindow);
}

public sealed class UserClothMgr : Singleton<UserClothMgr>
{
    public void InitWithConfig(JsonNode? config) => NotThereYet.Tell("UserClothMgr.InitWithConfig");

    public void ClearData() { }

    public void OnRefresh(Action? done, bool silent) => NotThereYet.Tell("UserClothMgr.OnRefresh");

    /// <summary>Goes on unless the player leaves to renew what has run out.</summary>
    public void TryPopExpiredTips(Action goOn) => goOn();

    public string GetFrameUrl(int id) => "";

    /// <summary>The material of the desk cloth in use.</summary>
    public string GetCurDeskMatName() => "desk_01";
}

public sealed class NewSkinMgr : Singleton<NewSkinMgr>
{
    public bool CheckTips() => false;

    /// <summary>
    /// Does nothing when the hall view does not exist, and the flag is not remembered, so it has to
    /// be passed again once the hall is there.
    /// </summary>
    public void ShowNewSkinRed(bool flag) => App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.ShowNewSkinRed(flag);

    public void ShowHallTips(bool flag) => NotThereYet.Tell("NewSkinMgr.ShowHallTips");

    public void OpenWindow() => App.WindowManager.Open(WindowConst.SkinInfoWindow);

    public void ClearData() { }

    public void SetRoomSkin() => NotThereYet.Tell("NewSkinMgr.SetRoomSkin");

    public void ShowRoomTips(bool flag) => NotThereYet.Tell("NewSkinMgr.ShowRoomTips");
}

public sealed class BlessMgr : Singleton<BlessMgr>
{
    public void Init() => NotThereYet.Tell("BlessMgr.Init");

    public void Clear() { }

    /// <summary>
    /// Null for every id; PlayBless accepts null as its data, so the result can be passed on
    /// unchecked.
    /// </summary>
    public object? GetBlessData(int id) => null;

    public void PlayBless(object? data, int num, Action? complete = null) => NotThereYet.Tell("BlessMgr.PlayBless");
}

public sealed class CarnivalMgr : Singleton<CarnivalMgr>
{
    public bool showCarnivalIconRed;

    public void Clear() { }

    public void PullInfo(bool force) => NotThereYet.Tell("CarnivalMgr.PullInfo");

    public bool IsCarnivalVaild() => false;

    public void OpenCarnivalEntranceWindow() => App.WindowManager.Open(WindowConst.CarnivalEntranceWindow);
}

public sealed class CarnivalTaskMgr : Singleton<CarnivalTaskMgr>
{
    public void ClearData() { }

    public void PopWindow() => NotThereYet.Tell("CarnivalTaskMgr.PopWindow");
}

public sealed class CombineMgr : Singleton<CombineMgr>
{
    public void CheckShowCombineTips() => NotThereYet.Tell("CombineMgr.CheckShowCombineTips");
}

public static class CarnivalTaskIcon
{
    public enum IconScene
    {
        /// <summary>
        /// Unknown scene. It is -1 because 0 is taken by the lobby, so a variable that was never
        /// set reads as the lobby, not as unknown.
        /// </summary>
        未知场景 = -1,
        大厅 = 0,
        /// <summary>
        /// The page with a round's results.
        /// </summary>
        结算页面 = 1,
        /// <summary>
        /// Inside a match.
        /// </summary>
        对局内 = 2,
    }
}

public sealed class BroadCastController : BaseController
{
    public void Clear() { }

    public void DelayInitData(float delay) => NotThereYet.Tell("BroadCastController.DelayInitData");
}

public enum SignRewardState
{
    /// <summary>
    /// As the first member this is 0, the value of a state that was never set, so by default no
    /// reward is offered.
    /// </summary>
    None,
    canGety,
}

public sealed class SignManager : Singleton<SignManager>
{
    public void ResetData() { }

    public bool IsOpen() => true;

    public bool IsRed() => false;

    public SignRewardState RewardState() => SignRewardState.None;

    public void CheckPop(bool force) => NotThereYet.Tell("SignManager.CheckPop");

    public void OpenSign() => App.WindowManager.Open(WindowConst.SignWindow);
}
