using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A table of a coin room: it fills up in a few seconds, plays round after round, and replaces who leaves.</summary>
sealed class CoinTable : Room
{
    /// <summary>Players who arrive within this many milliseconds share a table; then robots fill the empty seats.</summary>
    const int Gathering = 2500;

    /// <summary>What the players are told to wait at most.</summary>
    const int SearchSeconds = 10;

    /// <summary>Who has not agreed to another round after so many milliseconds loses his seat.</summary>
    const int TimeToConfirm = 90_000;
    const int PauseBeforeRound = 1000;
    const int SecondsToAct = 15;

    /// <summary>People come and go: for how many rounds a robot stays, on average.</summary>
    const int StaysAbout = 12;

    /// <summary>In a table's first rounds no robot has had enough.</summary>
    const int RoundsTogether = 2;

    IDisposable? waiting;
    List<Piece>? lastTiles;
    int battle,
        rounds,
        keptDeals;
    long dealer,
        lastDealer;

    public CoinTable(Tables tables, int id, CoinRoom level)
        : base(tables, id, RoomKind.Coin, level.Rules)
    {
        Level = level;
        State = RoomState.Ready;
    }

    public CoinRoom Level { get; }
    public override int ServerId => Level.ServerId;
    public bool IsGathering => State == RoomState.Ready && Round is null && Players.Count < Rules.Seats;
    public override int TimeToAct => SecondsToAct * 1000;

    protected override JsonObject Options()
    {
        var text = RoomText.Of(Level);
        text["systemCountdownTime"] = SecondsToAct;
        return text;
    }

    // Joining and leaving.

    public void Join(Persona persona)
    {
        Seat(persona);
        TellSearch(persona.Uid);
        if (Players.Count == Rules.Seats)
            Fill();
        else
            waiting ??= Loop.After(Gathering, Fill);
    }

    /// <summary>Tells the player that matchmaking is running; sent again to a player who reconnects meanwhile.</summary>
    public void TellSearch(long uid) =>
        Tables.Send(
            uid,
            new()
            {
                ResHomeMatch = new() { ServerId = Level.ServerId, Countdown = SearchSeconds },
            }
        );

    void Seat(Persona persona)
    {
        var player = Sit(persona, FreePlace(Rules.Seats));
        player.State = PlayerState.Playing;
    }

    void Fill()
    {
        waiting?.Dispose();
        waiting = null;
        if (!HasPeople)
        {
            Close();
            return;
        }
        // Whoever looked like the one who has just left would seem to be him, under another name.
        Player[] before = [.. Round?.Seats.Select(seat => seat.Player) ?? []];
        while (Players.Count < Rules.Seats)
        {
            var robot = Tables.RobotPool.Hire([.. Players, .. before]);
            Tables.RobotPool.Equip(robot.Uid, Level.Currency, Level.MinCoins, Level.MaxCoins);
            Seat(robot);
        }
        if (battle == 0)
            battle = Tables.NewBattle();
        TellAll(new() { PushStageHomeGo = new() { HomeInfo = Info() } });
        BeginRound();
    }

    /// <summary>Whether the player has tiles in a running round: not before the deal, between rounds, or once out of play.</summary>
    public bool IsPlaying(Player player) => Round is { IsDealt: true, IsOver: false } round && !round.IsDoneWith(player);

    /// <summary>
    /// A player's coins are at stake until his round is paid or he is out of play, and again once he has agreed to the next one.
    /// </summary>
    public bool HoldsStakeOf(long uid) =>
        Find(uid) is { } player
        && Round switch
        {
            null => true,
            { IsOver: true } => Confirmed.Contains(uid),
            _ => !Round.IsDoneWith(player),
        };

    public override bool LeaveForAnother(Player player)
    {
        if (IsPlaying(player))
            return false;
        Leave(player);
        return true;
    }

    /// <summary>Who still has a part in the round keeps his seat, or he could play at two tables with the same coins.</summary>
    public void Quit(Player player)
    {
        if (IsPlaying(player))
            HandOver(player);
        else
            Leave(player);
    }

    /// <summary>A robot takes over; the player can return to the seat until the round ends.</summary>
    void HandOver(Player player)
    {
        player.Away = true;
        Round!.SetAutoPlay(player, true);
    }

