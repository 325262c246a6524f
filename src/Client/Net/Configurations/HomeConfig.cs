/*
 * Holds a room's settings as public mutable fields with no logic of its own, so nothing here
 * checks a value or keeps related fields consistent. Patches can refer to the fields by name, so
 * renaming one or changing its type can break them without an error in this class.
 */
namespace Lumora.Client.Net;

/// <summary>
/// All rules of a room, parsed from the JSON in its record. Missing values are zero. The game itself reads the few that it needs from the
/// JSON.
/// </summary>
[CalledByPatches]
public sealed class HomeConfig
{
    public int serverId,
        category,
        subCategory;
    public bool locked;
    public int level;
    /// <summary>
    /// An absent upper limit reads as 0, the same as an explicit 0. A plain test such as coins
    /// &lt;= maxEnterCoin would then refuse 1 coin.
    /// </summary>
    public long basePoint,
        minEnterCoin,
        maxEnterCoin,
        openBeginTime,
        openEndTim;
    public int playerNum;
    /// <summary>
    /// For a flag, an absent key and an explicit false look the same.
    /// </summary>
    public bool hasMan,
        hasPin,
        hasSou,
        hasHonors,
        canChow,
        canWinByDiscard,
        canWinFowlByDiscard,
        canWinByRobKong;
    /// <summary>
    /// An absent multiple is 0, not 1: multiplying 8 points by it unchecked gives 0.
    /// </summary>
    public int robKongWinMultiple,
        sevenPairsMultiple,
        lastTileWinMultiple,
        winAfterKongMultiple,
        redDragonPoint,
        noneGhostMultiple,
        confirmDealer,
        roundDealer;
    public bool followDealer;
    public int higherAndHigher;
    public bool drawnWithKong;
    public int openGhostType;
    public bool fourGhostWin,
        robKongContract,
        kongBombContract,
        twelveGroundContract;
    public int buyHorseType,
        horseNum;
    public long cost;
    public int roundNum,
        systemCountdownTime,
        trusteeTimeoutCount,
        balanceCountdown;
    public bool aiSwitch;
    public int openChickenRule;
    public bool blackBoneChicken,
        wholeHouse,
        beanWrap,
        chickenWrap,
        robKongBean,
        robKongChicken,
        tumoAddOne,
        voiceSwitch,
        positionSwitch,
        ronWin,
        chickenCantRonwin,
        smallWin,
        twoRoomCard,
        ownChicken,
        highLowChicken,
        openCardChicken,
        numbericHorse;
    /// <summary>
    /// Stored apart from playerNum; setting one leaves the other as it was.
    /// </summary>
    public int playerNumRaw,
        maxWin;
    public bool changeCard,
        callForwarding;
    public int pointBar,
        menQing,
        daiYaojiu,
        duanYaojiu,
        jiangDui,
        skyLand,
        investTime,
        flowerPigFan;
    public bool quickMode;
    public int extendMatch;
    /// <summary>
    /// Unlike the numbers and flags, this stays null when absent, so test it before reading its
    /// length or elements, whatever extendMatch holds.
    /// </summary>
    public int[]? extendMatchNum;
    public bool horseRule,
        toolSwitch,
        forceWin,
        horseKong;
    public int flowerCount;
    public bool eightFlowerWin;
    public int birdNum,
        birdPoint;
    public bool dealerPoint,
        chickenWin,
        robKongOpenHorse;
    public int kongAddHorse;
    public bool haveWanShaoGuan,
        anKangRobKong,
        twelveGroundGhostWin,
        skyLandAddHors,
        yaojiuWinOne,
        cancelPon,
        cancelHu;
    public int noHongzhong,
        putHongzhong;
    public bool winAfterKongAddHorse;
    public int buyWin;
    public bool sevenPairsWin,
        tenMutiCanWin,
        tenMutiRelief,
        shiSanYaoTingRlief,
        lastRoundCantPon,
        piaoFen;
    public int mutiCanHu;
    public bool highMutiContract;
    public int horseDiFen,
        maxWinFen;
    public bool openHorseDiFen,
        fanComb;
}
