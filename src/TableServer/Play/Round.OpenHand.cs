namespace Lumora.TableServer.Play;

/// <summary>Opening the hand for all to see: it multiplies the player's wins until the round ends.</summary>
sealed partial class Round
{
    public Refusal? OpenHand(Player player)
    {
        if (board.SeatOf(player) is not { } seat || rules.OpenHand < 2 || seat.Won.Count > 0 || seat.IsOut)
            return Refusal.OpenHandImpossible;
        if (seat.WantsOpenHand || seat.OpenHand > 1)
            return Refusal.OpenHandTwice;
        seat.WantsOpenHand = true;
        return null;
    }

    /// <summary>Cancels a request to open the hand; possible until the player's next discard.</summary>
    public Refusal? KeepHandClosed(Player player)
    {
        if (board.SeatOf(player) is { } seat)
            seat.WantsOpenHand = false;
        return null;
    }

    void ShowHand(Seat seat)
    {
        if (!seat.WantsOpenHand)
            return;
        seat.WantsOpenHand = false;
        seat.OpenHand = rules.OpenHand;
        room.TellAll(
            new()
            {
                PushDeskMingPaiResult = new()
                {
                    Uid = seat.Uid,
                    Point = seat.OpenHand,
                    HandCardLineInfo = Records.Hand(seat, wall, open: true),
                },
            }
        );
    }
}
