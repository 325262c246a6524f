namespace Protocol;

/// <summary>Why one player pays for all losers: the contract type of a Guangdong result.</summary>
public enum Contract
{
    None = 0,
    KongBloom = 1,
    RobbedKong = 2,
    TwelveTiles = 3,
}
