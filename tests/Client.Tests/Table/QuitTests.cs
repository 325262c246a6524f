/*
 * Starts a match from the hall, restarts the client in mid-round, and checks that the next hall
 * tells of the ended game instead of opening the dress window.
 */
using Lumora.Client.Tests.Login;

namespace Lumora.Client.Tests.Table;

public sealed class QuitTests
{
    [Fact]
    public void Who_quits_during_a_round_reads_at_the_next_start_what_it_has_brought_him()
    {
        using var start = new FreshStart();
        start.TickAndClick();
        start.UntilHall();
        start.Game.Advance(1);
        MahjongSocketCmd.StartMatch(11601);
        // The restart must come after this message, or no round would be running to quit.
        start.Game.Until(() => start.Game.Road.Received.Any(heard => heard.What.ResHomeHomePlay != null), "the tiles", 60);
        start.Again();
        start.UntilHall();
        start.Game.Until(() => start.Game.Find("SmallPopWindow/tipsText") != null, "the notice", 10);
        Assert.False(App.WindowManager.IsShow(WindowConst.NewDressWindow));
        Assert.StartsWith("您离开的对局已结束", start.Game.Find("SmallPopWindow/tipsText")!.GetComponent<Text>()!.Value);
    }
}
