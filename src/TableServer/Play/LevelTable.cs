using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>One attempt at a level: a single round against three robots, with goals to reach on the way.</summary>
sealed class LevelTable : Room
{
    // What the level with the most help does for the player. A little help already makes the robots careless; good deals come with much.
    const int MostDeals = 12;
    const double MostCareless = 0.95;

    /// <summary>What a level's points are multiplied by, beside its number.</summary>
    const int PointsOfLevel = 10;

    /// <summary>Stands for honours and flowers among the numbers of the suits.</summary>
    const int NoSuit = 4;

    readonly ILevelMode levelMode;
    readonly LevelPlan plan;
    readonly int level;

    /// <summary>The coin room whose record the client gets for the table.</summary>
    readonly CoinRoom row;
    Player person = null!;

    Bean_Desk_LevelCondition Goals => plan.Goals;

    public LevelTable(Tables tables, int id, ILevelMode levelMode, int level)
        : base(tables, id, RoomKind.Level, GameRules.ForLevel())
    {
        (this.levelMode, this.level) = (levelMode, level);
        plan = levelMode.Plan(level);
        row = tables.Catalogue.CoinRooms.First(room => room.Category == Category && room.Level == 1);
    }

    public override int ServerId => row.ServerId;

    protected override JsonObject Options() => row.Record.Copy();

    public void Start(Persona persona)
    {
        person = Sit(persona, 1);
        for (var place = 2; place <= Rules.Seats; place++)
            Sit(Tables.RobotPool.Hire(Players), place);
        foreach (var player in Players)
            player.State = PlayerState.Playing;
        State = RoomState.Ready;
        TellAll(new() { PushStageHomeGo = new() { HomeInfo = Info() } });

        var (order, tiles) = Deal();
        Round = new Round(this, order, tiles, new RoundPlace(Tables.NewBattle(), Number: 1, KeptDeals: 0, LastDealer: 0));
        Round.Start();
    }

    /// <summary>Of several deals, the one in which the player's hand suits the goals best.</summary>
    (Player[] Players, Piece[] Tiles) Deal()
    {
        // A wall that a test has laid is dealt as it is.
        var deals = Tables.PresetWalls.ContainsKey(person.Uid) ? 1 : 1 + (int)(plan.Help * plan.Help * MostDeals);
        var prospects = new LevelProspects(Rules, Goals);
        return Enumerable
            .Range(0, deals)
            .Select(_ => SetTable(dealer: person.Uid))
            .MaxBy(deal => prospects.Rate(deal.Tiles, Array.IndexOf(deal.Players, person)));
    }

    public override int TimeToAct => 15_000;
    public override double Carelessness => plan.Help * (2 - plan.Help) * MostCareless;

    // Goals.

    public override void MeldLaid(Seat seat)
    {
        if (seat.Player == person)
            Tell(person, new() { PushLevelProgress = new() { LevelProgress = Reached(seat, seat.BestWin) } });
    }

    /// <summary>Any win ends the round, so one that comes before the goals are reached loses the level.</summary>
    public override bool IsUnwise(Question offer) =>
        offer.Seat.Player == person && offer.Win is { } win && !IsEnough(Reached(offer.Seat, (win, offer.WinningTile)));

    Bean_Desk_LevelCondition Reached(Seat seat, (Verdict Worth, Piece Tile)? with)
    {
        int Count(Func<Meld, bool> chosen) => seat.Melds.Count(meld => chosen(meld.ForRules));
        var reached = new Bean_Desk_LevelCondition
        {
            Level = level,
            Chi = Count(meld => meld.Kind == MeldKind.Chow),
            Peng = Count(meld => meld.Kind is MeldKind.Pong or MeldKind.AddedKong),
            Gang = Count(meld => meld.IsKong),
        };
        if (with is not { } win)
            return reached;

        var suits = seat
            .Hand.Concat(seat.Melds.SelectMany(meld => meld.Tiles.Select(tile => tile.Piece)))
            .Append(win.Tile)
            .Select(piece => Math.Min(NoSuit, Tile.SuitOf(piece.Cid)))
            .Distinct()
            .ToArray();
        reached.Hu = 1;
        reached.HuPoint = win.Worth.Total;
        // Without one of the suits, and without honours.
        reached.Que = suits.Count(suit => suit != NoSuit) < 3 ? 1 : 0;
        reached.Wuzi = suits.Contains(NoSuit) ? 0 : 1;
        reached.Fan = LevelProspects.Shows(Rules, seat.Holding(win.Tile), win.Tile.Cid, Goals.Fan) ? Goals.Fan : 0;
        return reached;
    }

