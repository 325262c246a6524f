namespace Lumora.Client.Table;

/// <summary>Whether a discard still lies in its river, was claimed, or went into an added kong.</summary>
public enum RiverCardStatus
{
    Normal,
    Fuuro,
    KaKan,
}
