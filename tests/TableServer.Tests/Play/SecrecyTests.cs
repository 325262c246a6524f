/*
 * Plays one match per category with a guest and checks that no message names a tile that he could
 * not know. Tiles collects the tile numbers from a message by reflection, and Hidden lists those
 * that must stay secret at that moment. Every push is checked as it arrives, and the snapshot for
 * a reload is checked each time that the waiting loop asks whether the round has ended. Tiles that
 * the guest gave away in the exchange are exempt in both checks.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

public sealed class SecrecyTests
{
    [Theory]
    [InlineData(2), InlineData(3), InlineData(4), InlineData(16), InlineData(15), InlineData(35), InlineData(32)]
    public void Nobody_is_told_of_tiles_that_he_cannot_see(int category)
    {
        var house = new House(category + 100);
        var guest = house.Welcome();
        var looked = 0;
        // A player knows the tiles that they gave away.
        var given = new HashSet<int>();
        // Attached before the match begins, so that the messages around the deal are heard too.
        guest.Told += message =>
        {
            if (house.Tables.RoomWhereSeated(guest.Uid)?.Round is not { IsDealt: true, IsOver: false } round)
                return;
            // Recorded before the check below, since this same message names the tiles that he
            // gave away.
            if (message.PushDeskChangeCardResult is { Info: { } exchange })
                given.UnionWith(exchange.RecommendSids.Concat(exchange.ActualSids));
            // Worked out anew for each message, because draws, discards and melds keep changing
            // what is secret.
            var hidden = Hidden(round, guest.Uid).Except(given).ToHashSet();
            foreach (var sid in Tiles(message))
            {
                looked++;
                Assert.False(hidden.Contains(sid), $"tile {sid} is told in {message}");
            }
        };
        guest.Match(category);
        house.Until(() =>
        {
            if (house.Tables.RoomWhereSeated(guest.Uid)?.Round is { IsDealt: true, IsOver: false } round)
                Assert.Empty(Tiles(new PbMessage { ResHomeReload = guest.Snapshot() }).Intersect(Hidden(round, guest.Uid)).Except(given));
            return guest.Count(message => message.PushDeskRoundEndInfo) == 1;
        });
        // Guards against an empty success: the test must really have come across tile numbers.
        Assert.True(looked > 20);
    }

    /// <summary>
    /// The wall is hidden from everybody. Of the other seats, those with an OpenHand of 1 add their
    /// hands, though a locked seat's drawn piece is left out.
    /// </summary>
    static HashSet<int> Hidden(Round round, long viewer) =>
        [
            .. round.WallTiles.Select(piece => piece.Sid),
            // After a win a player's draws are public, and so is an open hand.
            .. round
                .Seats.Where(seat => seat.Uid != viewer && seat.OpenHand == 1)
                .SelectMany(seat => seat.Hand.Where(piece => !seat.IsLocked || piece != seat.Drawn))
                .Select(piece => piece.Sid),
        ];

    /// <summary>Every number anywhere in the message that names a physical tile.</summary>
    static IEnumerable<int> Tiles(IMessage message)
    {
        // Walks the fields through their descriptors and goes down into nested messages. An unset
        // message field is null and fails the type test, so it is skipped.
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder())
        {
            var value = field.Accessor.GetValue(message);
            // Number fields are recognised by their name alone: it has to contain "sid", in any
            // case.
            var isTile = field.Name.Contains("sid", StringComparison.OrdinalIgnoreCase);
            if (field.IsMap)
                foreach (DictionaryEntry entry in (IDictionary)value)
                {
                    // In these two maps the tile number is the key, so the field name does not
                    // give it away.
                    if (field.Name is "HandCardMap" or "WinCardMap")
                        yield return (int)entry.Key;
                    if (entry.Value is IMessage inner)
                        foreach (var sid in Tiles(inner))
                            yield return sid;
                }
            else if (field.IsRepeated)
                foreach (var item in (IList)value)
                {
                    if (item is IMessage inner)
                        foreach (var sid in Tiles(inner))
                            yield return sid;
                    else if (isTile && item is int sid)
                        yield return sid;
                }
            else if (value is IMessage inner)
                foreach (var sid in Tiles(inner))
                    yield return sid;
            else if (isTile && field.FieldType == FieldType.Int32 && (int)value != 0)
                yield return (int)value;
        }
    }
}
