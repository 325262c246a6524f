namespace Lumora.Client.Login;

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

    public int serverId,
        serverIdApp,
        category,
        subType,
        subCategory,
        level;
    public long basePoint,
        cost;

    /// <summary>The minimum and maximum balance for entry; 0 means no limit.</summary>
    public long minEnterCoin,
        maxEnterCoin;

    /// <summary>Hours of the day between which it is open, both included.</summary>
    public long openBeginTime,
        openEndTime;
    public bool locked;
    public int horseNum,
        openGhostType;
    public bool twelveGroundContract,
        highMutiContract,
        ronWin,
        toolSwitch;

    /// <summary>The lowest pattern value for which the feeder of the fourth meld pays for everybody; 0 where that is not chosen.</summary>
    public int twelveGroundMinMulti;
    public int extendMatch;
    public List<int>? extendMatchNum;
    public int playerNum;
    public bool positionSwitch,
        voiceSwitch;

    /// <summary>Loaded from a separate configuration.</summary>
    public BeanGoldRule? goldRule;

    public WildRule Wild => (WildRule)openGhostType;

    /// <summary>Whoever feeds a player's fourth meld may have to pay for everybody.</summary>
    public bool FourthMeldCostsItsFeeder => twelveGroundContract || highMutiContract || twelveGroundMinMulti > 0;

    public int CompareTo(BeanHomeDetail? other) => basePoint.CompareTo(other?.basePoint ?? 0);
}
