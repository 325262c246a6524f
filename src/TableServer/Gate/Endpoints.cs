namespace Lumora.TableServer.Gate;

/// <summary>The socket endpoints: two normal game servers and one for the level mode.</summary>
public sealed class Endpoints
{
    public const int PlayerLimit = 1000;

    public IReadOnlyList<GameEndpoint> Normal { get; } = [new(1, 100_000, 549_999), new(2, 550_000, 999_999)];
    public GameEndpoint Level { get; } = new(3, 0, 0);
    public IEnumerable<GameEndpoint> All => [.. Normal, Level];

    internal Notice? Notice { get; set; }
}
