using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.TableServer.Play;
using Lumora.Tool.Monkey;

namespace Lumora.Tool.Audit;

/// <summary>Compares what a client's table shows with what the server knows, whenever nothing has moved for a moment.</summary>
sealed class TableAudit
{
    const float LookEvery = 0.2f;

    /// <summary>Longer than any pause within an animation, in seconds. A win is celebrated before the hands are opened.</summary>
    const float Quiet = 1.8f,
        QuietEnd = 3.5f;

    readonly BoxedGame game;
    readonly List<Fault> faults = [];
    readonly HashSet<(long Round, string Details)> told = [];
    int last;
    float sinceLook,
        still;

    public TableAudit(BoxedGame game)
    {
        this.game = game;
        game.Passed += seconds =>
        {
            if ((sinceLook += seconds) < LookEvery)
                return;
            game.AsCurrent(Look);
            sinceLook = 0;
        };
    }

    /// <summary>The differences so far, each once in a round.</summary>
    public IReadOnlyList<Fault> Faults => faults;

    /// <summary>How often table and server were compared.</summary>
    public int Comparisons { get; private set; }

    void Look()
    {
        if (
            // A client that stands still cannot know.
            game.ShortestFrame > 0
            // Nor can one that lets an animation end before it deals with what the server has told.
            || App.SocketMessageHandler.GetIsLock()
            || App.ViewManager.GetView<GameView>(ViewConst.Game) is not GameView3D view
            || App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game) is not { } model
            || GameUtils.GetHomeType() == HomeType.REPLAY
            || game.BoardSeenBy(GameContext.Uid) is not { Stage: > Stage.ThreeTiles } board
            || board.Seats.Exists(seat => model.GetPlayerRelativeDirection(seat.Uid) == Direction.Unknown)
            || board.IsOver && !TableDifferences.Tiles(view.Object).Any() // cleared for the next round
            || board.Seats.Find(seat => seat.Uid == GameContext.Uid) is not { } own
        )
        {
            still = 0;
            return;
        }
        var now = Moment(view, board);
        var (before, enough) = (still, board.IsOver ? QuietEnd : Quiet);
        still = now == last ? still + sinceLook : 0;
        last = now;
        if (before >= enough || still < enough)
            return;
        Comparisons++;
        foreach (var fault in new TableDifferences(view, model, board, own).All())
            if (told.Add((board.StartedAt, fault.Details)))
                Tell(fault with { Details = FormattableString.Invariant($"{game.Played:0.0} s, {board.Stage}: {fault.Details}") });
    }

    void Tell(Fault fault)
    {
        faults.Add(fault);
        Console.WriteLine($"  {fault.Details}"); // among the steps of the script
    }

    /// <summary>Differs as soon as a tile moves, on the table or on the server.</summary>
    static int Moment(GameView3D view, Board board)
    {
        var moment = new HashCode();
        moment.Add(board.Stage);
        moment.Add(board.Turn.Index);
        moment.Add(board.Wall.Remaining);
        foreach (var seat in board.Seats)
            moment.Add((seat.Hand.Count, seat.Melds.Count, seat.River.Count, seat.Won.Count));
        foreach (var tile in TableDifferences.Tiles(view.Object))
            moment.Add((tile.Face, tile.Transform.Position));
        return moment.ToHashCode();
    }
}
