using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>
/// One round, from the dice to the last payment. It conducts the turns, claims and wins; whatever else has a state of its own is a class
/// of its own, made in the constructor.
/// </summary>
sealed partial class Round
{
    // The client handles no messages while it animates a win or a kong, so the next countdown starts after these pauses.
    const int WinShown = 2200;
    const int KongShown = 600;
    const int LockedHandPause = 1000;

    // From the deal until they have laid out the tiles, and turned up the wild ones: the dealer's clock starts only then.
    const int TilesShown = 2000;
    const int WildTilesShown = 4000;

    readonly Room room;
    readonly GameRules rules;
    readonly Board board;
    readonly StepTimer timer;
    readonly Moves moves;
    readonly WinJudge judge;
    readonly Wins wins = new();

    readonly Questions questions;
    readonly Announcer announcer;
    readonly Tips tips;

    readonly Ledger ledger;
    readonly ScoreJournal journal;
    readonly FollowedDealer followedDealer;

    readonly Opening opening;
    readonly GuangdongEnd guangdongEnd;
    readonly SichuanEnd sichuanEnd;
    readonly TableSnapshot snapshot;
    readonly RoundArchive archive;

    Push_Desk_RoundEndInfo? result;

    /// <param name="players">In turn order, the dealer first.</param>
    /// <param name="tiles">The shuffled wall.</param>
    public Round(Room room, IReadOnlyList<Player> players, Piece[] tiles, RoundPlace place)
    {
        this.room = room;
        rules = room.Rules;
        board = new(rules, players, tiles, place, (room.Chance.Next(1, 7), room.Chance.Next(1, 7)), room.Loop.Now);
        timer = new(room);
        moves = new(board);
        judge = new(board);

        var info = new TableInfo(room, board);
        Replay = new(room, board);
        questions = new(room, board, Replay, new AutomaticPlayers(room, board, moves), Answer);
        announcer = new(room, board, info, Replay, questions);
        tips = new(room, board, judge);
        ReadyHands = new(room, board, Replay);
        OpenHands = new(room, board);

        Shields = new(room, board);
        ledger = new(room, board, Shields, tips);
        journal = new(room, board, ledger, Replay);
        followedDealer = new(board);
        Recharges = new(room, board, info);

        opening = new(room, board, info, timer, TilesDealt);
        TileExchange = new(room, board, moves, questions, Replay, timer, AskForMissingSuits);
        MissingSuits = new(room, board, questions, timer, BeginPlay);

        guangdongEnd = new(room, board, ledger, wins, tips);
        sichuanEnd = new(room, board, ledger, wins);
        snapshot = new(room, board, info, questions, TileExchange, MissingSuits, ReadyHands, journal);
        archive = new(room, board, info, ledger, journal, Replay);
    }

    // What rooms and requests may use directly.

    public Replay Replay { get; }
    public TileExchange TileExchange { get; }
    public MissingSuits MissingSuits { get; }
    public ReadyHands ReadyHands { get; }
    public OpenHands OpenHands { get; }
    public Recharges Recharges { get; }
    public Shields Shields { get; }

    // For the referee of tools/Rounds, who checks each step.
    public Board Board => board;
    public Questions Questions => questions;
    public Ledger Ledger => ledger;
    public Wins Wins => wins;

    /// <summary>The players who have spent a card on the tile counter in this round.</summary>
    public HashSet<long> CounterUsers { get; } = [];

    public RoundPlace Place => board.Place;
    public IReadOnlyList<Seat> Seats => board.Seats;
    public Seat Turn => board.Turn;
    public bool IsDealt => board.IsDealt;
    public bool IsOver => board.IsOver;
    public int WallSize => board.Wall.Size;
    public Piece[] WallTiles => board.Wall.Rest.ToArray();
    public IEnumerable<Piece> Gathered => board.Gathered;

    /// <summary>Who has won in this round, in the order of their first wins.</summary>
    public IReadOnlyList<Seat> WinningSeats => wins.Winners;
    public bool EndedSelfDrawn => wins.Last is { SelfDrawn: true };
    public int BestWin => board.Seats.Max(seat => seat.BestWin?.Worth.Total) ?? 0;

    /// <summary>Whether the player is out of the round and can leave without affecting it.</summary>
    public bool IsDoneWith(Player player) => board.SeatOf(player) is not { IsOut: false };

    /// <summary>Whether the others have waited for the player longer than they have to.</summary>
    public bool IsOverdue(Player player) => board.SeatOf(player) is { } seat && questions.IsOverdue(seat);

