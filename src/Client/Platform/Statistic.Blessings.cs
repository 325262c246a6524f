/*
 * Turns what players do with blessings into events of seven text values each. The public methods
 * translate ids, rooms and scenes into short codes, and the private helpers put these into fixed
 * positions before BlessEvent sends them. Position carries the meaning, so unused values are sent
 * as empty text and not left out.
 */
namespace Lumora.Client.Platform;

/// <summary>The events of blessings.</summary>
public static partial class Statistic
{
    /// <summary>Whom the caption of the offer in a round's result speaks to.</summary>
    public enum BlessingCaption
    {
        None,
        Winner,
        Loser,
    }

    public static void BlessEvent(
        int id,
        string value1,
        string value2,
        string value3,
        string value4,
        string value5,
        string value6,
        string value7
    ) => SendEvent(id, [value1, value2, value3, value4, value5, value6, value7]);

    /// <param name="scene">See <see cref="BlessMgr.GetScene"/>.</param>
    public static void BlessIcon(int scene) =>
        Bless(
            StatisticEnum.BlessIcon,
            "1",
            "1",
            BlessRoom(friend: "1", coin: "0"),
            scene switch
            {
                0 => "1",
                1 => "4",
                2 => "7",
                3 => "5",
                _ => "",
            }
        );

    /// <param name="entry">Which of the entries was clicked.</param>
    public static void BlessIconClick(string entry) => Bless(StatisticEnum.BlessIconClick, BlessRoomType(), entry);

    /// <summary>
    /// Uses the attempt code, not the item code. For 关公 at price 100 in scene 3, the second value
    /// is "8", the third "100", the sixth "2" and the last empty.
    /// </summary>
    public static void BlessAttempt(int id, int price, bool canBless, int scene) =>
        BlessItem(BlessCodes(id).Attempt, $"{price}", Flag(canBless), scene, "");

    /// <summary>The player turns to other blessings.</summary>
    public static void BlessPage(bool forward, int scene) => BlessItem("", "", "", scene, Flag(forward));

    /// <summary>
    /// Here the blessing is named by its item code, so 关公 is "2" in this event but "8" in
    /// BlessAttempt.
    /// </summary>
    public static void BlessNumUse(bool sent, int count, int id, int paid) =>
        Bless(StatisticEnum.BlessNumUse, Flag(sent), $"{count}", BlessItemCode(id), BlessRoomType(), $"{paid}");

    public static void BlessingOffered(BlessingCaption? caption) => BlessRoundWord(caption, "1", true);

    public static void BlessingAttempted(BlessingCaption? caption, bool succeeded) => BlessRoundWord(caption, "2", succeeded);

    public static void BlessResult(bool free) => Bless(StatisticEnum.BlessResult, free ? "1" : "4");

    /// <summary>
    /// The codes for a room differ between events: a friend room is "3" here but "1" in BlessIcon,
    /// and a coin match is "2" here but "0" there.
    /// </summary>
    public static string BlessRoomType() => BlessRoom(friend: "3", coin: "2");

    public static string BlessItemCode(int id) => BlessCodes(id).Item;

    /// <summary>
    /// A null caption is sent as empty text, whereas None is a known caption and goes through Code
    /// like the others.
    /// </summary>
    static void BlessRoundWord(BlessingCaption? caption, string action, bool succeeded) =>
        Bless(StatisticEnum.BlessRoundWord, caption is { } known ? Code(known) : "", action, Flag(succeeded));

    /// <summary>
    /// The scene is limited to 0 to 2, so scene 3 is sent as "2" and a negative one as "0".
    /// BlessIcon has its own mapping, in which scene 3 keeps a separate code.
    /// </summary>
    static void BlessItem(string code, string price, string canBless, int scene, string direction) =>
        Bless(StatisticEnum.BlessItem, code, price, canBless, Flag(Table.TableNow.IsFriendRoom), $"{Math.Clamp(scene, 0, 2)}", direction);

    /// <summary>The first of an event's seven values is always empty.</summary>
    static void Bless(
        StatisticEnum id,
        string value2,
        string value3 = "",
        string value4 = "",
        string value5 = "",
        string value6 = "",
        string value7 = ""
    ) => BlessEvent((int)id, "", value2, value3, value4, value5, value6, value7);

    /// <summary>
    /// The friend room is tested first and wins if both hold; at any other table, the code is
    /// empty.
    /// </summary>
    static string BlessRoom(string friend, string coin) =>
        Table.TableNow.IsFriendRoom ? friend
        : Table.TableNow.IsCoinMatch ? coin
        : "";

    /// <summary>
    /// Each blessing has two unrelated codes, one for the item and one for an attempt, so neither
    /// can be computed from the other. An unknown id gives two empty texts, and the event is still
    /// sent.
    /// </summary>
    static (string Item, string Attempt) BlessCodes(int id) =>
        (BLESS_ID)id switch
        {
            BLESS_ID.香炉 => ("1", "7"),
            BLESS_ID.关公 => ("2", "8"),
            BLESS_ID.洗手 => ("3", "6"),
            BLESS_ID.财神 => ("4", "10"),
            BLESS_ID.年桔 => ("5", "11"),
            BLESS_ID.结算财神 => ("0", "9"),
            _ => ("", ""),
        };
}
