namespace Lumora.TableServer.Play;

/// <summary>In Sichuan and crazy coin rooms, the round waits for bankrupt players to recharge or to concede.</summary>
sealed class Recharges(Room room, Board board, TableInfo info)
{
    const int TimeToRecharge = 15_000;
    const int LongerToRecharge = 30_000;

    /// <summary>
    /// Extra time, because the client starts its countdown after the win animation, asks once more at its end and then concedes itself.
    /// </summary>
    const int Grace = 7000;

    readonly Dictionary<Seat, IDisposable> clocks = [];
    readonly HashSet<Seat> prolonged = [];
    Action? whenSolvent;

    /// <summary>Gives players without coins time to recharge, and goes on when nobody is left who needs it.</summary>
    public void Await(Action step)
    {
        whenSolvent = step;
        foreach (var seat in board.Seats)
        {
            if (seat.IsOut || seat.Credit != Credit.Fine || room.Held(seat.Player) > 0)
                continue;
            seat.Credit = Credit.Recharging;
            seat.MayGetShields = true;
            GiveTime(seat, seat.Player.IsRobot ? room.Chance.Next(2000, 5000) : TimeToRecharge + Grace, TimeToRecharge);
            TellCredit(seat, TimeToRecharge / 1000);
        }
        GoOn();
    }

    /// <param name="milliseconds">When the player concedes.</param>
    /// <param name="shown">What the clients count down; they begin later.</param>
    void GiveTime(Seat seat, int milliseconds, int shown)
    {
        StopClock(seat);
        seat.RechargeUntil = room.Loop.Uptime + shown;
        clocks[seat] = room.Loop.After(milliseconds, () => Concede(seat));
    }

    void StopClock(Seat seat)
    {
        if (clocks.Remove(seat, out var clock))
            clock.Dispose();
    }

    void TellCredit(Seat seat, int seconds = 0) =>
        room.TellAll(
            new()
            {
                PushDeskBrokenStatus = new()
                {
                    Uid = seat.Uid,
                    Status = (int)seat.Credit,
                    LeftTime = seconds,
                },
            }
        );

    void GoOn()
    {
        if (whenSolvent is not { } step || board.Seats.Exists(seat => seat.Credit == Credit.Recharging))
            return;
        whenSolvent = null;
        step();
    }

    void Concede(Seat seat)
    {
        StopClock(seat);
        seat.Credit = Credit.Out;
        seat.IsOut = true;
        TellCredit(seat);
        GoOn();
    }

    // What players do meanwhile.

    public Refusal? GiveUp(Player player)
    {
        if (Recharging(player) is not { } seat)
            return Refusal.NothingOffered;
        Concede(seat);
        return null;
    }

    /// <summary>The player has started a payment, which extends the time to recharge once.</summary>
    public Refusal? WillPay(Player player)
    {
        if (Recharging(player) is not { } seat)
            return Refusal.NothingOffered;
        if (!prolonged.Add(seat))
            return null;
        GiveTime(seat, LongerToRecharge + Grace, LongerToRecharge);
        room.TellAll(new() { PushDeskPlayerInfo = new() { PartnerInfo = info.Partner(seat) } });
        return null;
    }

    /// <summary>The player's balance has grown.</summary>
    public void Recharged(Player player)
    {
        if (Recharging(player) is not { } seat || room.Held(player) <= 0)
            return;
        StopClock(seat);
        seat.Credit = Credit.Fine;
        TellCredit(seat);
        GoOn();
    }

    Seat? Recharging(Player player) => board.SeatOf(player) is { Credit: Credit.Recharging } seat ? seat : null;

    public void Cancel()
    {
        foreach (var clock in clocks.Values)
            clock.Dispose();
        whenSolvent = null;
    }
}