    bool IsEnough(Bean_Desk_LevelCondition reached) =>
        reached.Chi >= Goals.Chi
        && reached.Peng >= Goals.Peng
        && reached.Gang >= Goals.Gang
        && reached.Que >= Math.Min(1, Goals.Que)
        && reached.Wuzi >= Math.Min(1, Goals.Wuzi)
        && (Goals.Fan == 0 || reached.Fan == Goals.Fan)
        && reached.HuPoint >= Goals.HuPoint
        && reached.Hu >= Goals.Hu;

    public override void RoundEnded(RoundOutcome outcome)
    {
        var seat = Round!.Seats.Single(seat => seat.Player == person);
        var reached = Reached(seat, seat.BestWin);
        // Update the goals that are completed by a win.
        if (seat.BestWin != null)
            Tell(person, new() { PushLevelProgress = new() { LevelProgress = reached } });
        var result = new Bean_Desk_LevelResultInfo
        {
            Uid = person.Uid,
            DoingLevel = level,
            LevelResult = reached,
            ConfigCondition = Goals,
        };
        result.KongResult.AddRange(
            outcome.Result.BeanDeskRoundItemInfo.ResultList.Single(item => item.Uid == person.Uid).KongResult.Where(kong => kong.Multi > 0)
        );
        if (seat.BestWin is { } win && IsEnough(reached))
        {
            foreach (var fan in win.Worth.Fans)
                result.YakuList[fan.Id] = fan.Point;
            result.TotalPoint = (win.Worth.Total + result.KongResult.Sum(kong => kong.Multi)) * level * PointsOfLevel;
            levelMode.Won(person.Uid, level, result.TotalPoint);
        }
        result.LevelInfo = levelMode.Progress(person.Uid);
        outcome.Result.BeanDeskLevelResultInfo = result;
        outcome.Result.IsFinal = true;
        if (!person.Away)
            Tables.SendLastMessage(person.Uid, new() { PushDeskRoundEndInfo = outcome.Result });
        var isWon = result.TotalPoint > 0;
        Tables.KeepResult(person.Uid, this, $"您离开的第{level}关已结束，闯关{(isWon ? "成功" : "失败")}");
        Close();
    }

    protected override void AddTo(Res_Home_Reload snapshot, Player viewer)
    {
        snapshot.DoingLevel = level;
        snapshot.ConfigCondition = Goals;
        snapshot.LevelInfo = levelMode.Progress(person.Uid);
        if (Round is { IsDealt: true } && Round.Seats.Single(seat => seat.Player == person) is var seat)
            snapshot.LevelProgress = Reached(seat, seat.BestWin);
    }

    protected override void Close()
    {
        levelMode.Ended(person.Uid);
        base.Close();
    }

    /// <summary>An attempt that was not dealt stays open, so that the next start gives its stamina back.</summary>
    public override void EndWithProgram() => base.Close();

    public override Refusal? Confirm(Player player) => Refusal.TableGone;

    /// <summary>Closes the table because the player has started another attempt.</summary>
    public void GiveUp() => Close();

    public override Refusal? Exit(Player player)
    {
        Tell(
            player,
            new()
            {
                ResStageLevelExit = new() { HomeId = Id, Manual = true },
            }
        );
        Close();
        return null;
    }
}
