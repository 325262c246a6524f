/*
 * Turns the numeric values of a room option into the words shown for them. OfRadioRow answers for
 * options laid out as radio buttons, and its null tells the caller that the key is none of these.
 * OfTick serves tick options, where a list is needed only from two values on. Both pair words with
 * values by position alone, so the order of the two lists must agree.
 */
using static Lumora.Client.Lobby.RuleType;

namespace Lumora.Client.Lobby;

/// <summary>The words for the values of an option. The n-th text stands for the n-th value.</summary>
static class ChoiceTexts
{
    /// <summary>The values and texts of an option that is a row of radio buttons; null for any other.</summary>
    public static (List<int> Values, List<string> Texts)? OfRadioRow(string key, List<int> values, GameType type)
    {
        // Handled before the table because here the game type can replace the values as well as
        // the texts.
        if (key == OpenGhostType)
            return WildTiles(values, type);
        // Arms with Each make a text from the value itself; the fixed lists go by position and do
        // not look at the values.
        List<string>? texts = key switch
        {
            RoundNum => Each(values, v => $"{v}局"),
            MaxWinFen => Each(values, v => v == 0 ? "不封顶" : $"{v}分封顶"),
            FlowerCount => Each(
                values,
                v =>
                    v == 0 ? "无花"
                    : v is 2 or 4 or 6 or 8 ? $"{v}花"
                    : null
            ),
            flowerScore => Each(values, v => $"{v}分"),
            horseDiFen => ["马跟底分", "1马"],
            BuyWin => Each(
                values,
                v =>
                    v == 0 ? "不买胡"
                    : v is 3 or 5 ? $"买{v}"
                    : null
            ),
            MutiCanHu => Each(
                values,
                v =>
                    v == 0 ? "无番起胡"
                    : v is 3 or 4 or 5 ? $"{v}番起胡"
                    : null
            ),
            ConfirmDealer => ["随机坐庄", "房主坐庄"],
            RoundDealer => ["赢家坐庄", "逆时针轮换"],
            RuleType.HorseRule => ["另一副牌开马", "剩余牌开马"],
            QuickMode => ["正常", "极速(省时约30%)"],
            PlayerNum => ["2人", "3人", "4人"],
            SystemCountdownTime => Each(values, v => v == 0 ? "无托管" : $"{v}秒"),
            OpenChickenRule => ["本鸡", "翻牌鸡", "上下鸡"],
            WholeHouse => ["手中鸡", "满堂鸡"],
            TumoMutiple => ["自摸加底", "自摸加倍", "自摸不加倍"],
            PointBar => ["点杠花当自摸", "点杠花当点炮"],
            ToolSwitch => ["关闭", "打开"],
            MaxWin => Each(values, v => $"{v}倍"),
            FanComb => ["不可叠加", "可叠加"],
            _ => null,
        };
        // Cuts a fixed list to the number of values: two values for PlayerNum get "2人" and "3人",
        // whatever the values are.
        return texts == null ? null : (values, [.. texts.Take(values.Count)]);
    }

    /// <summary>The value list of a tick option; null when it has only one value.</summary>
    public static List<string>? OfTick(string key, List<int> values) =>
        values.Count < 2
            ? null
            : Each(
                values,
                v =>
                    key switch
                    {
                        RedDragonPoint => $"{v}分",
                        RonWinLowestScore => $"{v}分起吃",
                        TwelveGroundMinMulti => $"{v}倍及以上承包",
                        KongAddHorse => $"{v}马",
                        _ => $"{v}倍",
                    }
            );

    /// <summary>
    /// A null text is dropped without leaving a gap, so the pairing by position holds only while
    /// every value has a text.
    /// </summary>
    public static List<string> Each(List<int> values, Func<int, string?> text) => [.. values.Select(text).OfType<string>()];

    /// <summary>
    /// The first three cases ignore the offered values and return their own list; a 6 among the
    /// offered ones is enough to choose the list of five. There 6 stands third, beside "红中做鬼",
    /// which keeps 3 and 4 beside "翻鬼" and "翻双鬼". Otherwise the offered values stay and take the
    /// first texts: [1, 2, 3] gets "无鬼", "白板做鬼" and "翻鬼".
    /// </summary>
    static (List<int>, List<string>) WildTiles(List<int> offered, GameType type) =>
        type == GameType.TypeBaiDaJiHu ? ([5], ["花牌做鬼"])
        : type == GameType.TypeHongZhong ? ([1, 2], ["无鬼", "白板做鬼"])
        : type is GameType.TypeTuiDaoHu or GameType.TypeZhuoPaiTuiDaoHu || offered.Contains(6)
            ? ([1, 2, 6, 3, 4], ["无鬼", "白板做鬼", "红中做鬼", "翻鬼", "翻双鬼"])
        : (offered, [.. ((string[])["无鬼", "白板做鬼", "翻鬼", "翻双鬼"]).Take(offered.Count)]);
}
