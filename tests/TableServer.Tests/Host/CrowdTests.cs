/*
 * Lets two hundred players log in to one server, load their configuration, connect and stay for a
 * while, and checks that nothing is logged as an error. Logins run in parallel, and each connected
 * visitor gets a background task that ticks until the shared cancellation source ends it. The load
 * is measured only after the last login, while those tasks run, and they are awaited before the
 * errors are looked at.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Net;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class CrowdTests
{
    /// <summary>
    /// Must be even, since half of the visitors are expected on each of two endpoints.
    /// </summary>
    const int Visitors = 200;

    /// <summary>How long the players stay, in seconds; set CROWD_SECONDS=60 for a minute.</summary>
    static readonly int stay = int.Parse(Environment.GetEnvironmentVariable("CROWD_SECONDS") ?? "3", CultureInfo.InvariantCulture);

    [Fact]
    public async Task Two_hundred_players_log_in_and_stay_at_little_cost()
    {
        var errors = new List<string>();
        await using var server = await GameServer.Start(
            new ServerOptions
            {
                // Open to others, so that the limits for one network hold for this crowd.
                Serve = new(IPAddress.Loopback, 0),
                Log = line =>
                {
                    if (line.StartsWith("error", StringComparison.Ordinal))
                        errors.Add(line);
                },
            }
        );
        // The Guid makes each login name new, so that the visitors are separate accounts.
        var visitors = Enumerable
            .Range(0, Visitors)
            .Select(i => new Visitor(server.OpenAddress!, $"visitor-{i:000}-{Guid.NewGuid():N}"))
            .ToList();
        using var leaving = new CancellationTokenSource();
        var staying = new ConcurrentBag<Task>();
        try
        {
            await Parallel.ForEachAsync(
                visitors,
                new ParallelOptions { MaxDegreeOfParallelism = 16 },
                async (visitor, _) =>
                {
                    await visitor.SignIn();
                    var configurations = await visitor.Get("vmr/config/get", "&name=" + string.Join(',', Configurations.Names));
                    Assert.Equal(24, configurations["data"]!.AsObject().Count);
                    // Even uids go to one endpoint and odd ones to the other. The check for 100
                    // players on each therefore also needs as many even as odd uids.
                    await visitor.Connect(server: visitor.Uid % 2 == 0 ? 0 : 1);
                    // Not awaited here, as the visitor has to stay while others still log in. The
                    // task is kept so that its failure comes out in WhenAll below.
                    staying.Add(Stay(visitor, leaving.Token));
                }
            );
            Assert.Equal(Visitors, visitors.Select(visitor => visitor.Uid).Distinct().Count());
            Assert.Equal([Visitors / 2, Visitors / 2], server.Endpoints.Normal.Select(endpoint => endpoint.Players));

            // This is the processor time of the whole process, visitors included. The limit of
            // 0.05 allows 3 seconds of it in a stay of 60.
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            await Task.Delay(TimeSpan.FromSeconds(stay));
            var used = Process.GetCurrentProcess().TotalProcessorTime - before;
            // In a short run the warm-up dominates, and other tests run at the same time.
            if (stay >= 60)
                Assert.InRange(used.TotalSeconds / stay, 0, 0.05);
            await leaving.CancelAsync();
            await Task.WhenAll(staying);
            Assert.Empty(errors);
        }
        finally
        {
            foreach (var visitor in visitors)
                visitor.Dispose();
        }
    }

    /// <summary>Ticks as the client does, every ten seconds; the server drops who is silent.</summary>
    static async Task Stay(Visitor visitor, CancellationToken leaving)
    {
        // The tick number goes out as the client time and must come back unchanged, so a lost or
        // swapped answer fails.
        for (var tick = 1; !leaving.IsCancellationRequested; tick++)
        {
            await visitor.Send(
                new PbMessage
                {
                    ReqCmd = "gate.gate.tick",
                    ReqGateTick = new() { ReqClientTime = tick },
                }
            );
            Assert.Equal(tick, (await visitor.Next(message => message.ResGateTick)).ReqClientTime);
            // Cancelling ends the wait without an exception; the loop condition then ends the task
            // normally.
            await Task.Delay(TimeSpan.FromSeconds(10), leaving).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }
}
