namespace Protocol;

/// <summary>How far the vote on extending a friend match has come.</summary>
public enum ExtendMatchStatus
{
    Open,

    /// <summary>By everybody.</summary>
    Agreed,
    Refused,
}