    /// <summary>The counts that the client's tile counter must show; it ignores other players' open hands.</summary>
    public int[] Unseen(long uid) => board.Unseen(board.Seats.First(seat => seat.Uid == uid), seesOpenHands: false);

    public void AddTo(Res_Home_Reload reload, Player viewer)
    {
        reload.OpenJiPaiQi = CounterUsers.Contains(viewer.Uid);
        snapshot.AddTo(reload, viewer, result);
    }

    /// <summary>Switches auto-play on or off for a player.</summary>
    public void SetAutoPlay(Player player, bool on) => questions.SetAutoPlay(player, on);

    /// <summary>The clocks stand still while the players vote.</summary>
    public void VoteBegins() => questions.StopClocks();

    public void VoteEnds() => questions.ResumeClocks();

    /// <summary>After a reconnect the client assumes that auto-play is off, so it must be told again.</summary>
    public void RemindOfAutoPlay(Player player)
    {
        if (player.IsOnAutoPlay && !IsOver && !IsDoneWith(player))
            room.Tell(player, ToProtocol.AutoPlay(player));
    }

    // The way to the first turn.

    public void Start() => opening.Start();

    void TilesDealt()
    {
        Replay.Begin();
        if (room.Fee != 0)
            journal.TellFee(ledger.TakeFee());
        room.TilesDealt();
        if (Place.Number == 1)
            room.RobotChat.Greet();

        if (rules.ChangeThree)
            TileExchange.Begin();
        else if (rules.MissingSuit)
            MissingSuits.Begin();
        else
            timer.Then(TurnsUpWildTiles ? WildTilesShown : TilesShown, BeginPlay);
    }

    /// <summary>The clients make no show of flowers, nor of the dragons of 红中推倒胡: these are always wild there.</summary>
    bool TurnsUpWildTiles => board.Wild is [< Tile.FirstFlower, ..] && rules.Type != GameType.TypeHZTuiDaoHu;

    void AskForMissingSuits()
    {
        if (rules.MissingSuit)
            MissingSuits.Begin();
        else
            BeginPlay();
    }

    /// <summary>The first turn, once the dealt hands are final.</summary>
    void BeginPlay()
    {
        if (rules.Family == Family.Crazy)
            foreach (var seat in board.Seats)
                seat.ReadySinceDeal = seat != board.Dealer && board.Judge.IsReady(seat.Holding());
        BeginTurn(board.Dealer, From.Hand);
    }

    /// <summary>Carries out what was decided for a robot or an absent player.</summary>
    void Answer(Question question, Decision decision)
    {
        switch (question.Kind)
        {
            case Ask.ThreeTiles:
                TileExchange.Give(question, decision.Tiles, himself: !decision.ForAbsent);
                break;
            case Ask.MissingSuit:
                MissingSuits.Name(question, decision.MissingSuit);
                break;
            case Ask.OwnTurn when decision.Tiles.Length > 0:
                Kong(question, decision.Tiles);
                break;
            case Ask.OwnTurn:
                ActInOwnTurn(question, decision.Act);
                break;
            case Ask.Claim:
                Claim(question, decision.Act, decision.Tiles);
                break;
            case Ask.Discard:
                question.Seat.WantsOpenHand |= decision.OpensHand;
                questions.Close();
                Discard(question.Seat, decision.Tiles[0], bySystem: decision.ForAbsent);
                break;
        }
    }

    // The end.

    void EndDrawn() => End(rules.Family == Family.Guangdong ? guangdongEnd.Drawn() : sichuanEnd.Settle(wallEmpty: true));

    void End(Push_Desk_RoundEndInfo record)
    {
        Abandon();
        record.BasePoint = ToProtocol.Narrow(room.BasePoint);
        result = record;

        var nextDealer = Rules.Dealer.Next(
            rules,
            board.Dealer.Index,
            [.. wins.Winners.Select(seat => seat.Index)],
            wins.Last is { SelfDrawn: false } last ? last.From.Index : -1
        );
        wins.CountForSummary();
        room.NoteSettled();
        room.RoundEnded(
            new RoundOutcome(
                record,
                board.Seats[nextDealer].Uid,
                board.Seats.ToDictionary(seat => seat.Uid, seat => ToProtocol.Narrow(ledger.Income(seat))),
                journal.Balances
            )
        );
        if (Replay.IsKept)
            room.Keep(archive.Record(record));
    }

    /// <summary>Stops the round where it is.</summary>
    public void Abandon()
    {
        board.Stage = Stage.Over;
        timer.Cancel();
        questions.Close();
        Recharges.Cancel();
    }
}
