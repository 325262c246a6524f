namespace Protocol;

/// <summary>Why a room was disbanded, the type of a <see cref="Push_Home_Disbanded"/>. The client has a text for most of them.</summary>
public enum DisbandReason
{
    ByOwner = 0,
    AfterAbsence = 2,
    ByVote = 3,

    /// <summary>The player returns to the hall without being told why.</summary>
    Silent = 10,
    ByClubOwner = 11,
    ServerRestart = 12,
}
