/*
 * Builds the events of the log and hands them to MWStatistic. A named method picks the event and
 * its values, and the Send overloads turn these into text for SendEvent. Values are told apart by
 * position alone, so their order and number belong to the event. Several methods add facts read at
 * the moment of the call, such as the current room or scene. What must last between calls is kept
 * in State: SetVO stores a record for GetVO or NoLoseOrDouble to read later, and FirstTimeBuy sets
 * a flag that Clear resets.
 */
using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>The game's own event log: what players see and do. This file holds the events that add values of their own.</summary>
public static partial class Statistic
{
    /// <summary>
    /// The same text has several meanings, 1 being both Shown and Yes, so only the position of a
    /// value tells which is meant.
    /// </summary>
    const string Shown = "1",
        Clicked = "2",
        No = "0",
        Yes = "1",
        NoText = "-1";
    const int None = -1;

    /// <summary>
    /// A null list becomes an empty one, so an event without values still goes out. The invariant
    /// culture keeps the number's text independent of the device's language.
    /// </summary>
    public static void SendEvent(int id, IEnumerable<string?>? values) =>
        MWStatistic.Instance.SendEvent(id.ToString(CultureInfo.InvariantCulture), values ?? []);

    static void Send(StatisticEnum kind, params string?[] values) => SendEvent((int)kind, values);

    static void Send(StatisticEnum kind, params int[] values) =>
        SendEvent((int)kind, values.Select(value => value.ToString(CultureInfo.InvariantCulture)));

    /// <summary>
    /// A call with the kind alone would fit both params overloads equally well and not compile;
    /// this overload settles it.
    /// </summary>
    static void Send(StatisticEnum kind) => SendEvent((int)kind, null);

    /// <summary>
    /// Null while no room is set, so each reader needs a fallback.
    /// </summary>
    static BeanHomeDetail? Server => PlayerInfoMgr.Instance.curServerConfigInfo;
    static bool AtTable => App.SceneController.GetCurSceneKey() == SceneConst.Game;

    static string Flag(bool value) => value ? Yes : No;

    /// <summary>Most events count an outcome so. Those that count 1 for a success write it out.</summary>
    static string Outcome(bool succeeded) => succeeded ? "2" : "1";

    /// <summary>
    /// The format D writes the number and not the name: HallButton.Club becomes 5. Members may be
    /// renamed, but not renumbered.
    /// </summary>
    static string Code(Enum value) => value.ToString("D");

    /// <summary>At logout: the next player may report a first purchase.</summary>
    public static void Clear() => Kept.HasPushFirstPurcahse = false;

    // ---- login ----

    /// <summary>Sent at the first start of an installation only.</summary>
    public static void Launch()
    {
        // The flag lies in local storage and so outlasts the run; later starts find it set and
        // send neither event.
        if (!App.LocalStorage.GetBool(LocalStorageKey.LaunchStatsic))
        {
            Send(StatisticEnum.Launch);
            Send(StatisticEnum.LaunchNew);
        }
        App.LocalStorage.SetBool(LocalStorageKey.LaunchStatsic, true);
    }

    public static void EnterHall(int value) => Send(StatisticEnum.EnterHall, value);

    // ---- the lobby ----

    public static void HallMainClick(IEnumerable<string> values) => SendEvent((int)StatisticEnum.HallMainClick, values);

    public static void HallBottomClick(string value) => Send(StatisticEnum.HallBottomClick, Clicked, value);

    public static void HallTopClick(string value) => Send(StatisticEnum.HallTopClick, Clicked, value);

    /// <param name="action">Not sent: the event is always a click.</param>
    public static void VideoClick(string action, string offer, string result) => Send(StatisticEnum.VideoClick, Clicked, offer, result);

    public static void ShareClick(string value) =>
        Send(StatisticEnum.ShareClick, Clicked, value, WeChatController.Instance.IsWeChatAppInstalled() ? "1" : "2");

    public static void AppGuideMiniAwardShow() => Send(StatisticEnum.AppGuideMiniAwardShow, Yes);

    public static void HistoryRecordClick(string button, string place, string own, string atTable)
    {
        // In a player's profile it also counts whose it is, and where it was opened.
        if (place == "2")
            (own, atTable) = (App.RoleInfoManager.IsMyRoleInfo() ? "1" : "2", AtTable ? "1" : "2");
        Send(StatisticEnum.HistoryRecordClick, button, place, own, atTable);
    }

    // ---- purchases and items ----

    public static void ZuanshiToCoin(string cost)
    {
        Log.Debug($"钻石换取金币：{cost}");
        Send(StatisticEnum.ZuanshiToCoin, cost);
    }

    public static void GetZuanshi(string cost)
    {
        Log.Debug($"购买钻石：{cost}");
        Send(StatisticEnum.GetZuanshi, cost);
    }

    /// <param name="kind">The item's kind in the wardrobe.</param>
    /// <param name="id">The item.</param>
    /// <param name="action">1 tried on, 2 worn.</param>
    public static void UserCloth(ClothType kind, int id, int action) =>
        Send(
            StatisticEnum.USER_CLOTH,
            VipMgr.Instance.GetIsVip() ? 1 : 0,
            kind switch
            {
                ClothType.Frame => 1,
                ClothType.Bubble => 2,
                ClothType.Desk => 3,
                _ => 0,
            },
            id,
            action
        );

