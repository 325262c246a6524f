using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>The facts of a win that the payments depend on.</summary>
/// <param name="From">Who discarded the tile or was robbed of it; -1 for a self-drawn win.</param>
/// <param name="KongFeeder">For a win on a kong's replacement: who fed that kong, -1 if nobody did.</param>
public sealed record WinFacts(int Winner, int Total, Luck Luck, int From = -1, int KongFeeder = -1)
{
    public Contract Contract { get; init; }
    public int Contractor { get; init; } = -1;
    public bool SelfDrawn => Luck.HasFlag(Luck.SelfDrawn);
    public bool RobbedKong => Luck.HasFlag(Luck.RobbedKong);
}
