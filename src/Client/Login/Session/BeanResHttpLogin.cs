namespace Lumora.Client.Login;

/// <summary>The login response. Fields are named after its JSON keys.</summary>
public sealed class BeanResHttpLogin
{
    public string? session,
        refresh,
        socketSecret,
        ds,
        gameSession,
        host;
    public int expiredTime,
        homeId,
        ioshomeid,
        lastGame,
        lastSubGame,
        tr,
        activeDayCount,
        regDays;
    public long createTime,
        bean;
    public bool isNew,
        followsDeletion;
    public BeanUserInfo? userInfo;
    public HyInfo? hyInfo;
    public ChargeInfo? chargeInfo;
    public VoucherInfo? voucherInfo;
    public BeanSw? sw;
    public BeanFc? fc;
    public BeanSortConfig[]? sortConfig;
    public GoldSortInfo[]? scoreInfo;
    public UserBag? userBag;
    public BlackUserInfo? blackUserInfo;
}

public sealed class BeanUserInfo
{
    public int uid,
        verifyState;
    public long coin,
        zshi;
    public string? avtarUrl,
        nickname,
        createTime,
        dress;
}

public sealed class VoucherInfo
{
    public int balance;
}

/// <summary>The lobby's order of games, as comma-separated game types.</summary>
public sealed class BeanSortConfig
{
    public string? hall_position,
        home_position;
}

/// <summary>When a game type was played last.</summary>
public sealed class GoldSortInfo
{
    public long uid;
    public int category;
    public string? updateTime;
}

/// <summary>A ban: its length in days and its start time in seconds.</summary>
public sealed class BlackUserInfo
{
    public int status,
        days;
    public long startTime;
}
