/*
 * Holds the table of options a friend room can be created with, and looks up the entry that
 * applies to one game type. RoomForm.Accept calls Find with a field's name and the request's
 * category, refuses a non-zero value that the entry doesn't list, and then uses the entry's Accept
 * to see whether a zero must give way to the default. The table is built once, when the type is
 * initialised, and lookups only read it.
 */
namespace Lumora.TableServer.Rules;

/// <summary>An option of the friend-room form: which types offer it, the values on offer, and the one taken by default.</summary>
public sealed record RoomOption(string Key, IReadOnlyList<int> Types, IReadOnlyList<int> Values, int Default)
{
    /// <summary>
    /// Must stay above All, as must Switch: static initialisers run in textual order, so All would
    /// otherwise take null from them.
    /// </summary>
    static readonly int[] Every = [1, 2, 3, 6, 9, 14, 18, 19];
    /// <summary>
    /// RoomForm reads a bool field as 1 or 0, so these values fit bool fields too. As 0 is on offer
    /// here, a missing field stays 0 even where the default is 1, as with horseDiFen.
    /// </summary>
    static readonly int[] Switch = [0, 1];

    /// <summary>
    /// A key may recur with other types, as openGhostType does, but no type appears twice under one
    /// key. Each default is among its entry's values. For playerNum, 0 becomes 4, while 5 gets the
    /// request refused.
    /// </summary>
    public static readonly IReadOnlyList<RoomOption> All =
    [
        new("quickMode", Every, Switch, 0),
        new("playerNum", Every, [2, 3, 4], 4),
        new("roundNum", Every, [4, 8, 16, 32], 8),
        new("systemCountdownTime", Every, [0, 15, 30, 60], 0),
        new("maxWinFen", Every, [0, 50, 100, 200], 0),
        new("openGhostType", [1], [1, 2, 3, 4, 6], 3),
        new("openGhostType", [2, 6, 14], [1, 2, 3, 4, 6], 1),
        new("openGhostType", [3], [1, 2], 2),
        new("openGhostType", [9], [5], 5),
        new("horseNum", Every, [0, 1, 2, 4, 6, 8], 2),
        new("horseKong", Every, Switch, 0),
        new("buyHorseType", [1, 2, 3, 9, 14], [1, 2, 3], 2),
        new("buyHorseType", [6, 18, 19], [1, 2, 3, 4], 2),
        new("horseRule", [1, 2, 3, 6, 14, 18, 19], Switch, 0),
        new("horseDiFen", Every, Switch, 1),
        new("deadHorseScore", Every, [1, 2, 3, 5], 1),
        new("canWinByRobKong", Every, Switch, 1),
        new("ronWin", [2, 14], Switch, 0),
        new("ronWin", [6, 18, 19], Switch, 1),
        new("chickenCantRonwin", [6, 19], Switch, 1),
        new("smallWin", [6], Switch, 0),
        new("chickenWin", [18], Switch, 0),
        new("flowerCount", [18], [0, 2, 4, 6, 8], 4),
        new("flowerScore", [19], [1, 2, 3], 1),
        new("hasHonors", [2, 3, 6, 9, 14], Switch, 1),
        new("twoRoomCard", [6], Switch, 0),
        new("drawnWithKong", Every, Switch, 0),
        new("higherAndHigher", [1, 2, 3, 6, 14], Switch, 0),
        new("noneGhostMultiple", [1, 2, 3, 6, 9, 14, 18], [0, 2], 2),
        new("robKongContract", Every, Switch, 1),
        new("kongBombContract", Every, Switch, 0),
        new("twelveGroundContract", [1, 2, 3, 6, 14, 18, 19], Switch, 0),
        new("highMutiContract", [1, 18, 19], Switch, 0),
        new("twelveGroundMinMulti", [6], [0, 4, 8, 10], 0),
        new("followDealer", [1, 2, 3, 6, 9, 14, 19], Switch, 0),
        new("robKongWinMultiple", Every, [0, 2, 3], 0),
        new("winAfterKongMultiple", Every, [0, 2, 3], 2),
        new("lastTileWinMultiple", [3, 6], [0, 2, 3], 0),
        new("redDragonPoint", [3], [0, 1, 2], 1),
        new("sevenPairsMultiple", [2], [0, 2, 4], 2),
        new("lastRoundCantPon", [2, 6], Switch, 0),
        new("anKangRobKong", [6, 18, 19], Switch, 0),
        new("tenMutiCanWin", [6], Switch, 0),
        new("tenMutiRelief", [6], Switch, 0),
        new("tingAllCannotRobKong", [9], Switch, 0),
        new("forceWin", [6], Switch, 0),
        new("cancelPon", [6, 18, 19], Switch, 0),
        new("cancelHu", [6, 18, 19], Switch, 1),
        new("fanComb", [6], Switch, 0),
        new("confirmDealer", Every, [1, 2], 1),
        new("roundDealer", Every, [2, 1], 2),
        new("toolSwitch", Every, Switch, 1),
        new("voiceSwitch", Every, Switch, 1),
        new("positionSwitch", Every, Switch, 0),
    ];

    /// <summary>Returns <paramref name="asked"/> if the form offers that value, otherwise the default.</summary>
    public int Accept(int asked) => Values.Contains(asked) ? asked : Default;

    /// <summary>
    /// Keys are compared exactly, including case, so they must match the message's field names.
    /// </summary>
    public static RoomOption? Find(string key, int category)
    {
        // The first match wins, so an overlapping later entry would never be reached.
        foreach (var option in All)
            if (option.Key == key && option.Types.Contains(category))
                return option;
        // Not offered for this type, such as openGhostType for 18; RoomForm then accepts only 0.
        return null;
    }
}
