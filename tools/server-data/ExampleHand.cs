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
        var judge = new RoundJudge(rules with { ChickenWins = true }, wild);
        var missing = rules.MissingSuit ? 1 : 0;
        return Concealed
            .Distinct()
            .Any(winning =>
            {
                var rest = Concealed.ToList();
                rest.Remove(winning);
                return judge.Judge(new(rest, Melds, missing), winning, Luck.SelfDrawn)?.Fans.Any(fan => fan.Id == pattern.Id) == true;
            });
    }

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
