namespace Lumora.TableServer.Play;

/// <summary>The error codes with which the tables refuse a request.</summary>
enum Refusal
{
    /// <summary>The client asks the player to try again later.</summary>
    TryLater = 301,
    AlreadySeated = 1100,
    NoSuchRoom = 1101,
    NotInThisRoom = 1104,
    SentAway = 1105,
    ReloadOfNoRoom = 1106,
    OptionNotOffered = 1107,
    RoomFull = 1108,
    NotTheOwner = 1109,

    /// <summary>The client says how the match can end nevertheless.</summary>
    VotesUsedUp = 1111,
    RoundRunning = 1112,
    NotEverybodyReady = 1113,
    LocationNeeded = 1115,
    GameTypeUnknown = 1118,
    TileNotInHand = 1502,
    WildTileStays = 1505,

    /// <summary>What a player may ask for only once in a round.</summary>
    AskedBefore = 2100,

    /// <summary>Discarding another suit before the missing one. The client prevents this itself and has no text for the code.</summary>
    MissingSuitFirst = 2101,
    NotYourTurn = 2001,
    NothingOffered = 2002,
    ClaimNotOffered = 2003,
    ActionNotOffered = 2004,
    TooManyCoins = 2401,
    TooFewCoins = 2402,
    RoomClosedNow = 2411,
    RoomLocked = 2412,
    TableGone = 2414,
    NoRoundToConfirm = 2418,
    InAnotherRoom = 2419,
    InvitationExpired = 2500,
    NoPowerLeft = 2921,
    OpenHandImpossible = 5009,
    OpenHandTwice = 5010,
}
