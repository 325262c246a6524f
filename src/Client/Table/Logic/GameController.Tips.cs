using System.Globalization;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Rule tips that the server pushes by number; the text depends on the game type.</summary>
public sealed partial class GameController
{
    const int TipsADay = 3;

    // Numbers of the tips.
    const int FirstAboutWild = 9,
        LastAboutWild = 11,
        GoalsMissing = 13;

    const float ShortTip = 1.5f,
        LongTip = 3;

    void OnHomeTips(object? body)
    {
        if (body is not PbMessage { PushHomeTips: { } push })
            return;
        var game = (GameType)(Room?.category ?? 0);
        if (TipText(push.TipId, game) is not { } text)
            return;
        var aboutWild = push.TipId is >= FirstAboutWild and <= LastAboutWild;
        if (aboutWild && !CountTip(push.TipId))
            return;
        // It explains the tile that has just been drawn or discarded, so it goes with the next one.
        var (wall, hand) = Counts();
        // Why there is no button to win must be told at once; how wild tiles are played can wait.
        Overlay?.notices.Say(
            aboutWild ? NoticeRank.Round : NoticeRank.Action,
            text,
            () => Counts() == (wall, hand),
            push.TipId == GoalsMissing ? LongTip : ShortTip
        );

        (int?, int?) Counts() => (Model.wallInfo?.RemainCardNum, Model.handCardNumInfo?.GetValueOrDefault(GameContext.Uid));
    }

    string? TipText(int tip, GameType game)
    {
        var tile = GameUtils.IsHongZhongXueLiuType(game) ? "红中" : "花牌";
        var money = GameUtils.IsBeanType(game) ? "金豆" : "金币";
        return tip switch
        {
            1 when game == GameType.TypeTuiDaoHu => "推倒胡中只能自摸、抢杠胡，不能点炮",
            2 when game is GameType.Type100 or GameType.TypeHongZhong or GameType.TypeZhuoPaiTuiDaoHu or GameType.TypeHuiZhouZhuangBuHua =>
                "鸡胡只能自摸胡或抢杠胡，不能点炮",
            2 when game == GameType.TypeHuiZhouZhuangGuiPai => "鸡胡不可胡牌",
            3 => "手里没豆时，平胡不能被点炮",
            4 => "未过圈，不可胡",
            5 => "飞牌不可抢杠胡",
            6 => $"胡牌{money}数不能超过开局时的{money}和当前{money}中较多的一个",
            7 => "抢杠胡计为点炮胡牌，不进行买马",
            8 => "鸡胡不可胡",
            9 => $"{tile}不能单钓任意牌，只能自摸{tile}",
            10 => $"{tile}可以打出，视为1次杠，并摸一张牌",
            11 => $"{tile}打出时不可以被吃胡",
            12 => LowestScore() is { } score ? $"番型分{score}分起可以吃胡" : "不满足吃胡最低分",
            GoalsMissing => "还有目标没有完成，现在胡牌会闯关失败。要胡就再按一次。",
            _ => null,
        };
    }

    /// <summary>The room's minimum score for a win on a discard, as written in its rules.</summary>
    string? LowestScore() =>
        Model.homeConfig.Get("ronWinLowestScore") is { } score && GameUtils.GetNumberFromJson(Model.homeConfig, "ronWinLowestScore") > 0
            ? score.ToJsonString()
            : null;

    /// <summary>Counts one showing; false once the tip has shown three times today on this device.</summary>
    static bool CountTip(int tip)
    {
        var (countKey, timeKey) = ($"gameHint{tip}cnt", $"gameHint{tip}time");
        var now = PlayerInfoMgr.ServerSeconds;
        var shown = GameUtils.CheckIsAnotherDay(Stored(timeKey), now) ? 0 : Stored(countKey);
        if (shown >= TipsADay)
            return false;
        GameUtils.SetLocalStorage(countKey, (shown + 1).ToString(CultureInfo.InvariantCulture));
        GameUtils.SetLocalStorage(timeKey, now.ToString(CultureInfo.InvariantCulture));
        return true;

        static long Stored(string key) =>
            long.TryParse(GameUtils.GetLocalStorage(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
                ? Math.Max(0, number)
                : 0;
    }
}
