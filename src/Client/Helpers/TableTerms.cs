namespace Lumora.Client.Helpers;

/// <summary>Families of rules; each has its own table logic, views and results.</summary>
public enum PlayType
{
    AreaGd = 1,
    AreaGz = 2,
    AreaSc = 3,
    AreaUnknown = 999,
}

/// <summary>How a table is played at.</summary>
public enum HomeType
{
    None = 0,
    GoldGame = 1,
    FriendGame = 2,
    REPLAY = 4,

    /// <summary>Looking on at a match.</summary>
    OB = 5,
    Level = 6,
}

/// <summary>A seat as the local player sees it.</summary>
public enum Direction
{
    Unknown,
    Front,
    Right,
    Top,
    Left,
}

public enum Wind
{
    Unknown,
    East,
    South,
    West,
    North,
}

/// <summary>The suit in the records of tiles.</summary>
public enum CardType
{
    CARD_TYPE_MAN = 1,
    CARD_TYPE_PIN = 2,
    CARD_TYPE_SOU = 3,
    CARD_TYPE_WIND = 4,
    CARD_TYPE_DRAGON = 5,
}

/// <summary>Table actions and notices; 0 is a pass. Meld kinds have their own numbers in <see cref="FuuroType"/>.</summary>
public enum ActionType
{
    Unknown = 0,
    Chii = 1,
    Pon = 2,
    MinKong = 3,
    Ron = 4,
    AnKong = 5,
    KaKong = 6,
    Tumo = 8,
    Order = 9,
    GenZhuang = 10,
    BaoTing = 11,
    Put = 20,
    ActionMap = 21,
    Ting = 22,
    Trust = 23,
    Offline = 24,
    Reload = 25,
    Diband = 26,
    Kansel = 27,
    RedDragon = 28,
    UpdatePoint = 29,
    ShortCard = 30,
    AutoPut = 31,
    RepBaoTing = 32,
    CHANGECARD = 35,
    GhostKong = 36,
    LianHu = 37,
}

/// <summary>Kinds of meld.</summary>
public enum FuuroType
{
    Unknown,
    Chii,
    Pong,
    MinKong,
    AnKong,
    KaKong,
}

/// <summary>What the local player may do now.</summary>
public enum ERoundStatus
{
    Idle,
    Match,
    Preplay,
    Dice,
    HomePlay,
    WaitActionConfirm,
    WaitSelectCard,
    ReadyPutdown,
    RoundEnd,
    PickUpWaitActionConfirm,
}
