namespace Lumora.Client.Table;

// The numbers in the server's records of a table.

/// <summary>The status of a room.</summary>
public enum HomeStatus
{
    Uninit = 1,
    PlayerReady = 2,
    DataLoaded = 3,
    Doing = 4,
    Done = 5,
}

/// <summary>A player's status in the room's record; Exit means the player left while the match continues.</summary>
public enum PlayerStatus
{
    PlayerStatusFree = 1,
    PlayerStatusJoin = 2,
    PlayerStatusReady = 3,
    PlayerStatusLoaded = 4,
    PlayerStatusPlaying = 5,
    PlayerStatusOffLine = 6,
    PlayerStatusExit = 7,
    PlayerStatusMatching = 8,
}

/// <summary>The phase of the match. What the local player may do is <see cref="ERoundStatus"/>.</summary>
public enum RoundStatus
{
    Init = 1,
    Playing = 2,
    Balance = 3,
    Final = 4,
}

/// <summary>How a round, or one player's part in it, ended.</summary>
public enum EndType
{
    Ron = 1,
    Tumo = 2,
    WallEmpty = 3,
    Broken = 4,
    Guohu = 5,
    MingPai = 6,
}

public enum LicenceStatus
{
    UnInit = 1,
    Polling = 2,
    Doing = 3,
    End = 4,
}

public enum ActionStatus
{
    Begin = 1,
    SelectReady = 2,
    Selected = 3,
    Pickup = 4,
    PickupActWait = 5,
    PickupCallback = 6,
    PutdownReady = 7,
    Putdown = 8,
    Closed = 9,
    End = 10,
}

public enum BrokenStatus
{
    NORMAL = 1,
    BROKEN_TIME = 2,
    BROKEN = 3,
}

/// <summary>Which way the three tiles go round the table.</summary>
public enum ChangeCardType
{
    Unknown,
    NiShizhen,
    ShunShizhen,
    DuiJia,
}

/// <summary>Why coins or points move. The protocol has another one of this name, for a single player's entry.</summary>
public enum CoinUpdateType
{
    CoinUpdateKong = 1,
    CoinUpdateFollowDealer = 2,
    CoinUpdateGameConsume = 3,
    CoinUpdateRoundEnd = 4,
    ReliefFundUpdate = 5,
    PointUpdateKong = 6,
    PointUpdateFollowDealer = 7,
    PointUpdateRoundEnd = 8,
    SystemPaid = 9,
    ShareDouble = 10,
    Hu = 11,
    ZiMo = 12,
    CoinUpdateHu = 13,
    CoinUpdateZiMo = 14,
}

static class CoinUpdateTypes
{
    /// <summary>Whether the update carries the points of a friend room instead of a balance.</summary>
    public static bool IsOfPoints(this CoinUpdateType type) =>
        type
            is CoinUpdateType.PointUpdateKong
                or CoinUpdateType.PointUpdateFollowDealer
                or CoinUpdateType.PointUpdateRoundEnd
                or CoinUpdateType.Hu
                or CoinUpdateType.ZiMo;
}

/// <summary>Whether a discard still lies in its river, was claimed, or went into an added kong.</summary>
public enum RiverCardStatus
{
    Normal,
    Fuuro,
    KaKan,
}

/// <summary>The banners shown at a seat.</summary>
public enum GameTipType
{
    None,
    GenZhuang,
    JiuZhangLuoDi,
    ShiErZhangLuoDi,
    DianPao,
    YiPaoShuangXiang,
    YiPaoSanXiang,
    ChongFengJi,
    WuGuChongFengJi,
    ChongFengZeRenJi,
    WuGuZeRenJi,
    TianTing,
}
