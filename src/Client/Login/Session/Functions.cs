namespace Lumora.Client.Login;

/// <summary>The function configuration of a login answer; most numbers are release shares from 0 to 10.</summary>
public abstract class FunctionBlock
{
    public string? version,
        platform,
        channel,
        appraise,
        appraiseAward,
        pickCardProb,
        idCardAward,
        reliefConfig,
        userGameConfig,
        makeCardConfig,
        normalMakeCardConfig,
        changeRoomConfig,
        notice1;
    public int scmjTiandiHuOpen,
        idCardPop,
        saveRecord,
        destoryAccountDay,
        newPlayerCoin,
        newPlayerDiamond,
        huEffect,
        handNumbers,
        cardNumbers;
    public int newFanShow,
        newRecord,
        newMatch,
        newGameBgm,
        zpwxhHuBgm,
        zuoPaiWuXianHu,
        newCardSound,
        newHallBgm,
        zpwxhHallGuide,
        zpwxhHallCard,
        zpwxhTingFan,
        freeGold,
        hallShowOneCard,
        friendNewFan,
        lianHuCount,
        wxhHuMulti,
        huCount,
        totalMulti,
        zpwxhTingMulti,
        shakemultiple,
        guohuTab,
        hzTdhTab,
        wxhBxpTab,
        hongZhongXueliu,
        hongZhongXueliuBXP,
        gameSessionLogin;
}

public sealed class BeanFc : FunctionBlock
{
    /// <summary>JSON: game types with their shares; the hall's cards with those for players who lack one of them.</summary>
    public string? newGameTypes,
        newHallCards2;
    public string? hallLeftBtnSort;
}

/// <summary>The functions as they hold for this player.</summary>
public sealed class Fc : FunctionBlock
{
    /// <summary>Which game types are open; all of them when there is none.</summary>
    public Dictionary<GameType, bool>? gameTypes;

    /// <summary>Game types on the hall's cards.</summary>
    public List<int>? hallCards;

    public void Take(BeanFc answer) => Records.Copy<FunctionBlock>(answer, this);
}
