/*
 * Takes a client into another client's friend room and checks the scores that the result windows
 * show. The running sums link the steps: add-scores is to be called once for each open round
 * result, and check-totals then compares the sums with the final result and empties them.
 */
using System.Globalization;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.Client.TableUi;
using Lumora.Engine;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for a match in a friend room.</summary>
sealed class FriendMatchSteps(ScriptClient client)
{
    readonly Dictionary<long, int> sums = [];

    [Step("follow NAME", "joins the friend room in which that client sits")]
    void Follow(string name)
    {
        var room = 0;
        // The room is read while the named client is current, and joined after that, so that it is
        // this client that enters. Zero stands for no room.
        client
            .Run.Client(name)
            .Game.AsCurrent(() => room = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)?.homeInfo?.HomeId ?? 0);
        GameUtils.JoinRoom(room != 0 ? room : throw new ArgumentException($"{name} sits in no room"), "");
    }

    [Step("add-scores", "adds the scores that the open round result of a friend room shows to each player's sum")]
    void AddScores(string _)
    {
        // A player not yet in the sums starts from 0, so 12 and then -5 make 7. Running the step
        // twice on one result counts it twice.
        foreach (var row in Shown<FriendResultRow>())
            sums[row.Player!.Uid] = sums.GetValueOrDefault(row.Player.Uid) + int.Parse(row.labScore.text, CultureInfo.InvariantCulture);
    }

    [Step("own-score POINTS", "the open round result shows this score for the player, and the others pay exactly that")]
    void OwnScore(string points)
    {
        var scores = Shown<FriendResultRow>().ToDictionary(row => row.Player!.Uid, row => row.labScore.text);
        // The player's score is compared as text, so POINTS must be written just as the label
        // shows it. The scores of all rows must also cancel out: 6, -2, -2, -2 passes.
        if (scores[GameContext.Uid] != points || scores.Values.Sum(score => int.Parse(score, CultureInfo.InvariantCulture)) != 0)
            throw new ArgumentException($"the player has {scores[GameContext.Uid]} among {string.Join(' ', scores.Values)}");
    }

    [Step("check-totals", "checks the open final result against the sums of add-scores, then resets them")]
    void CheckTotals(string _)
    {
        // A player without any added score is expected to show 0. On a mismatch the exception
        // leaves the sums as they are.
        foreach (var column in Shown<FinalResultColumn>())
            if (sums.GetValueOrDefault(column.Player!.Uid) is var sum && int.Parse(column.score.text, CultureInfo.InvariantCulture) != sum)
                throw new ArgumentException($"{column.NickName.Value} has {column.score.text}, the rounds add up to {sum}");
        sums.Clear();
    }

    /// <summary>
    /// Throws on an empty result, as a loop over no rows would otherwise pass without checking
    /// anything.
    /// </summary>
    static List<T> Shown<T>()
        where T : Component =>
        Stage.Current.FindComponents<T>().ToList() is { Count: > 0 } found ? found : throw new ArgumentException("no such result is open");
}
