using System.Net;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Tests.Host;

public sealed class InboxTests
{
    /// <summary>The newest of many comes every second time, however many other networks ask in between.</summary>
    [Fact]
    public void Networks_take_turns_and_nobody_waits_for_ever_in_a_crowd()
    {
        var loop = new ManualLoop();
        var inbox = new Inbox(loop);
        var served = new List<string>();
        foreach (var (network, count) in new[] { ("1", 25), ("2", 3) })
            for (var i = 1; i <= count; i++)
            {
                var request = $"{network}:{i}";
                inbox.Add(IPAddress.Parse($"192.0.2.{network}"), () => served.Add(request));
            }
        loop.Advance();
        Assert.Equal(["1:25", "2:1", "1:1", "2:2", "1:24", "2:3", "1:2", "1:23", "1:3", "1:4"], served.Take(10));
        Assert.Equal(28, served.Count);
    }
}
