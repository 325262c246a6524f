using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The golden-bell shields of the paid revive packs: each makes the house pay for one loss in this round.</summary>
sealed class Shields(Room room, Board board)
{
    /// <summary>Grants shields by the pack's price in premium currency, once for each time that the player went bankrupt.</summary>
    public void Give(Player player, long price)
    {
        if (price < 1 || board.SeatOf(player) is not { MayGetShields: true, IsOut: false } seat)
            return;
        seat.MayGetShields = false;
        var count = price switch
        {
            < 10 => 1,
            < 200 => 2,
            < 1000 => 3,
            _ => 4,
        };
        Add(seat, count);
        room.NoteShieldsPaid(seat.Uid, count);
    }

    /// <summary>The tiles are dealt: who has paid for shields in a round that was cut off has them in this one.</summary>
    public void Return()
    {
        foreach (var seat in board.Seats.Where(seat => !seat.Player.IsRobot))
            if (room.TakeShieldsKept(seat.Uid) is > 0 and var count)
                Add(seat, count);
    }

    void Add(Seat seat, int count)
    {
        seat.Shields += count;
        room.TellAll(CountOf(seat));
    }

    /// <summary>Sends the shield counts again after a reconnect snapshot.</summary>
    public void Remind(Player viewer)
    {
        foreach (var seat in board.Seats.Where(seat => seat.Shields > 0))
            room.Tell(viewer, CountOf(seat));
    }

    static PbMessage CountOf(Seat seat) =>
        new()
        {
            PushJinZhongZhaoInfo = new() { Uid = seat.Uid, Count = seat.Shields },
        };

    /// <summary>Spares the losers of a win who have a shield.</summary>
    public void Use(Payment[] together)
    {
        if (together[0].Win is null)
            return;
        foreach (var seat in board.Seats)
        {
            if (seat.Shields == 0 || together.Sum(payment => payment.Change[seat.Index]) >= 0)
                continue;
            seat.Shields--;
            foreach (var payment in together)
            {
                (payment.Change[seat.Index], payment.Broke[seat.Index]) = (0, false);
                payment.Shielded.Add(seat);
            }
            room.TellAll(CountOf(seat));
        }
    }
}
