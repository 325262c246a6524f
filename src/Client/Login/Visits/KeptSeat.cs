using System.Collections;

namespace Lumora.Client.Login;

/// <summary>The match that waits for a guest who has gone home for a moment. He reads there when it is over.</summary>
static class KeptSeat
{
    /// <summary>Seconds between two questions to the friend's game, and in which it has to answer.</summary>
    const float Step = 5;

    const string Path = "vmr/friend/left-match";

    /// <param name="uid">The guest's id in his friend's game.</param>
    /// <param name="session">What he is signed in with there; empty if his program has ended since.</param>
    public static IEnumerator Watch(long uid, string session)
    {
        var waits = false; // the friend's game counts the time from when it misses him
        while ((GuestSeat.TimeLeft > 0 || waits) && GuestSeat.Visit is { } seat)
        {
            yield return Wait.Seconds(Step);
            if (App.SceneController.GetCurSceneKey() != SceneConst.Hall || session.Length == 0 || seat.Game.Length == 0)
                continue;
            // Nobody else who answers there may learn the session.
            Stage.Current.Single<Web>().Known.Add(seat.Server, seat.Game);
            var asked = WebRequest
                .Get($"{seat.Server}{Path}?&uid={uid}&session={Uri.EscapeDataString(session)}&room={seat.Room}")
                .WithTimeOut(Step)
                .WithLimit(1000)
                .Send();
            yield return asked;
            var match = Json.Parse(asked.Text).Get("data");
            waits = match.Bool("waits");
            if (match == null || waits)
                continue;
            GuestSeat.Leave();
            Visits.Current.CloseWayBack();
            var host = seat.Host.Length > 0 ? Text.Literal(seat.Host) : "好友";
            HostQuestion.Tell(
                "牌局已经结束",
                match.Get("points") == null
                    ? $"和 {host} 的这场牌中断了，没打完的一局不算"
                    : $"和 {host} 的这场牌，您的总分是 {match.Long("points"):+0;-0;0}"
            );
        }
        App.PopWindowManager.OnLeftMatchEnded();
    }
}
