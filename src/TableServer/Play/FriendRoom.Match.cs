/*
 * Runs a friend room's match from the first deal to the final summary. StartMatch fixes the
 * members and the number of seats, then begins the first round. RoundEnded books each result and
 * either ends the match or sets the timer for the next BeginRound, which Confirm brings forward
 * once all have agreed. Score, dealer and timer are carried from round to round in the fields
 * here, and the timers of votes and absences are stopped here too.
 */
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The match of a friend room: its rounds, its score and its summary.</summary>
sealed partial class FriendRoom
{
    /// <summary>For reading a round's result, from when it opens.</summary>
    const int TimeForResult = 15_000;
    const int PauseBeforeRound = 1000;

    /// <summary>
    /// One line per finished round, so Count + 1 is the number of the round in play.
    /// </summary>
    readonly List<Bean_Desk_RoundItemPointInfo> score = [];
    /// <summary>
    /// Empty until the match starts, which is how EndMatch knows whether there was one.
    /// </summary>
    IReadOnlyList<long> members = [];
    IDisposable? nextRound;
    /// <summary>
    /// Taken from Loop.Now, but nextRoundAt from Loop.Uptime; do not compare the two.
    /// </summary>
    long beganAt,
        nextRoundAt;
    int battle,
        roundsToPlay,
        keptDeals;
    /// <summary>
    /// Zero names nobody; BeginRound then takes the first player in the order from SetTable.
    /// </summary>
    long dealer,
        lastDealer;

    void StartMatch()
    {
        // Called before the state, members and seats are changed below.
        Tables.FriendMatchStarting?.Invoke(this);
        arrival?.Dispose();
        absence?.Dispose();
        State = RoomState.Ready;
        beganAt = Loop.Now;
        battle = Tables.NewBattle();
        members = [.. Players.Select(player => player.Uid)];
        // The match is played with as many seats as there are players now, so this must precede
        // the first BeginRound.
        Rules = Rules with { Seats = Players.Count };
        foreach (var player in Players)
            player.State = PlayerState.Playing;
        dealer = Rules.OwnerDealsFirst ? Owner : 0;
        TellAll(new() { PushStageHomeGo = new() { HomeInfo = Info() } });
        BeginRound();
    }

    void BeginRound()
    {
        nextRound?.Dispose();
        foreach (var player in Players)
            (player.VotesCalled, player.AskedForMore) = (0, false);
        var (order, tiles) = SetTable(dealer);
        dealer = order[0].Uid;
        // The round is given the previous dealer, so lastDealer may only be overwritten
        // afterwards.
        Round = new Round(this, order, tiles, new RoundPlace(battle, score.Count + 1, keptDeals, lastDealer));
        lastDealer = dealer;
        Round.Start();
    }

    public override void RoundEnded(RoundOutcome outcome)
    {
        var line = new Bean_Desk_RoundItemPointInfo { RoundNum = score.Count + 1 };
        foreach (var (uid, points) in outcome.Points)
            line.UserPointMap[uid] = points;
        score.Add(line);
        // Compared before dealer is overwritten. If A deals and stays dealer twice, this counts 1,
        // then 2; when B follows, it returns to 0.
        keptDeals = outcome.NextDealer == dealer ? keptDeals + 1 : 0;
        dealer = outcome.NextDealer;
        // A requested new draw overrides the outcome once, and the flag is cleared with it.
        if (drawsDealerAnew)
            (dealer, keptDeals, drawsDealerAnew) = (0, 0, false);

        // This round's line is already in the score: with 8 rounds to play, the eighth line makes
        // it final.
        var isFinal = score.Count >= roundsToPlay;
        var result = outcome.Result;
        result.RoundItemPointInfoList.AddRange(score);
        result.IsFinal = isFinal;
        if (isFinal)
        {
            EndExtension(agreed: false);
            result.FinalInfo = Summary();
        }
        else
            result.BalanceCountdown = RoundReveal.Time(result, IsQuick) + TimeForResult;
        if (isFinal)
            TellLast(new() { PushDeskRoundEndInfo = result });
        else
            TellAll(new() { PushDeskRoundEndInfo = result });
        TellAll(new() { PushDeskCoinUpdate = outcome.Balances() });

        // The format gives "+12", "-5" or "0".
        foreach (var row in Summary().ItemList)
            Tables.KeepResult(row.Uid, this, $"您离开的好友房已{(isFinal ? "打完" : "结束")}，您的总分：{row.Point:+0;-0;0}");
        if (isFinal)
        {
            EndMatch();
            return;
        }
        // Uses the countdown the players were just sent, so that their display and the timer
        // agree.
        BeginRoundIn(result.BalanceCountdown);
        foreach (var player in Players)
        {
            player.IsOnAutoPlay = false;
            if (player.IsRobot)
                LetRobot(player, after: (2000, 7000), () => Confirm(player));
        }
    }