    /// <summary>
    /// Without a room the last value is 0, whereas ShopItemState and FirstTimeBuy send -1.
    /// </summary>
    public static void GameResurrection(int action, int step, int item, int payment) =>
        Send(StatisticEnum.GameResurrection, action, step, item, payment, Server?.serverId ?? 0);

    public static void ShopItemState(int action, int itemId, int count) =>
        Send(StatisticEnum.ShopItemState, action, itemId, AtTable ? 2 : 1, Server?.serverId ?? -1, count);

    /// <summary>
    /// The fifth value is the place, taken from the first match: with both the Hall view and the
    /// new lobby window showing, it is 1. It is 0 when none of the three is showing.
    /// </summary>
    public static void FreeGold(int platform, int action, int price, int result, int awardType) =>
        Send(
            StatisticEnum.FreeGold,
            platform,
            action,
            price,
            result,
            App.ViewManager.IsShow(ViewConst.Hall) ? 1
                : App.WindowManager.IsShow(WindowConst.NewHallMainWindow) ? 2
                : App.ViewManager.IsShow(ViewConst.GameUI) ? 3
                : 0,
            awardType
        );

    /// <summary>Sent once per login, for a player who had never paid.</summary>
    public static void FirstTimeBuy()
    {
        var shop = PurchaseManager.Instance;
        shop.LogFirstPurchaseData();
        // Stops if the purchase was already reported, if tr is not 0, or if no purchase data is
        // waiting.
        if (Kept.HasPushFirstPurcahse || PlayerInfoMgr.Instance.loginData.tr != 0 || !shop.HasFirstPurchaseData())
            return;
        // The room counts only for a coin game at the table; otherwise -1 is sent.
        var coinRoom = AtTable && GameUtils.GetHomeType() == HomeType.GoldGame ? Server : null;
        Send(StatisticEnum.FirstTimeBuy, shop.firstBuyScene, shop.firstBuyId, shop.firstBuyPrice, coinRoom?.serverId ?? -1);
        // Clearing must follow Send, which reads these fields. The flag then blocks further
        // reports until Clear.
        shop.ClearFirstPurchaseData();
        Kept.HasPushFirstPurcahse = true;
        shop.LogFirstPurchaseData();
    }

    // ---- staged values ----

    public static void SetVO(StatisticEnum id, StatisticVO record) => Kept.VoDic[id] = record;

    /// <summary>
    /// A missing record is logged and answered with a blank one. That one is not stored, so values
    /// written to it are lost unless SetVO is called.
    /// </summary>
    public static StatisticVO GetVO(StatisticEnum id)
    {
        if (Kept.VoDic.TryGetValue(id, out var record))
            return record;
        Log.Error($"取埋点数据失败,ID:{id}");
        return new();
    }

    /// <summary>
    /// Needs an earlier SetVO for this event. The record stays in place, so another call sends the
    /// same five values again.
    /// </summary>
    public static void NoLoseOrDouble()
    {
        if (Kept.VoDic.TryGetValue(StatisticEnum.NoLoseOrDouble, out var offer))
            Send(StatisticEnum.NoLoseOrDouble, offer.value1, offer.value2, offer.value3, offer.value4, offer.value5);
        else
            Log.Error($"不存在埋点数据,ID:{StatisticEnum.NoLoseOrDouble}");
    }

    // ---- rounds ----

    public static void RoundEnd(Push_Desk_RoundEndInfo info)
    {
        // Nothing is sent without a room, with subCategory 0, or when the message carries no
        // duration.
        if (Server is not { subCategory: not 0 } server || DurationOf(info) is not { } duration)
            return;
        if (server.subCategory != BeanHomeDetail.ForCoins)
        {
            // The room may be missing; then the group is sent as 0 and the ownership as No.
            var room = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)?.homeInfo;
            Send(
                StatisticEnum.FRIEND_GAME_END,
                No,
                $"{server.serverId}",
                $"{duration}",
                $"{room?.GroupId ?? 0}",
                Flag(room != null && room.GroupOwner == GameContext.Uid)
            );
        }
        // The or belongs to the pattern, so AtTable is required in both cases. A friends' round at
        // the table therefore sends both events.
        if (server.subCategory is BeanHomeDetail.ForCoins or BeanHomeDetail.ForFriends && AtTable)
            Send(
                StatisticEnum.NewSceneEnd,
                Flag(App.SceneController.GetCurSceneName() == SceneName.GameScene3D),
                Flag(server.subCategory == BeanHomeDetail.ForFriends)
            );
    }

    /// <summary>
    /// Takes the first of the three round records that yields a duration, or null if none does.
    /// </summary>
    static long? DurationOf(Push_Desk_RoundEndInfo info) =>
        info.BeanDeskRoundItemInfo?.Duration ?? info.BeanDeskGZMJRoundItemInfo?.Duration ?? info.BeanDeskSCMJRoundItemInfo?.Duration;

    /// <summary>
    /// Looked up through the current stage at each use, so no static field here holds the state.
    /// </summary>
    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        /// <summary>
        /// One record per event: a second SetVO for the same event replaces the first.
        /// </summary>
        public readonly Dictionary<StatisticEnum, StatisticVO> VoDic = [];
        public readonly Queue<Action> WaitingReports = [];
        public bool HasPushFirstPurcahse;
        public long FuncCollectNum = -1;
    }
}
