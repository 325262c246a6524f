using System.Diagnostics;
using System.Globalization;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class CrowdTests
{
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
                Log = line =>
                {
                    if (line.StartsWith("error", StringComparison.Ordinal))
                        errors.Add(line);
                },
            }
        );
        var visitors = Enumerable
            .Range(0, Visitors)
            .Select(i => new Visitor(server.BaseAddress, $"visitor-{i:000}-{Guid.NewGuid():N}"))
            .ToList();
        try
        {
            await Parallel.ForEachAsync(
                visitors,
                new ParallelOptions { MaxDegreeOfParallelism = 16 },
                async (visitor, _) =>
                {
                    await visitor.SignIn();
                    var configurations = await visitor.GetOwn("vmr/config/get", "&name=" + string.Join(',', Configurations.Names));
                    Assert.Equal(24, configurations["data"]!.AsObject().Count);
                    await visitor.Connect(server: visitor.Uid % 2 == 0 ? 0 : 1);
                }
            );
            Assert.Equal(Visitors, visitors.Select(visitor => visitor.Uid).Distinct().Count());
            Assert.Equal([Visitors / 2, Visitors / 2], server.Endpoints.Normal.Select(endpoint => endpoint.Players));

            var before = Process.GetCurrentProcess().TotalProcessorTime;
            await Task.WhenAll(visitors.Select(Stay));
            var used = Process.GetCurrentProcess().TotalProcessorTime - before;
            // In a short run the warm-up dominates, and other tests run at the same time.
            if (stay >= 60)
                Assert.InRange(used.TotalSeconds / stay, 0, 0.05);
            Assert.Empty(errors);
        }
        finally
        {
            foreach (var visitor in visitors)
                await visitor.DisposeAsync();
        }
    }

    /// <summary>Ticks as the client does, every ten seconds.</summary>
    static async Task Stay(Visitor visitor)
    {
        for (var left = stay; left > 0; left -= 10)
        {
            await visitor.Send(
                new PbMessage
                {
                    ReqCmd = "gate.gate.tick",
                    ReqGateTick = new() { ReqClientTime = left },
                }
            );
            Assert.Equal(left, (await visitor.Next(message => message.ResGateTick is not null)).ResGateTick.ReqClientTime);
            await Task.Delay(TimeSpan.FromSeconds(Math.Min(10, left)));
        }
    }
}
