/*
 * Plays rounds in a House and follows each recording from the opening hands to the final ones.
 * Apply changes a player's list of tiles step by step, using Kind where a step tells only which
 * sort of tile leaves the hand. The result must equal the final hands in the recording, the
 * changes of the seats must add up to zero, and a winning step must occur exactly when a seat has
 * won.
 */
using Protocol;

namespace Lumora.TableServer.Tests.Play;

public sealed class ReplayTests
{
    /// <summary>Plays a recording as the client's replay does and arrives at the hands that lay open at the end.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(15), InlineData(16), InlineData(35)]
    public void A_recording_leads_to_the_hands_of_the_end(int category)
    {
        var house = new House(category + 40);
        var guest = house.Welcome();
        guest.Match(category);
        house.Until(() => house.Played.Count == 2 || guest.Heard[^1].ResCode != 0);
        foreach (var played in house.Played)
        {
            var replay = SRI.Parser.ParseFrom(played.Replay);
            // ToList copies the tiles, so Apply can change the hands without touching the
            // recording.
            var hands = replay.Rb.Hif.ToDictionary(hand => hand.Key, hand => hand.Value.Sid.ToList());
            foreach (var step in replay.Hi.Where(step => step.Ht == 1))
                Apply(hands[step.Up], step.Hi);

            // The result lies in one of two messages; the second is read when the first is absent.
            var final = replay.Re.BeanDeskRoundItemInfo?.HandCardInfoList ?? replay.Re.BeanDeskSCMJRoundItemInfo.HandCardInfoList;
            foreach (var player in replay.Rb.Pl)
            {
                // Tiles won by drawing lie in front of the hand.
                var won = final[player.Uid].WinCardMap.Keys;
                Assert.Equal(final[player.Uid].HandCardMap.Keys.Order(), hands[player.Dw].Except(won).Order());
            }
            Assert.Equal(0, played.Seats.Sum(seat => seat.Change));
            // Steps 4 and 8 stand for a win. Apply has no case for them, because they take nothing
            // from the hand.
            Assert.Equal(played.Seats.Count(seat => seat.Won) > 0, replay.Hi.Any(step => step.Hi is { Lt: 4 or 8 }));
        }
    }

    static void Apply(List<int> hand, HI step)
    {
        // If no tile of the kind is left, Find returns 0, Remove finds nothing and the assertion
        // fails.
        void Drop(int kind, int count)
        {
            for (; count > 0; count--)
                Assert.True(hand.Remove(hand.Find(sid => Kind(sid) == kind)));
        }
        // Step 9 adds a tile; the other cases remove one, two, three or four. Any further step
        // leaves the hand as it is.
        switch (step.Lt)
        {
            case 9:
                hand.Add(step.Vl);
                break;
            case 20:
                Assert.True(hand.Remove(step.Vl));
                break;
            case 1:
                Assert.True(hand.Remove(step.Pk.Scid) && hand.Remove(step.Pk.Morescid));
                break;
            case 2:
                Drop(Kind(step.Pk.Rsid), 2);
                break;
            case 3:
                Drop(Kind(step.Pk.Rsid), 3);
                break;
            case 5:
                Drop(Kind(step.Pk.Rsid), 4);
                break;
            case 6:
                // Here Scid already is a kind and must not go through Kind, while in case 1 the
                // same field is a single tile.
                Drop(step.Pk.Scid, 1);
                break;
        }
    }

    /// <summary>
    /// Up to 164 four tiles share a kind: 1 to 4 give 0, 5 to 8 give 1, 161 to 164 give 40. From
    /// 165 on each tile is a kind of its own, beginning with 41, so the two ranges do not overlap.
    /// </summary>
    static int Kind(int sid) => sid >= 165 ? sid - 124 : (sid - 1) / 4;
}
