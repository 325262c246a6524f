namespace Lumora.TableServer.Rules;

/// <summary>One tile that would complete the hand.</summary>
public readonly record struct Wait(int Cid, int Total)
{
    /// <summary>The patterns behind the value; filled in the crazy types only, whose ready-hand panel lists them.</summary>
    public IReadOnlyList<Fan> Fans { get; init; } = [];
}
