namespace Lumora.Client.Lobby;

/// <summary>Pop-ups that wait while a match that the player has left still runs: he cannot have what they offer, or is about to return.</summary>
public sealed partial class PopWindowManager
{
    /// <summary>Seconds in which he reads how the match has ended.</summary>
    const float TimeToReadEnd = 3;

    /// <summary>Greets him anew with each pop-up that had to wait.</summary>
    readonly SortedDictionary<PopWindowType, Action> afterMatch = [];

    static bool WaitsForMatch(PopWindowType type) =>
        GuestSeat.TimeLeft > 0
        || type is PopWindowType.RechargeWindow or PopWindowType.TimedOnlineRewardWindow && MatchGuard.IsMatchRunning;

    /// <summary>Call when the match that the player has left is over.</summary>
    public void OnLeftMatchEnded() =>
        InvokeLater(
            () =>
            {
                Action[] due = [.. afterMatch.Values];
                afterMatch.Clear();
                foreach (var greet in due)
                    greet();
            },
            TimeToReadEnd
        );
}
