/*
 * Lays out a winning hand from left to right: melds, a gap, the remaining tiles and last the
 * winning tile. Show clears the old tiles and parses the hand, ShowMelds returns the x where the
 * melds end, and ShowTiles continues from there.
 */
namespace Lumora.Client.Lobby;

/// <summary>The melds and tiles of a player's best win, with the winning tile set apart.</summary>
public sealed class WinningHandView : Component
{
    const float HandLeft = -375,
        MeldWidth = 158,
        TileWidth = 50,
        AfterMelds = 40,
        BeforeWinningTile = 10;

    public SceneObject noHand = null!;
    public Transform CardGroup = null!;
    public Template frontFuuroItemTemplate = null!,
        frontOpenHandCardItemTemplate = null!;

    public void Show(ScoreInfo? entry)
    {
        App.DisplayUtils.RemoveAllChild(CardGroup);
        // Stays on when there is no entry or its hand cannot be parsed; otherwise ShowTiles
        // decides.
        noHand.SetActive(true);
        if (entry != null && Json.Parse<CardList>(entry.cardList) is { } hand)
            ShowTiles(hand.handCardList ?? [], entry, ShowMelds(hand.fuuroList ?? []));
    }

    static List<int> Numbers(JsonNode? list) => [.. list.Items().Select(item => item.AsInt())];

    /// <summary>Takes pairs of meld type and first tile, and returns where the melds end.</summary>
    float ShowMelds(int[] pairs)
    {
        var x = HandLeft;
        foreach (var pair in pairs.Chunk(2))
        {
            // Skips unknown meld types and a single number left over at the end, without leaving a
            // gap.
            if (pair is not [>= (int)FuuroType.Chii and <= (int)FuuroType.KaKong and var type, var first])
                continue;
            // A Chii is stored by its first tile and expands to three consecutive ids, so 5 gives
            // 5, 6, 7; other types pass their one id.
            var tiles = Enumerable
                .Range(first, type == (int)FuuroType.Chii ? 3 : 1)
                .Select(cid => new Bean_Card_HandCardInfo { Cid = cid });
            var meld = frontFuuroItemTemplate.Instantiate<FrontFuuroItem>(CardGroup);
            meld.SetFuuroInfo(new() { Type = type, CardList = { tiles } });
            meld.Transform.LocalPosition = new(x, 0, 0);
            x += MeldWidth;
        }
        // Two melds end at -375 + 2 * 158 = -59, so the tiles start at -19.
        return x;
    }

    void ShowTiles(int[] tiles, ScoreInfo entry, float afterMelds)
    {
        // With no meld placed, HandLeft comes back unchanged, so the exact comparison holds.
        noHand.SetActive(tiles.Length == 0 && afterMelds == HandLeft);
        var wild = entry.ghost is { Length: > 0 } ? Numbers(Json.Parse(entry.ghost)) : [];
        // False sorts before true, so wild tiles come first, then the rest by id.
        var sorted = tiles.OrderBy(cid => !wild.Contains(cid)).ThenBy(cid => cid).ToList();
        // Finds the first copy only, so duplicates of the winning tile stay in the row. If it is
        // absent the result is -1 and no tile is set apart.
        var winning = sorted.IndexOf(entry.winCard);
        var start = afterMelds + AfterMelds;
        var placed = 0;
        foreach (var (i, cid) in sorted.Index())
        {
            var tile = frontOpenHandCardItemTemplate.Instantiate<FrontOpenCard>(CardGroup);
            tile.SetCardInfo(new Bean_Card_HandCardInfo { Cid = cid });
            tile.SetGhostFlag(wild.Contains(cid), true);
            tile.SetHu(i == winning);
            // With five tiles the winning one sits at 50 * 4 + 10 = 210 and the others at 0, 50,
            // 100 and 150; placed skips it, so the row has no hole.
            var x = i == winning ? TileWidth * (sorted.Count - 1) + BeforeWinningTile : TileWidth * placed++;
            tile.Transform.LocalPosition = new(start + x, 0, 0);
        }
    }
}
