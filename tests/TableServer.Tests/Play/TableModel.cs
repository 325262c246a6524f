/*
 * Keeps a player's view of the table so that two ways of learning it can be compared. One model is
 * fed each push through Hear, with Answered called when the player has replied; another is built
 * by From out of a reload snapshot. Both fill the same fields, and ToString turns them into text
 * that is equal when the tables are equal. Hear needs a deal before the pushes about tiles,
 * because Deal creates the entries for each uid that the later steps look up.
 */
using System.Text;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>
/// The table as a client sees it, built up from pushes alone or taken whole from a snapshot. Both ways must lead to the
/// same table; <see cref="ToString"/> writes it down for comparing.
/// </summary>
sealed class TableModel(long self)
{
    /// <summary>
    /// Sorted by uid and tile number, so the text does not depend on the order in which things were
    /// heard.
    /// </summary>
    readonly SortedDictionary<long, SortedSet<int>> rivers = [],
        won = [];
    readonly SortedDictionary<long, List<string>> melds = [];
    readonly SortedDictionary<long, int> counts = [],
        suits = [],
        broke = [];
    readonly SortedDictionary<long, long> balances = [];
    readonly SortedSet<int> hand = [];
    int remaining,
        replacements,
        journal;
    /// <summary>
    /// What the player is being asked to do, in words that both ways must produce alike; empty when
    /// nothing is asked of him.
    /// </summary>
    string prompt = "";
    bool over,
        isFriendRoom;

    /// <summary>
    /// The counts are filled by a deal or a snapshot and emptied when the next round is prepared.
    /// </summary>
    public bool IsPlaying => counts.Count > 0;

    public static TableModel From(long self, Res_Home_Reload snapshot)
    {
        var model = new TableModel(self) { isFriendRoom = snapshot.HomeInfo.HomeType == 2 };
        // Without a wall there is no round, and the model stays empty apart from the kind of room.
        if (snapshot.WallInfo is null)
            return model;
        foreach (var partner in snapshot.PartnerListInfo)
        {
            model.balances[partner.Uid] = model.isFriendRoom ? partner.PointNum : partner.Coin;
            model.broke[partner.Uid] = partner.BrokenStatus;
        }
        model.TakeWall(snapshot.WallInfo);
        // Tiles with another status are left out, to match the pushes, where a tile that is
        // claimed or won leaves the river.
        foreach (var (uid, river) in snapshot.RiverInfo.PartnerRiverMap)
            model.rivers[uid] = [.. river.RiverCardList.Where(tile => tile.Status == 0).Select(tile => tile.Sid)];
        foreach (var (uid, line) in snapshot.HandCardInfo)
        {
            model.counts[uid] = snapshot.HandCardNumInfo[uid];
            model.won[uid] = [.. line.WinCardMap.Keys];
        }
        foreach (var (uid, list) in snapshot.FuuroInfo.PartnerFuuroMap)
            model.melds[uid] = [.. list.FuuroCardInfo.Select(Meld)];
        // Only the player's own tiles are taken; of the others just the number is kept.
        model.hand.UnionWith(snapshot.HandCardInfo[self].HandCardMap.Keys);
        foreach (var (uid, suit) in snapshot.DeskInfo.ShortResult)
            model.suits[uid] = suit;
        model.journal = snapshot.JournalAccountInfoList.Count;
        model.over = snapshot.RoundInfo.RoundStatus == 3;
        // The phases are tested in order: exchange, missing suit, then turn or claim. In the first
        // two the prompt is empty once the player has answered.
        if (snapshot.DeskInfo.ChangeCardInfo is { Status: 1 } three)
            model.prompt = three.ActualSids.Count == 0 ? "give three" : "";
        else if (snapshot.DeskInfo.ShortCardInfo is { } missing)
            model.prompt = missing.Operate[self] ? "" : "name a suit";
        else if (snapshot.LicenceInfo is { LicenceOwner: { } owner } turn)
            model.prompt =
                owner.LicenceStatus == 2
                    ? turn.ActionInfo is null
                        ? ""
                        : "claim " + Keys(turn.ActionInfo.ActionMap.Keys)
                    : owner.PartnerInfo.Uid != self
                        ? ""
                        : owner.ActionStatus switch
                        {
                            7 => "discard",
                            5 => "act " + Keys(turn.ActionInfo.ActionMap.Keys),
                            2 => "choose",
                            _ => "",
                        };
        return model;
    }

