namespace Lumora.Client.Table;

/// <summary>The effects of a discard.</summary>
public enum ChuPaiEffectType
{
    Default,
    Hehua,
}
