/*
 * Checks that the score flow shown to the player agrees with the server's ledger. One step takes
 * the lines from the round just finished, the other from the open history window; both pass them
 * to Compare, which sums up the ledger rows of the last round.
 */
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.Client.TableUi;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for the score flow.</summary>
sealed class ScoreFlowSteps(ScriptClient client)
{
    /// <summary>The ledger's reasons for what players pay each other.</summary>
    static readonly string[] payments =
    [
        "Pass",
        "Chow",
        "Pong",
        "ExposedKong",
        "WinOnDiscard",
        "ConcealedKong",
        "AddedKong",
        "SelfDrawnWin",
        "Turn",
        "FollowDealer",
    ];

    [Step("flow-adds-up", "the lines and the total of the finished coin round's score flow are what the ledger booked after the fee")]
    void FlowAddsUp(string _)
    {
        var model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        Compare([.. model.liushuiInfo, .. model.liushuiInfoGold], model.liushuiTotalMoney);
    }

    [Step("stored-flow-adds-up", "the same for the last coin round's score flow as the records show it; its window must be open")]
    void StoredFlowAddsUp(string _)
    {
        // The pattern fails both when the window is closed and when it has no flow yet.
        if (App.WindowManager.GetWindow<HistoryRecordLiuShuiWindow>(WindowConst.HistoryRecordLiuShui)?.Flow is not { } flow)
            throw new ArgumentException("no stored round is shown");
        Compare([.. flow.Results, .. flow.Payments], flow.Total);
    }

    void Compare(List<LiuShuiData> lines, long total)
    {
        var ledger = client.Game.Accounts.Ledger(GameContext.Uid);
        // The last "table fee" row marks where the latest round begins. That row is then filtered
        // out itself, as its reason is not a payment: after fee -50, rows of 300 and -100 make
        // 200. If there is no fee row the index is -1, and Skip then leaves the whole ledger in.
        var rows = ledger.Skip(ledger.FindLastIndex(row => row.Reason == "table fee")).Where(row => payments.Contains(row.Reason));
        var booked = rows.Sum(row => row.Change);
        // The total must match exactly, while the sum of the lines may be off by less than 1: for
        // 200 booked, 199.6 passes and 199 fails.
        if (total != booked || Math.Abs(Sum(lines) - booked) >= 1)
            throw new ArgumentException($"the lines make {Sum(lines)}, the total is {total}, the ledger booked {booked}");
    }

    /// <summary>
    /// The amount stands in money64 for lines of payType 1 and in money for all others; reading the
    /// wrong field would spoil the sum.
    /// </summary>
    static double Sum(List<LiuShuiData> lines) => lines.Sum(line => line.payType == 1 ? line.money64 : (double)line.money);
}
