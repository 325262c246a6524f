/*
 * Answers a player's check of a hand, for one card per hand and round. Check gets the round, the
 * hand's key and the tiles left from Tables, then finds the hand among the paid ones or spends a
 * card. The paid hands are kept in memory and go to the client after a successful check and
 * whenever a snapshot was sent.
 */
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>The item that reveals how many winning tiles are left in the wall. Checking the same hand again in a round is free.</summary>
sealed class WaitCheck(AccountStore accounts, Tables tables, Gateway gate, UnfinishedRounds unfinished) : IFeature
{
    const int Card = (int)RewardType.ItemCtk,
        Refused = 1;

    /// <summary>
    /// By player, for one round only: a check in another round replaces the entry.
    /// </summary>
    readonly Dictionary<long, (Round Round, HashSet<string> Hands)> paid = [];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("home.desk.cha_ting", Check);
        tables.SnapshotSent += uid => TellPaidHands(gate.Find(uid), uid);
    }

    void TellPaidHands(IPlayerLink player, long uid)
    {
        if (paid.TryGetValue(uid, out var known) && known.Round == tables.RunningRound(uid))
            player.Send(new PbMessage { PushChaTingInfo = new() { Keys = { known.Hands } } });
    }

    void Check(IPlayerLink player, PbMessage message)
    {
        var request = message.ReqChaTing ?? new();
        var answer = new Res_ChaTing { Ret = Refused };
        if (tables.CheckWaits(player.Uid, request.OutCid) is var (round, hand, left))
        {
            if (!paid.TryGetValue(player.Uid, out var known) || known.Round != round)
                paid[player.Uid] = known = (round, []);
            // The key comes from the server's own view of the hand, or one card would open every hand.
            if (known.Hands.Contains(hand) || request.UseCard != 0 && SpendCard(player.Uid))
            {
                // Waits for the commit, so that a hand does not become free without its card being
                // spent for good.
                accounts.AfterCommit(() => known.Hands.Add(hand));
                answer.Ret = 0;
                answer.TingCards.Add(left);
            }
        }
        // Read after the spending, so the client sees the reduced count; a refusal carries the
        // count too.
        answer.Item = new() { Id = Card, Data = accounts.Item(player.Uid, Card) };
        player.Send(new PbMessage { ResChaTing = answer });
        if (answer.Ret == 0)
            accounts.AfterCommit(() => TellPaidHands(player, player.Uid));
    }

    /// <summary>
    /// Reached only for an unpaid hand when the request allows a card; false leaves the answer
    /// refused.
    /// </summary>
    bool SpendCard(long uid)
    {
        if (!accounts.ChangeItem(uid, Card, -1))
            return false;
        unfinished.NoteSpent(tables.RoomWhereSeated(uid)!, uid, Card, 1);
        return true;
    }
}
