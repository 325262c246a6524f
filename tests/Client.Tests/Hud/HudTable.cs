using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Hud;

/// <summary>The table that players see, with a test as its server. A round of the given game has been dealt and its opening is over.</summary>
public sealed class HudTable : IDisposable
{
    public readonly ScriptedTable Table = new(paper: false);

    public HudTable(GameType type = GameType.TypeTuiDaoHu, HomeType kind = HomeType.GoldGame, string rules = "", int[]? hand = null)
    {
        Table.Deal(ScriptedTable.Home(type, kind, rules), hand ?? [5, 9, 13, 17, 21, 25, 45, 46, 57, 61, 113, 85, 89]);
        Table.Advance(3);
        Table.Game.Road.Sent.Clear();
    }

    public static long Own => ScriptedTable.Own;
    public TableGame Game => Table.Game;
    public GameModel Model => Table.Model;
    public static GameUIView Overlay => App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!;

    public static T Panel<T>()
        where T : Component => Stage.Current.FindComponents<T>(inactive: true).First();

    /// <summary>The messages that the player has sent, without heartbeats.</summary>
    public PbMessage[] Sent =>
        [
            .. Game
                .Road.Sent.Select(sent => sent.What)
                .Where(message => message.ReqGateTick == null && message.ReqCmd.StartsWith("home.desk", StringComparison.Ordinal)),
        ];

    public void Tell(PbMessage message) => Table.Tell(message);

    public void Advance(float seconds) => Table.Advance(seconds);

    public void Dispose() => Table.Dispose();
}