    public override Refusal? Exit(Player player)
    {
        var gone = player.Info(Id);
        gone.Status = (int)(IsPlaying(player) ? PlayerState.Left : PlayerState.Free);
        Tell(
            player,
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = IsGathering ? 0 : Id,
                    HomeInfo = Info(),
                    PlayerInfo = gone,
                },
            }
        );
        Quit(player);
        return null;
    }

    void Leave(Player player)
    {
        if (IsInRound)
        {
            // The others play on without him, while he is free to join another room.
            HandOver(player);
            Tables.Left(player.Uid, this);
            return;
        }
        StandUp(player);
        if (!HasPeople)
            Close();
        else if (Round is { IsOver: false } undealt)
        {
            undealt.Abandon();
            Fill();
        }
        else if (Round is not null)
            ContinueWhenAllAgree();
    }

    /// <summary>Ends a seat that the player did not ask to leave, and tells him with his balance.</summary>
    void EndSeat(Player player, Push_Desk_CoinUpdate? balances = null)
    {
        if (!player.IsRobot)
            Tables.TellSeatEnded(player.Uid, this, balances);
        StandUp(player);
    }

    protected override void Close()
    {
        waiting?.Dispose();
        base.Close();
    }

    // Rounds.

    void BeginRound()
    {
        waiting?.Dispose();
        if (Find(dealer) is null)
            keptDeals = 0;
        var (order, tiles) = SetTable(dealer, lastTiles);
        dealer = order[0].Uid;
        Round = new Round(this, order, tiles, new RoundPlace(battle, rounds + 1, keptDeals, lastDealer));
        foreach (var player in Players)
            player.Stake = Held(player);
        Round.Start();
        ShowRound(begins: true);
    }

    /// <summary>Again, since matchmaking still hid the table from a new player when the round began.</summary>
    public override void TilesDealt()
    {
        ShowRound(begins: false);
        if (Rules.Family != Family.Guangdong)
            Round!.Shields.Return();
    }

    void ShowRound(bool begins)
    {
        foreach (var player in Players.Where(player => !player.IsRobot && Level.Currency == Currency.Coin))
            Tables.ShowCoinRound(player.Uid, begins);
    }

    public override void RoundEnded(RoundOutcome outcome)
    {
        rounds++;
        keptDeals = outcome.NextDealer == dealer ? keptDeals + 1 : 0;
        lastDealer = dealer;
        dealer = outcome.NextDealer;
        lastTiles = [.. Round!.Gathered];
        foreach (var player in Players)
            if (!player.IsRobot && !player.Away)
                Tell(player, new() { PushDeskRoundEndInfo = WithOffers(player, outcome.Result) });
        var balances = outcome.Balances();
        TellAll(new() { PushDeskCoinUpdate = balances });

        foreach (var player in Players.ToArray())
        {
            player.IsOnAutoPlay = false;
            var change = balances.UpdateInfo.GetValueOrDefault(player.Uid)?.UpdateNum64 ?? 0;
            Tables.KeepResult(player.Uid, this, AmountText.OfLeftMatch(change, Level.Currency == Currency.Bean));
            // Players who left during the round lose their seats now, as do robots whose balance no longer suits the room or who have had enough.
            if (player.Away)
                EndSeat(player, balances);
            else if (!player.IsRobot)
                Tables.RepeatInvitation(player.Uid);
            else if (!Suits(player) || rounds > RoundsTogether && Chance.Next(StaysAbout) == 0)
                StandUp(player);
            else
                LetRobot(player, after: (2500, 6000), () => Confirm(player));
        }
        if (!HasPeople)
            Close();
        else
            waiting = Loop.After(TimeToConfirm, DropTheUndecided);
    }

    Push_Desk_RoundEndInfo WithOffers(Player reader, Push_Desk_RoundEndInfo result)
    {
        if (Level.Currency != Currency.Coin || Level.SureWin || Tables.AddOffers is not { } add)
            return result;
        var own = result.Clone();
        add(reader.Uid, own);
        return own;
    }

    bool Suits(Player player) => Level.Admits(Held(player));

    public override Refusal? Confirm(Player player)
    {
        if (State == RoomState.Over || Find(player.Uid) != player)
            return Refusal.TableGone;
        if (Round is not { IsOver: true })
            return Refusal.NoRoundToConfirm;
        if (!player.IsRobot && !Suits(player))
            return Held(player) < Level.MinCoins ? Refusal.TooFewCoins : Refusal.TooManyCoins;
        if (NoteConfirmed(player))
            ContinueWhenAllAgree();
        return null;
    }

    void ContinueWhenAllAgree()
    {
        if (!Players.All(player => Confirmed.Contains(player.Uid)))
            return;
        waiting?.Dispose();
        waiting = Loop.After(
            PauseBeforeRound,
            () =>
            {
                // Some coins may have gone since their owner agreed.
                foreach (var player in Players.Where(player => Held(player) < Level.MinCoins).ToArray())
                    EndSeat(player);
                if (Players.Count < Rules.Seats)
                    Fill();
                else
                    BeginRound();
            }
        );
    }

    void DropTheUndecided()
    {
        foreach (var player in Players.Where(player => !Confirmed.Contains(player.Uid)).ToArray())
            EndSeat(player);
        if (HasPeople)
            ContinueWhenAllAgree();
        else
            Close();
    }

    // Money.

    public override long Held(Player player) => Tables.Bank.Balance(player.Uid, Level.Currency);

    public override void Pay(IReadOnlyDictionary<long, long> changes, string reason)
    {
        Tables.Bank.Settle(Level.Currency, changes, reason);
        Tables.StakesMoved?.Invoke(this, changes);
    }

    public override long BasePoint => Level.BasePoint;
    public override long Fee => Level.Cost;
    public override bool HousePaysForLosers => Level.SureWin;

    protected override void AddTo(Res_Home_Reload snapshot, Player viewer)
    {
        // Posted, so that it is sent after the snapshot.
        if (Round is not null && Level.Currency == Currency.Coin)
            Loop.Post(() => Tables.ShowCoinRound(viewer.Uid, begins: false));
        if (Round is not { IsOver: true })
            return;
        // The record is shared by all players.
        snapshot.RoundEndInfo = WithOffers(viewer, snapshot.RoundEndInfo).Clone();
        snapshot.RoundEndInfo.IsPaid = Tables.IsPaid?.Invoke(viewer.Uid, Round.Place) == true;
        snapshot.RoundInfo.RoundOkList.AddRange(Confirmed);
    }
}
