using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Table;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Monkey;

/// <summary>Checks one client every second: its log and the server's, the table and the balances.</summary>
sealed class GameWatch
{
    const float LookEvery = 1;
    const int MostWindows = 12;

    /// <summary>Longer than any time limit of a running round, in seconds. A room without limits may wait for the player, though.</summary>
    const double LongestStandstill = 150;

    readonly ScriptClient client;
    readonly Action<Fault> tell;
    readonly MoneyCheck money;
    readonly ResultCheck results;
    int tiles,
        serverErrorsRead,
        tableFaultsRead;
    double movedAt;
    float sinceLook;
    bool runs;
    ERoundStatus status;

    public GameWatch(ScriptClient client, Action<Fault> tell)
    {
        (this.client, this.tell, money, results) = (client, tell, new(client.Game, tell), new(client.Game, tell));
        client.Game.Passed += seconds =>
        {
            results.Pass(seconds);
            if ((sinceLook += seconds) < LookEvery)
                return;
            sinceLook = 0;
            Look();
        };
    }

    /// <summary>The rounds that have ended while the player sat at the table.</summary>
    public int Rounds { get; private set; }

    /// <summary>Seconds since a tile moved on the table.</summary>
    public double Standstill => client.Game.Played - movedAt;

    /// <summary>What the table waits for.</summary>
    public string Awaited => status.ToString();

    public bool IsFrozen => runs && Standstill > LongestStandstill;

    /// <summary>Nothing has moved for longer than a robot thinks; only time can tell whether something will.</summary>
    public bool MayBeFrozen => runs && Standstill > 10;

    static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);

    void Look()
    {
        ReadLogs();
        LookAtTable();
        money.Look();
        results.Look();
        for (; tableFaultsRead < client.Audit.Faults.Count; tableFaultsRead++)
            tell(client.Audit.Faults[tableFaultsRead]);
        if (Sight.Windows.Count > MostWindows)
            tell(new("windows pile up", Sight.Place));
    }

    void ReadLogs()
    {
        foreach (var text in client.Game.Log.Errors.ToList())
            tell(new($"error: {Shape(text)}", text));
        // What only a test remembers must not look like growth of the game.
        client.Game.Log.Lines.Clear();
        ((HeadlessAudio)client.Game.Stage.Host.Audio).Sounds.Clear();
        var errors = client.Run.Main.Game.ServerErrors;
        for (; serverErrorsRead < errors.Count; serverErrorsRead++)
            tell(new($"server error: {Shape(errors[serverErrorsRead])}", errors[serverErrorsRead]));
    }

    /// <summary>An error's first words without long numbers, and where it was thrown.</summary>
    static string Shape(string text)
    {
        var lines = text.Split('\n');
        var first = Regex.Replace(Regex.Replace(lines[0], @"^\[[\d.]+\] ", ""), @"\d{5,}|\d+\.\d+", "#");
        var at = lines.FirstOrDefault(Fault.IsOurs)?.Trim().Split(" in ")[0];
        return $"{(first.Length > 140 ? first[..140] : first)} {at}".Trim();
    }

    void LookAtTable()
    {
        if (Sight.Scene != SceneConst.Game || Table is not { } table)
        {
            (tiles, movedAt, status, runs) = (0, client.Game.Played, ERoundStatus.Idle, false);
            return;
        }
        if (table.roundStatus != status && table.roundStatus == ERoundStatus.RoundEnd)
        {
            Rounds++;
            // Before the deal it is still the status of the last match.
            if (tiles != 0 && GameUtils.GetHomeType() == HomeType.Level)
                results.Expect();
        }
        status = table.roundStatus;
        if (Sight.Tiles() is var now && now != tiles)
            (tiles, movedAt) = (now, client.Game.Played);
        // The status is also idle while others act; after a round the player is offered the next one.
        runs =
            tiles != 0
            && status != ERoundStatus.RoundEnd
            && GameUtils.GetHomeType() != HomeType.REPLAY
            && client.Driver.Find("startBtnGroup") == null;
    }
}
