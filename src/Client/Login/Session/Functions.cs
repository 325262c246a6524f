namespace Lumora.Client.Login;

/// <summary>The feature configuration of a login answer; most numbers are roll-out shares from 0 to 10.</summary>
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
    /// <summary>
    /// JSON: game types with their roll-out shares; the lobby's cards, with fallbacks for players who lack one of the games.
    /// </summary>
    public string? newGameTypes,
        newHallCards2;
    public string? hallLeftBtnSort;
}

/// <summary>The feature switches that apply to this player.</summary>
public sealed class Fc : FunctionBlock
{
    /// <summary>The enabled game types; all of them when unset.</summary>
    public Dictionary<GameType, bool>? gameTypes;

    /// <summary>Game types on the hall's cards.</summary>
    public List<int>? hallCards;

    public void Take(BeanFc answer) => Records.Copy<FunctionBlock>(answer, this);
}
