/*
 * Each method builds a new message and copies the fields named in its initializer; whatever else
 * the target type holds stays at its default. A null source gives null, so callers can pass an
 * optional tile straight through.
 */
namespace Lumora.Client.Helpers;

/// <summary>Converts between the messages that describe a tile.</summary>
public static partial class GameUtils
{
    public static Bean_Card_HandCardInfo? ChangeToHandCardInfo(Bean_Card_RiverCardInfo? card) =>
        card == null
            ? null
            : new()
            {
                Cid = card.Cid,
                Sid = card.Sid,
                Uid = card.Uid,
                Wid = card.Wid,
                Type = card.Type,
            };

    public static Bean_Card_HandCardInfo? ChangeToHandCardInfo(Bean_Desk_HorseItemInfo? card) =>
        card == null ? null : new() { Cid = card.Cid };

    public static Bean_Card_HandCardInfo? ChangeToHandCardInfo(Bean_Card_CardInfo? card) =>
        card == null ? null : new() { Cid = card.Cid, Type = card.Type };

    /// <summary>
    /// The result is a river tile, and Sid is carried over along with Cid.
    /// </summary>
    public static Bean_Card_RiverCardInfo? ChangeToHandRiverInfo(Bean_Desk_SelectCardId? card) =>
        card == null ? null : new() { Cid = card.Cid, Sid = card.Sid };

    /// <summary>
    /// Num is set in this conversion; the one from Bean_Card_CardInfo fills Cid and Type, so Num
    /// does not survive a round trip.
    /// </summary>
    public static Bean_Card_CardInfo? ChangeToCardInfo(Bean_Card_HandCardInfo? card) =>
        card == null
            ? null
            : new()
            {
                Cid = card.Cid,
                Type = card.Type,
                Num = card.Num,
            };
}
