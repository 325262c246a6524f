using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Table;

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
        "drawn round",
    ];

    [Step("flow-adds-up", "the lines and the total of the finished coin round's score flow are what the ledger booked after the fee")]
    void FlowAddsUp(string _)
    {
        var model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        var ledger = client.Game.Accounts.Ledger(GameContext.Uid);
        var rows = ledger.Skip(ledger.FindLastIndex(row => row.Reason == "table fee")).Where(row => payments.Contains(row.Reason)).ToList();
        var booked = rows.Sum(row => row.Change);
        var (results, journal) = (Sum(model.liushuiInfo), Sum(model.liushuiInfoGold));
        if (model.liushuiTotalMoney != booked || Math.Abs(results + journal - booked) >= 1)
            throw new ArgumentException(
                $"the lines make {results + journal}, the total is {model.liushuiTotalMoney}, the ledger booked {booked}"
            );
    }

    static double Sum(List<LiuShuiData> lines) => lines.Sum(line => line.payType == 1 ? line.money64 : (double)line.money);
}
