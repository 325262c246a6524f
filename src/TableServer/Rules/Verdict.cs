using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>A win's value.</summary>
/// <param name="Fans">The patterns that count, highest first.</param>
/// <param name="Factors">What else made the total, by the field names of <see cref="Bean_Desk_BaseMultiInfo"/>.</param>
/// <param name="Total">The whole multiple, capped.</param>
public sealed record Verdict(IReadOnlyList<Fan> Fans, IReadOnlyDictionary<string, int> Factors, int Total)
{
    /// <summary>The win was limited by the room's cap.</summary>
    public bool Capped { get; init; }

    /// <summary>The pattern worth most; 0 in the types that name none.</summary>
    public int MainFan => Fans.Count > 0 ? Fans[0].Id : 0;

    /// <summary>What the patterns alone are worth.</summary>
    public int PatternValue => Factors.GetValueOrDefault(nameof(Bean_Desk_BaseMultiInfo.BaseMulti));

    public bool IsSevenPairs => Factors.ContainsKey(nameof(Bean_Desk_BaseMultiInfo.SevenPair));
}