    public override Refusal? Confirm(Player player)
    {
        if (State == RoomState.Over || Round is not { IsOver: true })
            return Refusal.NoRoundToConfirm;
        // Replaces the long countdown with a short pause. If somebody does not confirm, the
        // countdown runs out and the round begins anyway.
        if (NoteConfirmed(player) && Confirmed.Count == Players.Count)
            BeginRoundIn(PauseBeforeRound);
        return null;
    }

    /// <summary>
    /// Drops the timer already running, so two rounds cannot be started. The time is noted for
    /// players who return meanwhile.
    /// </summary>
    void BeginRoundIn(int milliseconds)
    {
        nextRound?.Dispose();
        nextRound = Loop.After(milliseconds, BeginRound);
        nextRoundAt = Loop.Uptime + milliseconds;
    }

    /// <summary>
    /// Also used after rounds that are not the last. Points are summed over the finished rounds: +8
    /// and -3 give 5, and a round without an entry for the player counts as 0.
    /// </summary>
    Bean_Desk_FinalInfo Summary()
    {
        var info = new Bean_Desk_FinalInfo
        {
            HomeId = Id,
            TotalRound = roundsToPlay,
            CurRound = score.Count,
            BeginTime = beganAt / 1000,
            EndTime = Loop.Now / 1000,
            BattleId = battle,
        };
        foreach (var player in Players)
            info.ItemList.Add(
                new Bean_Desk_FinalItemInfo
                {
                    SerialNumber = info.ItemList.Count + 1,
                    Uid = player.Uid,
                    // Points from an unfinished round do not count.
                    Point = score.Sum(round => round.UserPointMap.GetValueOrDefault(player.Uid)),
                    TumoCount = player.Tally.SelfDrawn,
                    RonCount = player.Tally.OnDiscard,
                    RobKongCount = player.Tally.RobbedKong,
                    FireCount = player.Tally.Fed,
                    HorseCount = player.Tally.Horses,
                }
            );
        return info;
    }

    /// <summary>Neither a vote nor somebody's absence may end the match in the middle of its last round.</summary>
    public override void LeaveToAutoPlay()
    {
        // The clocks are stopped before the vote is forgotten, or they could still fire. A round
        // must exist here.
        absence?.Dispose();
        disbanding?.Clock?.Dispose();
        disbanding = null;
        Round!.VoteEnds();
        base.LeaveToAutoPlay();
    }

    public override void EndWithProgram() => End(DisbandReason.ByOwner, Owner);

    /// <summary>Also tells those whose connection is down, once they are back: the room is gone then.</summary>
    void TellLast(PbMessage message)
    {
        foreach (var player in Players)
            if (!player.IsRobot && !player.Away)
                Tables.SendLastMessage(player.Uid, message);
    }

    void EndMatch()
    {
        if (members.Count > 0)
            Tables.Remember(new PastMatch(Id, request, members));
        Close();
    }

    /// <summary>
    /// A timer left running could begin a round, or end a vote, in a closed room.
    /// </summary>
    protected override void Close()
    {
        base.Close();
        arrival?.Dispose();
        nextRound?.Dispose();
        disbanding?.Clock?.Dispose();
        extension?.Clock?.Dispose();
        absence?.Dispose();
    }

    /// <summary>Only before the match starts.</summary>
    public override bool LeaveForAnother(Player player)
    {
        if (State != RoomState.Waiting)
            return false;
        // Passes the room on to a friend who is present if the owner leaves, and then exits.
        GiveUpSeat(player);
        return true;
    }

    public override Bean_Home_HomeInfo Info()
    {
        var info = base.Info();
        info.ExtendMatchTimes = extensions;
        info.ExtendMatchApplyInfo = extension?.ExtensionInfo(Loop.Uptime, extensionRounds);
        return info;
    }

    protected override void AddTo(Res_Home_Reload snapshot, Player viewer)
    {
        snapshot.DeskInfo.DisbandApplyInfo = disbanding?.DisbandInfo(Loop.Uptime);
        snapshot.DeskInfo.OfflineDisbandInfo = AbsenceInfo();
        snapshot.RoundItemPointInfoList.AddRange(score);
        if (Round is not { IsOver: true })
            return;
        // Reached only between rounds, when the confirmations so far matter. A final result has no
        // countdown and stays as it is.
        snapshot.RoundInfo.RoundOkList.AddRange(Confirmed);
        if (snapshot.RoundEndInfo is not { IsFinal: false } result)
            return;
        // The record is shared by all players, and who returns counts from now.
        snapshot.RoundEndInfo = result.Clone();
        // With 20000 ms announced, who returns after 5000 is told 15000; never less than 0.
        snapshot.RoundEndInfo.BalanceCountdown = (int)Math.Max(0, nextRoundAt - Loop.Uptime);
    }
}
