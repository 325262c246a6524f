namespace Lumora.TableServer.Play;

/// <summary>Opening the hand for all to see: it multiplies the player's wins until the round ends.</summary>
sealed class OpenHands(Room room, Board board)
{
    /// <summary>The hand opens with the player's next discard.</summary>
    public Refusal? Ask(Player player)
    {
        if (board.SeatOf(player) is not { } seat || board.Rules.OpenHand < 2 || seat.Won.Count > 0 || seat.IsOut)
            return Refusal.OpenHandImpossible;
        if (seat.WantsOpenHand || seat.OpenHand > 1)
            return Refusal.OpenHandTwice;
        seat.WantsOpenHand = true;
        return null;
    }

    /// <summary>Takes the wish back; possible until that discard.</summary>
    public Refusal? Cancel(Player player)
    {
        if (board.SeatOf(player) is { } seat)
            seat.WantsOpenHand = false;
        return null;
    }

    /// <summary>Call after each discard.</summary>
    public void ShowIfWanted(Seat seat)
    {
        if (!seat.WantsOpenHand)
            return;
        seat.WantsOpenHand = false;
        seat.OpenHand = board.Rules.OpenHand;
        room.TellAll(
            new()
            {
                PushDeskMingPaiResult = new()
                {
                    Uid = seat.Uid,
                    Point = seat.OpenHand,
                    HandCardLineInfo = ToProtocol.Hand(seat, board.Wall, open: true),
                },
            }
        );
    }
}