    /// <summary>
    /// Clears the prompt at the moment of the player's own answer, without waiting for a push.
    /// </summary>
    public void Answered() => prompt = "";

    /// <summary>
    /// The checks are independent of each other, and a message that matches none of them changes
    /// nothing.
    /// </summary>
    public void Hear(PbMessage message)
    {
        // Has to be known before the deal, which chooses between points and coins by it.
        if (message.PushStageHomeGo is { } go)
            isFriendRoom = go.HomeInfo.HomeType == 2;
        if (message.PushHomeHomePrePlay is not null)
            counts.Clear();
        if (message.ResHomeHomePlay is { } deal)
            Deal(deal);
        if (message.PushDeskChangeCard is { Info.Status: 1 })
            prompt = "give three";
        if (message.PushDeskChangeCardResult is { } exchange)
        {
            // The result brings the whole new hand, so the old one is replaced rather than
            // patched.
            hand.Clear();
            hand.UnionWith(exchange.Hancard.HandCardMap.Keys);
            prompt = "";
        }
        if (message.PushDeskShortCard is not null)
            prompt = "name a suit";
        if (message.PushDeskShortCardResult is { } named)
        {
            foreach (var (uid, suit) in named.Result)
                suits[uid] = suit;
            prompt = "";
        }
        if (message.PushDeskDoingInfo is not null)
            prompt = "";
        if (message.PushDeskNewPickupCardInfo is { } draw)
        {
            hand.Add(draw.BeanCardHandCardInfo.Sid);
            counts[self]++;
            TakeWall(draw.WallInfo);
        }
        // Somebody else's draw tells no tile, so only his count and the wall change.
        if (message.PushDeskNewPickupCardOthersInfo is { } other)
        {
            counts[other.OnwerUid]++;
            TakeWall(other.WallInfo);
        }
        if (message.PushDeskActionPickupInfo is { } act)
            prompt = "act " + Keys(act.ActionMap.Keys);
        if (message.PushDeskActionPollingInfo is { } claim)
            prompt = "claim " + Keys(claim.ActionMap.Keys);
        if (message.PushDeskDoingSelectCardListInfo is not null)
            prompt = "choose";
        if (message.PushDeskPutdownReady is { } ready)
            prompt = ready.Uid == self ? "discard" : "";
        if (message.PushDeskNewPutdownCardInfo is { } put)
        {
            var tile = put.BeanCardRiverCardInfo;
            rivers[tile.Uid].Add(tile.Sid);
            counts[tile.Uid]--;
            // Does nothing when another player discards, since his tile is not in this hand.
            hand.Remove(tile.Sid);
            prompt = "";
        }
        if (message.PushDeskFuuroCardInfo is { } laid)
            Lay(laid.FuuroCardInfo);
        if (message.PushDeskHuInfo is { } win)
            Win(win);
        // The push carries the new balance, not only the difference, so it overwrites the old
        // value.
        if (message.PushDeskCoinUpdate is { } paid)
            foreach (var (uid, change) in paid.UpdateInfo)
                balances[uid] = change.Current;
        if (message.PushDeskBrokenStatus is { } credit)
            broke[credit.Uid] = credit.Status;
        if (message.PushDeskJournalAccountInfo is { } entries)
            journal = entries.JournalAccountInfoList.Count;
        if (message.PushDeskRoundEndInfo is { } end)
        {
            (over, prompt) = (true, "");
            // The winning tiles are taken out of the rivers here as well. Removing one that has
            // already left does no harm.
            foreach (var result in end.BeanDeskRoundItemInfo?.ResultList ?? [])
                if (result.WinCardInfo is { } tile)
                    rivers[tile.Uid].Remove(tile.Sid);
            ForgetRobbedKongs();
        }
    }

    /// <summary>In games that continue after a win, the round's end shows a robbed kong as the original pong.</summary>
    void ForgetRobbedKongs()
    {
        foreach (var sid in won.Values.SelectMany(tiles => tiles))
        foreach (var list in melds.Values)
        {
            // The spaces around the number keep tile 4 from matching 40 or 14.
            var kong = list.FindIndex(meld =>
                meld.StartsWith("5:", StringComparison.Ordinal) && $"{meld} ".Contains($" {sid} ", StringComparison.Ordinal)
            );
            // With tile 40 won, "5:17: 3 12 40 41" becomes "2:17: 3 12 41". The added space lets
            // the last number match too, and is trimmed off again.
            if (kong >= 0)
                list[kong] = $"2{list[kong][1..]} ".Replace($" {sid} ", " ", StringComparison.Ordinal).TrimEnd();
        }
    }

