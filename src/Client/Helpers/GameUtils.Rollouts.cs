/*
 * Answers whether a feature or game type is open by combining the login data with the player's id.
 * The roll-out checks pass a number from Functions to IsTestMode, which compares it with the id's
 * last digit. IsAvailableGameType adds the list of available types and a switch per type, and
 * CheckGameTypeOpen uses it to pick a substitute. The friend-room checks read separate switches
 * and depend on platform and channel.
 */
namespace Lumora.Client.Helpers;

/// <summary>What the server has switched on for this player. In a gradual roll-out the last digit of his id decides.</summary>
public static partial class GameUtils
{
    public enum TestModeType
    {
        /// <summary>The digits below a number.</summary>
        Percent,

        /// <summary>The digits from one to another.</summary>
        Range,

        /// <summary>The digits of a list.</summary>
        Enums,
    }

    /// <summary>
    /// For id 12347 the digit is 7: Percent [8] and Range [3, 7] are true, Enums [1, 2] is false.
    /// Range includes both ends and needs exactly two numbers.
    /// </summary>
    public static bool IsTestMode(TestModeType mode, IReadOnlyList<int> num, bool useWhitelist = false, long uid = 0)
    {
        // Comes before the whitelist, so an empty list is off even for listed players, and num[0]
        // below is always there.
        if (num.Count == 0)
            return false;
        if (uid < 1)
            uid = GameContext.Uid;
        // A listed player is in whatever his digit; others still go on to the digit.
        if (useWhitelist && PlayerInfoMgr.Instance.loginData?.WhiteList is { } list && list.Any(entry => entry.AsLong() == uid))
            return true;
        var digit = (int)(uid % 10);
        return mode switch
        {
            TestModeType.Enums => num.Contains(digit),
            TestModeType.Range => num.Count == 2 && num[0] <= digit && digit <= num[1],
            TestModeType.Percent => digit < num[0],
            _ => false,
        };
    }

    /// <summary>
    /// Without login data the number is 0, which lets nobody in; 3 admits the digits 0 to 2, and 10
    /// everyone.
    /// </summary>
    public static bool IsHongZhongXiuliuTest() => IsTestMode(TestModeType.Percent, [Functions?.hongZhongXueliu ?? 0]);

    public static bool IsHongZhongXiuliuBXPTest() => IsTestMode(TestModeType.Percent, [Functions?.hongZhongXueliuBXP ?? 0]);

    public static bool IsCrazyTest(long uid) => IsTestMode(TestModeType.Percent, [Functions?.zuoPaiWuXianHu ?? 0], false, Math.Max(0, uid));

    /// <summary>True when the type is hidden from this player.</summary>
    public static bool IsGameTypeNotBelongToGrayScaleTest(GameType type) =>
        type == GameType.TYPE_CRAZYMJ && !IsCrazyTest(0) || !IsHongZhongXiuliuTest() && IsHongZhongXueLiuType(type);

    public static bool IsAvailableGameType(GameType type)
    {
        if (!GetAvailableGameType().Contains((int)type))
            return false;
        if (type == GameType.TYPE_HONGZHONGXUELIU_BXP && !IsHongZhongXiuliuBXPTest())
            return false;
        // Only an explicit false closes a type; a missing table or entry counts as open.
        return Functions?.gameTypes is not { } switches || !switches.TryGetValue(type, out var open) || open;
    }

    /// <summary>
    /// The substitute is returned without a check of its own, and other types come back unchanged.
    /// </summary>
    public static GameType CheckGameTypeOpen(GameType type) =>
        type switch
        {
            GameType.TypeHZTuiDaoHu when !IsAvailableGameType(type) => GameType.TypeTuiDaoHu,
            GameType.TYPE_GUOHU100 when !IsAvailableGameType(type) => GameType.Type100,
            _ => type,
        };

    public static bool isFriendRoomOpen() => IsFriendSwitchOn(sw => sw.friendGameOpen);

    public static bool isFriendRoomHistoryOpen() => IsFriendSwitchOn(sw => sw.friendGameHistoryOpen);

    public static bool CheckOpenFriendRoom() => App.HistoryRecordManager.LastPlayHomeType == HomeType.FriendGame && openFriendRoom;

    static Fc? Functions => PlayerInfoMgr.Instance.loginData?.fc;

    /// <summary>
    /// iOS is on without reading the switch. Elsewhere the listed channels are off, and the rest
    /// need login data with the value 1.
    /// </summary>
    static bool IsFriendSwitchOn(Func<Sw, int> which) =>
        App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios
        || Android.GetChannel() is not (AndroidChannel.OPPO or AndroidChannel.VIVO or AndroidChannel.VIVOAD)
            && PlayerInfoMgr.Instance.loginData?.sw is { } sw
            && which(sw) == 1;
}
