/*
 * Keeps melds by player uid: SetfuuroInfo replaces the whole table, and null just empties it,
 * while UpdateFuuro applies one meld.
 */
namespace Lumora.Client.Table;

/// <summary>Each player's melds, in the order they were made.</summary>
public sealed partial class GameModel
{
    public readonly Dictionary<long, IList<Bean_Card_FuuroCardInfo>> fuuroInfo = [];

    public void SetfuuroInfo(IEnumerable<KeyValuePair<long, Push_Desk_PartnerFuuroInfo>>? melds)
    {
        fuuroInfo.Clear();
        foreach (var (uid, own) in melds ?? [])
            fuuroInfo[uid] = own.FuuroCardInfo;
    }

    /// <summary>An added kong takes the place of its pong.</summary>
    public void UpdateFuuro(Bean_Card_FuuroCardInfo meld)
    {
        if (!fuuroInfo.TryGetValue(meld.Uid, out var own))
            fuuroInfo[meld.Uid] = own = [];
        // With melds [chow, pong of Cid 5], an added kong of Cid 5 overwrites index 1, so the
        // order holds; without a matching pong it is appended.
        if (meld.Type == (int)FuuroType.KaKong && meld.CardList.Count > 0)
            for (var i = own.Count - 1; i >= 0; i--)
                if (own[i] is { Type: (int)FuuroType.Pong, CardList: [var first, ..] } && first.Cid == meld.CardList[0].Cid)
                {
                    own[i] = meld;
                    return;
                }
        own.Add(meld);
    }
}
