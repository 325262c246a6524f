using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The final result of a Guangdong friend match.</summary>
public sealed class FinalResultWindow : BaseFriendFinalResultWindow
{
    protected override int CloseFunction => ResultConst.CloseFinalResult;

    protected override (string Label, string Count)[] Tally(Bean_Desk_FinalItemInfo entry)
    {
        var game = (GameType)(Model?.homeInfo?.Category ?? 0);
        var selfDrawn = ("自    摸", entry.TumoCount + "次");
        var horses = game == GameType.TypeZhuanZhuan ? ("中    鸟", entry.HorseCount + "鸟") : ("中    马", entry.HorseCount + "马");
        if (game == GameType.TypeTwo)
            return [selfDrawn, ("抢杠胡", entry.RobKongCount + "次"), ("吃    胡", entry.RonCount + "次"), horses];
        // A count of -1 means none. Without wins on a discard, only a robbed kong wins on another player's tile.
        var (won, gave) = Room is { ronWin: true } ? ("吃    胡", "点    炮") : ("抢杠胡", "被抢杠");
        return
        [
            selfDrawn,
            (won, Math.Max(0, entry.RonCount) + Math.Max(0, entry.RobKongCount) + "次"),
            (gave, entry.FireCount + "次"),
            horses,
        ];
    }
}
