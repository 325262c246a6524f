/*
 * Answers a request to open the tile counter with either the end of the player's free time or the
 * number of cards left. Without free time, Open needs a running round and charges through
 * SpendCard, which also records the card with the unfinished rounds so that it can be returned if
 * the round is cut off.
 */
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Unlocks the tile counter: free while the player has days left, otherwise for one card a round. The client does the counting.
/// </summary>
sealed class TileCounter(AccountStore accounts, Tables tables, UnfinishedRounds unfinished) : IFeature
{
    const int UseCard = (int)RewardType.ItemJpqj,
        Refused = 1;

    public void Register(Paths paths, Routes routes, Hooks hooks) => routes.On("home.desk.ji_pai_qi", Open);

    void Open(IPlayerLink player, PbMessage message)
    {
        var uid = player.Uid;
        var until = accounts.Item(uid, Cashier.CounterDays);
        var answer = new Res_Desk_JiPaiQi();
        // The item's amount is an end time in Unix seconds, while the clock runs in milliseconds.
        if (until > accounts.Now / 1000)
            answer.Item = new()
            {
                Type = (int)ItemType.Timer,
                Id = Cashier.CounterDays,
                Data = until,
            };
        else
        {
            // Membership is tested before spending, so asking again in the same round costs no
            // second card. The player is added only after the commit, so a failed transaction
            // leaves no unpaid entry.
            if (tables.RunningRound(uid) is { } round && (round.CounterUsers.Contains(uid) || SpendCard(uid)))
                accounts.AfterCommit(() => round.CounterUsers.Add(uid));
            else
                answer.Ret = Refused;
            answer.Item = new() { Id = UseCard, Data = accounts.Item(uid, UseCard) };
        }
        player.Send(new PbMessage { ResDeskJiPaiQi = answer });
    }

    /// <summary>
    /// Returns false, and records nothing, if the card could not be taken.
    /// </summary>
    bool SpendCard(long uid)
    {
        if (!accounts.ChangeItem(uid, UseCard, -1))
            return false;
        unfinished.NoteSpent(tables.RoomWhereSeated(uid)!, uid, UseCard, 1);
        return true;
    }
}
