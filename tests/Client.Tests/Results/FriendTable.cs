/*
 * Gives friend-room result tests a dealt table, the round-end record to show on it and a way to
 * hand that record to the result controller. A derived test calls Deal first, builds a record with
 * Win, then passes it to Apply. All of them work on the one scripted table held here, which
 * Dispose takes down after the test.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Results;

/// <summary>A friend room's real table and result windows, with the test as its server.</summary>
public abstract class FriendTable : IDisposable
{
    protected const long Right = 1002,
        Top = 1003,
        Left = 1004;

    protected readonly ScriptedTable table = new(paper: false, results: true);

    protected static long Own => GameContext.Uid;
    protected TableGame Game => table.Game;

    public void Dispose()
    {
        table.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static bool Shows(string window) => App.WindowManager.IsShow(window);

    protected void Deal(GameType game = GameType.TypeTuiDaoHu, HomeType kind = HomeType.FriendGame, string rules = "")
    {
        table.Deal(ScriptedTable.Home(game, kind, rules), 5, 9, 13);
        table.Advance(4);
    }

    /// <summary>The round ends now, and the result controller's function gets its record.</summary>
    protected void Apply(int function, Push_Desk_RoundEndInfo end)
    {
        // The model must already say whether the round was the last, and when it ended, before the
        // controller function runs with the record.
        table.Model.roundInfo!.RoundStatus = (int)(end.IsFinal ? RoundStatus.Final : RoundStatus.Balance);
        GameUtils.roundEndTime = PlayerInfoMgr.Instance.GetServerTime(true);
        App.ControllerManager.ApplyFunc(ControllerConst.Result, function, end);
    }

    /// <summary>The local player's self-drawn win; every other horse hits.</summary>
    protected static Push_Desk_RoundEndInfo Win(int horses = 0)
    {
        var round = new Bean_Desk_RoundItemInfo
        {
            EndType = (int)EndType.Tumo,
            DealerUid = Own,
            ResultList =
            {
                new Bean_Desk_ResultItemInfo
                {
                    Uid = Own,
                    ActualCoinIncome = 6,
                    WinCardInfo = ScriptedTable.Tile(5),
                },
            },
        };
        // Tiles run from 1 to 9 and start again, and hits alternate from the first: three horses
        // give tiles 1, 2, 3 with hits 1, 0, 1. With zero horses the player has no HorseInfo entry
        // at all, rather than an empty list.
        if (horses > 0)
            round.HorseInfo[Own] = new()
            {
                HorseList = { Enumerable.Range(0, horses).Select(i => new Bean_Desk_HorseItemInfo { Cid = i % 9 + 1, Hit = 1 - i % 2 }) },
            };
        return new() { BeanDeskRoundItemInfo = round, BalanceCountdown = 15_000 };
    }
}
