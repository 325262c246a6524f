using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Paid blessings at the table. The others see one at once; one bought on a round's result waits for the next deal.</summary>
abstract partial class Room
{
    /// <summary>The blessing that a round's result offers.</summary>
    const int ResultBlessing = 618;

    /// <summary>For each player, the last round on whose result a blessing was bought.</summary>
    readonly Dictionary<long, int> blessedAfter = [];
    readonly HashSet<long> waitingBlessings = [];

    public int RoundBlessedAfter(long uid) => blessedAfter.GetValueOrDefault(uid);

    /// <summary>Only in a friend room, and only one on each round's result.</summary>
    public bool TakesBlessing(long uid, int id) => Kind == RoomKind.Friend && !(WaitsForDeal(id) && waitingBlessings.Contains(uid));

    public void Bless(long uid, int id, int times)
    {
        if (Find(uid) is not { } sender)
            return;
        if (WaitsForDeal(id))
        {
            blessedAfter[uid] = Round!.Place.Number;
            waitingBlessings.Add(uid);
            return;
        }
        var echo = new Res_Home_ShortcutText
        {
            Uid = uid,
            Type = (int)ChatType.Blessing,
            Id = id,
            TargetUid = uid,
            SendNum = times,
        };
        TellOthers(sender, new() { ResHomeShortcutText = echo });
    }

    /// <summary>Removes and returns the blessing that was queued for this player's next deal, if any.</summary>
    public IEnumerable<Bean_Desk_TmpEmotion> TakeWaitingBlessing(long uid) =>
        waitingBlessings.Remove(uid) ? [new() { Uid = uid, ItemId = ResultBlessing }] : [];

    public bool WaitsForDeal(int id) => id == ResultBlessing && State != RoomState.Over && Round != null;
}