    void Deal(Res_Home_HomePlay deal)
    {
        // Everything from the last round goes, so that no uid or tile survives into the new one.
        foreach (var map in new System.Collections.IDictionary[] { rivers, won, melds, counts, suits, broke, balances })
            map.Clear();
        (over, journal, prompt) = (false, 0, "");
        hand.Clear();
        hand.UnionWith(deal.HandCardInfo[self].HandCardMap.Keys);
        TakeWall(deal.WallInfo);
        foreach (var partner in deal.PartnerListInfo)
        {
            var uid = partner.Uid;
            // The rivers are read from the deal instead of starting empty, because tiles may
            // already lie there.
            rivers[uid] = [.. deal.RiverInfo.PartnerRiverMap[uid].RiverCardList.Select(tile => tile.Sid)];
            (won[uid], melds[uid], broke[uid]) = ([], [], partner.BrokenStatus);
            // The dealer starts with one tile more than the others.
            counts[uid] = uid == deal.RoundInfo.DealerUid ? 14 : 13;
            balances[uid] = isFriendRoom ? partner.PointNum : partner.Coin;
        }
    }

    void TakeWall(Bean_Desk_Wallnfo wall) => (remaining, replacements) = (wall.RemainCardNum, wall.KongCount);

    void Lay(Bean_Card_FuuroCardInfo meld)
    {
        prompt = "";
        var list = melds[meld.Uid];
        // An added kong takes the place of the pong it grows from.
        var pong = meld.Type == 5 ? list.FindIndex(old => old.StartsWith($"2:{meld.CardList[0].Cid}:", StringComparison.Ordinal)) : -1;
        if (pong >= 0)
            list[pong] = Meld(meld);
        else
            list.Add(Meld(meld));
        // Counts only what leaves the hand. A meld of type 1 or 2 takes two tiles and type 3
        // three, as one more comes from a discard. Type 4 takes all four from the hand, and an
        // added kong just one.
        counts[meld.Uid] -= meld.Type switch
        {
            1 or 2 => 2,
            3 => 3,
            4 => 4,
            _ => 1,
        };
        // Zero means that no discard was taken. Otherwise the tile leaves the river of the player
        // who discarded it.
        if (meld.PutdownSid != 0)
            rivers[meld.PutdownUid].Remove(meld.PutdownSid);
        // The list also holds tiles that were never in the hand or have left it before; removing
        // those changes nothing.
        if (meld.Uid == self)
            foreach (var tile in meld.CardList)
                hand.Remove(tile.Sid);
    }

    void Win(Push_Desk_HuInfo win)
    {
        prompt = "";
        // Several players can win on one discard, and then each of them gets the same tile number.
        foreach (var uid in win.Winners)
            won[uid].Add(win.Card.Sid);
        // With type 2 the tile comes out of the hand of the player named on the card, so his count
        // drops. Otherwise it is taken from a river, which changes nothing if it does not lie
        // there.
        if (win.WinType == 2)
        {
            counts[win.Card.Uid]--;
            hand.Remove(win.Card.Sid);
        }
        else
            rivers[win.Card.Uid].Remove(win.Card.Sid);
    }

    /// <summary>
    /// Writes type, kind of the first tile and the sorted numbers, as in "2:17: 3 12 41". Lay and
    /// ForgetRobbedKongs search this text, so its form must not change without them.
    /// </summary>
    static string Meld(Bean_Card_FuuroCardInfo meld) =>
        $"{meld.Type}:{meld.CardList[0].Cid}:" + string.Concat(meld.CardList.Select(tile => tile.Sid).Order().Select(sid => $" {sid}"));

    static string Keys(IEnumerable<int> keys) => string.Join(' ', keys.Order());

    public override string ToString()
    {
        var text = new StringBuilder();
        // The prompt is left out once the round is over, so leftovers from the last turn cannot
        // make two models differ.
        text.AppendLine($"wall {remaining} {replacements}, journal {journal}, over {over}, {(over ? "" : prompt)}");
        text.AppendLine("hand " + string.Join(' ', hand));
        foreach (var (uid, count) in counts)
            text.AppendLine(
                $"{uid}: {count} tiles, {balances[uid]}, suit {suits.GetValueOrDefault(uid)}, credit {broke[uid]}, "
                    + $"river {string.Join(' ', rivers[uid])}, melds {string.Join(", ", melds[uid])}, won {string.Join(' ', won[uid])}"
            );
        return text.ToString();
    }
}
