namespace Lumora.Client.Table;

/// <summary>The effects of a win.</summary>
public enum HuPaiEffectType
{
    Default,
    Hehua,
}
