using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>One attempt at a level: a single round against three robots, with goals to reach on the way.</summary>
sealed class LevelTable : Room
{
    readonly ILevelMode levelMode;
    readonly Bean_Desk_LevelCondition goals;
    readonly int level;
    readonly CoinRoom row;
    Player person = null!;

    public LevelTable(Tables tables, int id, ILevelMode levelMode, int level)
        : base(tables, id, RoomKind.Level, GameRules.ForLevel())
    {
        (this.levelMode, this.level) = (levelMode, level);
        goals = levelMode.Goals(level);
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

        var (order, tiles) = SetTable(dealer: 0);
        Round = new Round(this, order, tiles, new RoundPlace(Tables.NewBattle(), 1, 1, 0, 0));
        Round.Start();
    }

    public override int TimeToAct => 15_000;

    // Goals.

    public override void MeldLaid(Seat seat)
    {
        if (seat.Player == person)
            Tell(person, new() { PushLevelProgress = new() { LevelProgress = Reached(seat) } });
    }

    Bean_Desk_LevelCondition Reached(Seat seat)
    {
        int Count(Func<Meld, bool> chosen) => seat.Melds.Count(meld => chosen(meld.ForRules));
        var reached = new Bean_Desk_LevelCondition
        {
            Level = level,
            Chi = Count(meld => meld.Kind == MeldKind.Chow),
            Peng = Count(meld => meld.Kind is MeldKind.Pong or MeldKind.AddedKong),
            Gang = Count(meld => meld.IsKong),
        };
        if (seat.BestWin is not { } win)
            return reached;

        var suits = seat
            .Hand.Concat(seat.Melds.SelectMany(meld => meld.Tiles.Select(tile => tile.Piece)))
            .Append(win.Tile)
            .Select(piece => Math.Min(4, Tile.SuitOf(piece.Cid)))
            .Distinct()
            .ToArray();
        reached.Hu = 1;
        reached.HuPoint = win.Worth.Total;
        reached.Que = suits.Count(suit => suit < 4) < 3 ? 1 : 0;
        reached.Wuzi = suits.Contains(4) ? 0 : 1;
        reached.Fan = win.Worth.Fans.Any(fan => fan.Id == goals.Fan) ? goals.Fan : 0;
        return reached;
    }

    bool IsEnough(Bean_Desk_LevelCondition reached) =>
        reached.Chi >= goals.Chi
        && reached.Peng >= goals.Peng
        && reached.Gang >= goals.Gang
        && reached.Que >= Math.Min(1, goals.Que)
        && reached.Wuzi >= Math.Min(1, goals.Wuzi)
        && (goals.Fan == 0 || reached.Fan == goals.Fan)
        && reached.HuPoint >= goals.HuPoint
        && reached.Hu >= goals.Hu;

    public override void RoundEnded(RoundOutcome outcome)
    {
        var seat = Round!.Seats.Single(seat => seat.Player == person);
        var reached = Reached(seat);
        // Update the goals that are completed by a win.
        if (seat.BestWin != null)
            Tell(person, new() { PushLevelProgress = new() { LevelProgress = reached } });
        var result = new Bean_Desk_LevelResultInfo
        {
            Uid = person.Uid,
            DoingLevel = level,
            LevelResult = reached,
            ConfigCondition = goals,
        };
        result.KongResult.AddRange(
            outcome.Result.BeanDeskRoundItemInfo.ResultList.Single(item => item.Uid == person.Uid).KongResult.Where(kong => kong.Multi > 0)
        );
        if (seat.BestWin is { } win && IsEnough(reached))
        {
            foreach (var fan in win.Worth.Fans)
                result.YakuList[fan.Id] = fan.Point;
            result.TotalPoint = (win.Worth.Total + result.KongResult.Sum(kong => kong.Multi)) * level * 10;
            levelMode.Won(person.Uid, level, result.TotalPoint);
        }
        result.LevelInfo = levelMode.Progress(person.Uid);
        outcome.Result.BeanDeskLevelResultInfo = result;
        outcome.Result.IsFinal = true;
        if (!person.Away)
            Tables.SendLastMessage(person.Uid, new() { PushDeskRoundEndInfo = outcome.Result });
        Close();
    }

    protected override void AddTo(Res_Home_Reload snapshot, Player viewer)
    {
        snapshot.DoingLevel = level;
        snapshot.ConfigCondition = goals;
        snapshot.LevelInfo = levelMode.Progress(person.Uid);
        if (Round is { IsDealt: true })
            snapshot.LevelProgress = Reached(Round.Seats.Single(seat => seat.Player == person));
    }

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
