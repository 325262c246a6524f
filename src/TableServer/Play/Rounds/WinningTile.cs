using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>One winning tile: who supplied it, and everybody who wins on it.</summary>
sealed record WinningTile(Piece Piece, Seat From, Luck Luck, IReadOnlyList<(Seat Seat, Verdict Worth)> Winners)
{
    /// <summary>Who discarded the tile for the kong right before this self-drawn win; null for nobody.</summary>
    public Seat? KongFeeder { get; init; }

    public WonTile Tile => new(Piece, From, RobbedKong);
    public bool RobbedKong => Luck.HasFlag(Luck.RobbedKong);
    public bool SelfDrawn => Winners[0].Seat == From;

    public WinFacts ForRules(Seat winner, Verdict worth) =>
        new(winner.Index, worth.Total, Luck, SelfDrawn ? -1 : From.Index, KongFeeder?.Index ?? -1);
}
