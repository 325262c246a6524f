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
        var booked = ledger
            .Skip(ledger.FindLastIndex(row => row.Reason == "table fee"))
            .Where(row => payments.Contains(row.Reason))
            .Sum(row => row.Change);
        var lines = model.liushuiInfo.Concat(model.liushuiInfoGold).Sum(line => line.payType == 1 ? line.money64 : (double)line.money);
        if (model.liushuiTotalMoney != booked || Math.Abs(lines - booked) >= 1)
            throw new ArgumentException($"the lines make {lines}, the total is {model.liushuiTotalMoney}, the ledger booked {booked}");
    }
}
