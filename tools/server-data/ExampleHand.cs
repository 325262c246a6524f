using Lumora.TableServer.Rules;
using Protocol;

/// <summary>An example hand of a pattern, as patterns.txt writes it: "(222p) 345p 777s 888s 99s".</summary>
sealed record ExampleHand(string Text)
{
    readonly List<(char Claimed, int[] Tiles)> sets = [.. Text.Split(' ').Select(set => (set[0], Read(set.Trim('(', ')', '[', ']'))))];

    public List<int> Concealed => [.. sets.Where(set => set.Claimed is not ('(' or '[')).SelectMany(set => set.Tiles)];
    public List<Meld> Melds => [.. sets.Where(set => set.Claimed is '(' or '[').Select(Claimed)];

    /// <summary>For the rule pages: tile kinds, with 0 for the gap between two sets.</summary>
    public string ForPage => string.Join(",0,", sets.Select(set => string.Join(',', set.Tiles)));

    /// <summary>For the pattern lists at the table, which lay out the claimed sets themselves.</summary>
    public string ForList =>
        string.Join(
            ',',
            sets.Select(set =>
                set.Claimed is '(' or '[' ? set.Tiles[0] + (set.Tiles.Length == 3 ? "(碰)" : "(杠)") : string.Join(',', set.Tiles)
            )
        );

    /// <summary>Whether the game's wall has these tiles and the game scores them as the pattern.</summary>
    public bool Shows(Pattern pattern, GameRules rules)
    {
        var tiles = sets.SelectMany(set => set.Tiles).ToList();
        if (tiles.TrueForAll(cid => Tile.IsIn(cid, rules.SetAside)))
            return true;
        if (
            tiles.Exists(cid => !Tile.IsIn(cid, rules.Kinds & ~rules.SetAside))
            || !rules.Chow && Melds.Exists(meld => meld.Kind == MeldKind.Chow)
        )
            return false;

        // Where no kind is always wild, only the pattern of four wild tiles makes one of them wild.
        IReadOnlyList<int> wild =
            rules.HasWild && !rules.NeedsIndicator ? Wall.WildKinds(rules)
            : pattern.Id == (int)YakuType.SiGuiHu ? [tiles[0]]
            : [];
        return WinsAs(pattern.Id, Concealed, new RoundJudge(rules with { ChickenWins = true }, wild));
    }

    /// <summary>
    /// Whether a hand can be scored as the pattern under these rules: one of its examples, with wild tiles in place of some. A pattern
    /// without examples needs only luck.
    /// </summary>
    public static bool CanScore(Pattern pattern, GameRules rules) =>
        pattern.Hands.Count == 0 || pattern.Hands.Any(hand => new ExampleHand(hand).CanScoreAs(pattern.Id, rules));

    bool CanScoreAs(int pattern, GameRules rules)
    {
        var own = rules.Kinds & ~rules.SetAside;
        if (Concealed.Count(cid => Tile.IsIn(cid, rules.SetAside & Tile.Flowers)) == 8)
            return true;
        if (Melds.Exists(meld => !Tile.IsIn(meld.Cid, rules.Kinds)))
            return false;
        // The tiles that the wall lacks are replaced first.
        var tiles = Concealed.OrderBy(cid => Tile.IsIn(cid, own)).ToList();
        int[] wild = rules.NeedsIndicator ? [Tile.Each(rules.Kinds).Last(cid => !tiles.Contains(cid))] : [.. Wall.WildKinds(rules)];
        int[] copies = [.. Wall.Tiles(rules).Select(piece => piece.Cid).Where(wild.Contains)];
        var judge = new RoundJudge(rules with { ChickenWins = true }, wild);
        for (var replaced = tiles.Count(cid => !Tile.IsIn(cid, own)); replaced <= Math.Min(copies.Length, tiles.Count); replaced++)
        {
            List<int> played = [.. copies.Take(replaced), .. tiles.Skip(replaced)];
            if (played.Count(wild.Contains) <= copies.Length && WinsAs(pattern, played, judge))
                return true;
        }
        return false;
    }

    /// <summary>Whether one of the tiles, drawn last, wins by the pattern.</summary>
    bool WinsAs(int pattern, List<int> tiles, RoundJudge judge) =>
        tiles
            .Distinct()
            .Any(winning =>
            {
                var rest = tiles.ToList();
                rest.Remove(winning);
                var hand = new Holding(rest, Melds, judge.Rules.MissingSuit ? 1 : 0);
                return judge.Judge(hand, winning, Luck.SelfDrawn)?.Fans.Any(fan => fan.Id == pattern) == true;
            });

    static Meld Claimed((char Claimed, int[] Tiles) set) =>
        Meld.Of(
            set.Claimed == '[' ? MeldKind.ConcealedKong
                : set.Tiles[0] != set.Tiles[1] ? MeldKind.Chow
                : set.Tiles.Length == 3 ? MeldKind.Pong
                : MeldKind.ExposedKong,
            set.Tiles[0]
        );

    /// <summary>Reads one set, such as 345p.</summary>
    static int[] Read(string set) => [.. set[..^1].Select(rank => 10 * "mpszf".IndexOf(set[^1]) + rank - '0')];
}
