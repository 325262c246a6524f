namespace Lumora.Client.Table;

/// <summary>What a horse tile brings the local player.</summary>
public enum DisplayCardEnum
{
    HorseHit = 1,
    HorseLose,
    HorseMiss,
}
