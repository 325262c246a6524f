/*
 * Checks that a snapshot taken at any moment shows the same table as the messages heard so far.
 * Compare feeds a TableModel from the guest's Told and Asked events, lets sitDown bring him to a
 * table, and holds the model against one built from a fresh snapshot while the House runs. The
 * tests differ only in how the guest sits down.
 */
using Protocol;

namespace Lumora.TableServer.Tests.Play;

public sealed class ReloadTests
{
    /// <summary>A player who reconnects at any moment gets the same table as without the interruption.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(14), InlineData(15), InlineData(16), InlineData(29)]
    [InlineData(30), InlineData(31), InlineData(32), InlineData(35), InlineData(36)]
    [InlineData(29, 112), InlineData(35, 105)] // in which a kong is robbed and play goes on
    public void The_snapshot_equals_what_the_pushes_told(int category, int seed = 21) => Compare(guest => guest.Match(category), seed);

    [Theory]
    [InlineData(100_015), InlineData(100_016), InlineData(100_029), InlineData(100_035)]
    public void The_snapshot_of_a_friend_match_does_too(int number) =>
        Compare(guest =>
        {
            // The friend room is joined by its number, and a first snapshot is taken before he is
            // ready, when no round has begun.
            guest.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
            Assert.Equal(1, guest.Snapshot().HomeInfo.Status);
            guest.Ask("stage.home.ready", request => request.ReqStageHomeReady = new() { HomeId = number });
        });

    static void Compare(Action<Guest> sitDown, int seed = 21)
    {
        var house = new House(seed);
        var guest = house.Welcome();
        var model = new TableModel(guest.Uid);
        // Both handlers must be attached before sitDown, or the model would miss the first
        // messages.
        guest.Told += model.Hear;
        guest.Asked += model.Answered;
        sitDown(guest);

        var heard = 0;
        house.Until(
            () =>
            {
                // Compares only after something new was heard and while the model is in play. The
                // count is taken again after the snapshot, so messages that the snapshot itself
                // brings are not taken for news.
                if (guest.Heard.Count == heard || !model.IsPlaying)
                    return false;
                // Compared as text, so a failure shows where the two states part.
                Assert.Equal(model.ToString(), TableModel.From(guest.Uid, guest.Snapshot()).ToString());
                // The codes 2401 and 2402 below are those by which a room refuses a purse that is
                // too full or too small.
                heard = guest.Heard.Count;
                // High stakes can end a match after one round.
                return guest.Count(message => message.PushDeskRoundEndInfo) == 2 || guest.Heard[^1].ResCode is 2401 or 2402;
            },
            stepMilliseconds: 20
        );
    }
}
