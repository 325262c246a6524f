namespace Lumora.Client.Login;

/// <summary>
/// The feature configuration of a login answer. A share runs from 0 to 10 and admits players whose id ends in a lower digit.
/// </summary>
public abstract class FunctionBlock
{
    // ---- games ----

    /// <summary>Share: 无限胡 is offered in the lobby and has a page in the rules.</summary>
    public int zuoPaiWuXianHu;

    /// <summary>Share: 红中血流 and 红中不洗牌 are offered in the lobby and have a page in the rules.</summary>
    public int hongZhongXueliu;

    /// <summary>Share: 红中不洗牌 can be played, as the second mode of 红中血流.</summary>
    public int hongZhongXueliuBXP;

    /// <summary>Share: until the player has played one of the two, 100张 opens in its second mode, 过胡100张.</summary>
    public int guohuTab;

    /// <summary>Share: in the same way, 推倒胡 opens in 红中推倒胡.</summary>
    public int hzTdhTab;

    /// <summary>Share: in the same way, 无限胡 opens in 无限胡不洗牌.</summary>
    public int wxhBxpTab;

    // ---- lobby ----

    /// <summary>1: free coins have an icon at the lobby's edge, while sharing is allowed.</summary>
    public int freeGold;

    /// <summary>Share: the records can also be listed for the last 30 days.</summary>
    public int newRecord;

    /// <summary>JSON: "HideA" is how many of the carnival's first top-prize winners stay anonymous.</summary>
    public string? userGameConfig;

    /// <summary>Share: the next login uses the stored session instead of the account.</summary>
    public int gameSessionLogin;

    // ---- table ----

    /// <summary>Share: the search for opponents is shown at the 3D table instead of in the older window.</summary>
    public int newMatch;

    /// <summary>Share: the winning hand's patterns appear as animated titles in coin rooms.</summary>
    public int newFanShow;

    /// <summary>Share: the winning hand's patterns appear as animated titles in friend rooms.</summary>
    public int friendNewFan;

    /// <summary>Unlimited games: patterns of at most this multiple get no title.</summary>
    public int wxhHuMulti;

    /// <summary>Unlimited games: from this number of wins on, a seat's counter is large.</summary>
    public int huCount;

    /// <summary>Share: in the unlimited games, the best discards of a ready hand name the pattern that they lead to.</summary>
    public int zpwxhTingFan;

    /// <summary>Unlimited games: a win of at least this multiple shakes the camera, if the player has vibration on. Below 0: never.</summary>
    public int shakemultiple;

    // ---- sound ----

    /// <summary>1 or more: the lobby plays its newer music.</summary>
    public int newHallBgm;

    /// <summary>1 or more: tiles are called out by the newer voices.</summary>
    public int newCardSound;

    /// <summary>Share: the table plays its newer music.</summary>
    public int newGameBgm;

    /// <summary>Share: in the unlimited games, the music changes once the player has won.</summary>
    public int zpwxhHuBgm;

    // ---- sent by servers, but without an effect in this client ----

    public string? version,
        platform,
        channel,
        appraise,
        appraiseAward,
        pickCardProb,
        idCardAward,
        reliefConfig,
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
        cardNumbers,
        zpwxhHallGuide,
        zpwxhHallCard,
        hallShowOneCard,
        lianHuCount,
        totalMulti,
        zpwxhTingMulti;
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

    public void Take(BeanFc answer) => Fields.Copy<FunctionBlock>(answer, this);
}
