/*
 * Two queues are checked for fairness: the inbox takes networks in turn, and the greetings let a
 * known address in ahead of a crowd.
 */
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
        var inbox = new Inbox(loop.Post);
        var served = new List<string>();
        foreach (var (network, count) in new[] { ("1", 25), ("2", 3) })
            for (var i = 1; i <= count; i++)
            {
                var request = $"{network}:{i}";
                inbox.Add(IPAddress.Parse($"192.0.2.{network}"), () => served.Add(request));
            }
        loop.Advance();
        // Network 1 alternates newest and oldest while many wait: 1:23 is taken with 21 waiting.
        // With 19 left, 1:4 follows 1:3, oldest first.
        Assert.Equal(["1:25", "2:1", "1:1", "2:2", "1:24", "2:3", "1:2", "1:23", "1:3", "1:4"], served.Take(10));
        Assert.Equal(28, served.Count);
    }

    [Fact]
    public async Task A_friend_who_has_sat_at_a_table_comes_in_before_strangers()
    {
        using var greetings = new Greetings();
        var friend = IPAddress.Parse("198.51.100.1");
        greetings.Know(new(new(7, "阿明", "", 1, false, Persona.NoFrame), 1) { Ip = $"{friend}" });
        var served = 0;
        var strangers = Enumerable.Range(1, 200).Select(number => greetings.Answer(IPAddress.Parse($"192.0.2.{number}"), Serve)).ToList();
        await greetings.Answer(friend, () => { });
        // All 200 strangers asked before the friend did, so a plain queue would have served every
        // one of them by now.
        Assert.InRange(served, 0, 50);
        await Task.WhenAll(strangers);

        void Serve()
        {
            served++;
            // The delay keeps the crowd waiting long enough for the friend to overtake it.
            SpinWait.SpinUntil(() => false, 2); // in milliseconds
        }
    }
}
