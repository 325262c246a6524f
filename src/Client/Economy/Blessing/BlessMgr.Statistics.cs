using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>Reports blessings to analytics.</summary>
public sealed partial class BlessMgr
{
    /// <summary>0 before the first round, 1 in play, 2 a round's result, 3 the final result, -1 without a room.</summary>
    public int GetScene() =>
        App.WindowManager.IsShow(WindowConst.RoundResult) ? 2
        : App.WindowManager.IsShow(WindowConst.FinalResult) ? 3
        : Model?.homeInfo is not { } room ? -1
        : room.Status == (int)HomeStatus.Uninit ? 0
        : 1;

    [CalledByPatches]
    public string GetStatisticRoomType() => Statistic.BlessRoomType();

    [CalledByPatches]
    public string GetStatisticIdByBlessId(int id) => Statistic.BlessItemCode(id);

    public void StatisticBless(BlessAction action, bool canBless) =>
        Statistic.BlessAttempt(action.data.id, action.data.GetPrice(action.num), canBless, GetScene());

    public void ClickIcon() => Statistic.BlessIcon(GetScene());
}
