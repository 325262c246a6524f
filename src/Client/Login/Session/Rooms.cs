namespace Lumora.Client.Login;

/// <summary>The answer that lists the coin rooms.</summary>
public sealed class BeanHomeRes
{
    public List<BeanHomeDetail>? data;
}

/// <summary>The coin rooms of one game type.</summary>
public sealed class BeanHomeInfo
{
    public int category,
        subType;
    public List<BeanHomeDetail>? homeList;
}

/// <summary>One coin room. Rooms sort by their base score.</summary>
public sealed class BeanHomeDetail : IComparable<BeanHomeDetail>
{
    /// <summary>Values of <see cref="subCategory"/>.</summary>
    public const int ForCoins = 1,
        ForFriends = 2;

    /// <summary>The room's id; the second one only stands in the log.</summary>
    public int serverId,
        serverIdApp;

    /// <summary>The game type, the type that it is a variant of, and for whom the room is.</summary>
    public int category,
        subType,
        subCategory;
    public int level;

    /// <summary>The base score, and the fee for a round.</summary>
    public long basePoint,
        cost;

    /// <summary>The minimum and maximum balance for entry; 0 means no limit.</summary>
    public long minEnterCoin,
        maxEnterCoin;

    /// <summary>Hours of the day between which it is open, both included.</summary>
    public long openBeginTime,
        openEndTime;
    public bool locked;

    /// <summary>How many tiles are turned over after a win, and the <see cref="Wild"/> tiles.</summary>
    public int horseNum,
        openGhostType;
    public bool twelveGroundContract,
        highMutiContract,
        ronWin;

    /// <summary>The lowest pattern value for which the feeder of the fourth meld pays for everybody; 0 where that is not chosen.</summary>
    public int twelveGroundMinMulti;

    /// <summary>Above 0 a match can be made longer in its last round, by one of these numbers of rounds.</summary>
    public int extendMatch;
    public List<int>? extendMatchNum;
    public int playerNum;

    /// <summary>Whether the location check is required, and whether voice messages and emotes are allowed.</summary>
    public bool positionSwitch,
        voiceSwitch,
        toolSwitch;

    /// <summary>Loaded from a separate configuration.</summary>
    public BeanGoldRule? goldRule;

    public WildRule Wild => (WildRule)openGhostType;

    /// <summary>Whoever feeds a player's fourth meld may have to pay for everybody.</summary>
    public bool FourthMeldCostsItsFeeder => twelveGroundContract || highMutiContract || twelveGroundMinMulti > 0;

    public int CompareTo(BeanHomeDetail? other) => basePoint.CompareTo(other?.basePoint ?? 0);
}
