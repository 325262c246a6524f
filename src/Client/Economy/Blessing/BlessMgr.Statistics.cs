using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>The analytics events of blessings, and their codes.</summary>
public sealed partial class BlessMgr
{
    /// <summary>0 before the first round, 1 in play, 2 a round's result, 3 the final result, -1 without a room.</summary>
    public int GetScene() =>
        App.WindowManager.IsShow(WindowConst.RoundResult) ? 2
        : App.WindowManager.IsShow(WindowConst.FinalResult) ? 3
        : Model?.homeInfo is not { } room ? -1
        : room.Status == (int)HomeStatus.Uninit ? 0
        : 1;

    public string GetStatisticRoomType() => ByRoom(friend: "3", coin: "2");

    public string GetStatisticIdByBlessId(int id) => CodesOf(id).Item;

    public void StatisticBless(BlessAction action, bool canBless) =>
        ReportItem(CodesOf(action.data.id).Attempt, action.data.GetPrice(action.num).ToString(), canBless ? "1" : "0", "");

    public void ClickIcon()
    {
        var scene = GetScene() switch
        {
            0 => "1",
            1 => "4",
            2 => "7",
            3 => "5",
            _ => "",
        };
        Report(StatisticEnum.BlessIcon, "1", "1", ByRoom(friend: "1", coin: "0"), scene);
    }

    internal void ReportItem(string code, string price, string canBless, string direction) =>
        Report(
            StatisticEnum.BlessItem,
            code,
            price,
            canBless,
            IsFriendRoom ? "1" : "0",
            Math.Clamp(GetScene(), 0, 2).ToString(),
            direction
        );

    /// <summary>The first of an event's seven values is always empty.</summary>
    internal static void Report(
        StatisticEnum id,
        string v2,
        string v3 = "",
        string v4 = "",
        string v5 = "",
        string v6 = "",
        string v7 = ""
    ) => Statistic.BlessEvent((int)id, "", v2, v3, v4, v5, v6, v7);

    static string ByRoom(string friend, string coin) =>
        IsFriendRoom ? friend
        : IsCoinMatch ? coin
        : "";

    static (string Item, string Attempt) CodesOf(int id) =>
        (BLESS_ID)id switch
        {
            BLESS_ID.香炉 => ("1", "7"),
            BLESS_ID.关公 => ("2", "8"),
            BLESS_ID.洗手 => ("3", "6"),
            BLESS_ID.财神 => ("4", "10"),
            BLESS_ID.年桔 => ("5", "11"),
            BLESS_ID.结算财神 => ("0", "9"),
            _ => ("", ""),
        };
}
