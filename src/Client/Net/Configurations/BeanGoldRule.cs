namespace Lumora.Client.Net;

/// <summary>The configuration of the coin rooms' rules, as it is downloaded.</summary>
public sealed class BeanGoldRuleRes
{
    public List<BeanGoldRule>? data;
}

/// <summary>The rules of one game type's coin rooms.</summary>
public sealed class BeanGoldRuleInfo
{
    public int category;
    public List<BeanGoldRule>? goldRuleList;
}

/// <summary>The rules of one coin room.</summary>
public sealed class BeanGoldRule
{
    public int category,
        serverId,
        openGhostType,
        flowerCount,
        winAfterKongMultiple,
        tumoAddOne,
        lasLtTileWinMultiple,
        haidiGun,
        robKongWinMultiple,
        pointBar,
        noneGhostMultiple,
        menQing,
        maxWin,
        guoHu,
        guoHuLimit,
        noShuffle,
        maxWinPriority;
    public bool yiJiuWan;
}
