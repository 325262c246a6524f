using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Robots;

/// <summary>
/// A robot's decisions. Each choice is rated by the hand's expected win, using only what the robot's seat can see. Use one instance for
/// each round; it is not thread-safe.
/// </summary>
public sealed class RobotStrategy(RoundJudge judge)
{
    /// <summary>A claim exposes tiles and skips a draw, so it must improve the hand by at least this factor.</summary>
    const double ClaimMustBring = 1.03;

    /// <summary>What a point that a kong pays at once counts beside a point of an expected win.</summary>
    const double KongWeight = 0.4;

    /// <summary>What is left of a hand's worth when it has to wait for one more draw.</summary>
    const double LeftByDelay = 0.9;

    /// <summary>A hand is opened only with so many winning tiles unseen, and so many draws to come for each player.</summary>
    const int EnoughWaits = 6,
        EnoughDraws = 6;

    readonly Outlook outlook = new(judge);

    /// <summary>How promising a dealt hand is: its expected win, in base points.</summary>
    public double Promise(SeatView view)
    {
        outlook.Load(view, 0);
        return outlook.Worth();
    }

    /// <summary>The tile kind to discard from a hand of 3n + 2 tiles.</summary>
    public int Discard(SeatView view)
    {
        outlook.Load(view, view.Hand.MissingSuit);
        return BestDiscard(view, view.Hand.Concealed).Cid;
    }

    /// <summary>Chooses the meld to make with another player's discard; null to pass. Wins are always taken.</summary>
    /// <param name="tile">The discard, which is not in the hand yet.</param>
    public Meld? Claim(SeatView view, int tile, IReadOnlyList<Meld> possible)
    {
        outlook.Load(view, view.Hand.MissingSuit);
        var least = outlook.Worth() * ClaimMustBring;
        Meld? chosen = null;
        foreach (var meld in possible)
        {
            var worth = WorthWith(view, meld, claimed: tile) + KongPays(meld, view.Players);
            if (worth <= least)
                continue;
            (chosen, least) = (meld, worth);
        }
        return chosen;
    }

    /// <summary>Chooses the kong to make on the robot's own turn; null to discard instead.</summary>
    public Meld? Kong(SeatView view, IReadOnlyList<Meld> possible)
    {
        outlook.Load(view, view.Hand.MissingSuit);
        var least = BestDiscard(view, view.Hand.Concealed).Worth;
        Meld? chosen = null;
        foreach (var meld in possible)
        {
            var worth = WorthWith(view, meld, claimed: 0) + KongPays(meld, view.Players);
            if (worth < least)
                continue;
            (chosen, least) = (meld, worth);
        }
        return chosen;
    }

    /// <summary>Chooses the three least useful tiles to pass on, from one suit where the rules require it.</summary>
    public int[] ChangeThree(SeatView view)
    {
        var free = view.Hand.Concealed.Where(cid => !judge.IsWild(cid)).ToArray();
        if (judge.Rules.Family == Family.Crazy && free.Length >= 3)
            return LeastUseful(view, free, 0).Tiles;

        var best = (Tiles: Array.Empty<int>(), Worth: -1.0);
        for (var suit = 1; suit <= 3; suit++)
        {
            var own = free.Where(cid => Tile.IsIn(cid, Tile.Suits[suit])).ToArray();
            if (own.Length < 3)
                continue;
            // A suit with few tiles left after the exchange can become the missing suit.
            var given = LeastUseful(view, own, own.Length <= 5 ? suit : 0);
            if (given.Worth > best.Worth)
                best = given;
        }
        return best.Tiles;
    }

    /// <summary>Chooses the missing suit: 1 characters, 2 dots, 3 bamboo.</summary>
    public int MissingSuit(SeatView view)
    {
        var best = (Suit: 0, Worth: -1.0);
        for (var suit = 1; suit <= 3; suit++)
        {
            outlook.Load(view, suit);
            var tiles = view.Hand.Concealed.Count(cid => Tile.IsIn(cid, Tile.Suits[suit]) && !judge.IsWild(cid));
            // Each tile of the suit costs a draw before the hand can go on.
            var worth = outlook.Worth() * Math.Pow(LeftByDelay, tiles);
            if (worth > best.Worth)
                best = (suit, worth);
        }
        return best.Suit;
    }

    /// <summary>Whether to play with an open hand: only when it is ready, with enough winning tiles unseen and enough wall left.</summary>
    public bool OpensHand(SeatView view)
    {
        if (view.Hand.Concealed.Count % 3 != 1)
            return false;
        var left = 0;
        foreach (var wait in judge.Waits(view.Hand))
            left += view.Unseen[wait.Cid];
        return left >= EnoughWaits && view.WallLeft >= EnoughDraws * view.Players;
    }

    /// <summary>A kong's immediate payment, scaled to be comparable with expected wins.</summary>
    double KongPays(Meld meld, int players) =>
        meld.Kind switch
        {
            MeldKind.ExposedKong => judge.Rules.ExposedKong,
            MeldKind.ConcealedKong => judge.Rules.ConcealedKong * (players - 1),
            MeldKind.AddedKong => judge.Rules.AddedKong * (players - 1),
            _ => 0,
        } * KongWeight;

    /// <summary>What the hand is worth after making a meld.</summary>
    /// <param name="claimed">The other player's tile in it; 0 for none.</param>
    double WorthWith(SeatView view, Meld meld, int claimed)
    {
        var own = (meld.Kind == MeldKind.AddedKong ? [meld.Cid] : meld.Cids).ToList();
        own.Remove(claimed);
        var melds = new List<Meld>(view.Hand.Melds);
        var concealed = new List<int>(view.Hand.Concealed);
        if (meld.Kind == MeldKind.AddedKong)
            melds.RemoveAll(pong => pong.Kind == MeldKind.Pong && pong.Cid == meld.Cid);
        foreach (var cid in own)
        {
            concealed.Remove(cid);
            outlook.Remove(cid);
        }
        melds.Add(meld);
        outlook.LoadMelds(melds);

        // After a kong the hand has 3n + 1 tiles and draws; after other melds it must discard.
        var worth = meld.IsKong ? outlook.Worth() : BestDiscard(view, concealed).Worth;

        foreach (var cid in own)
            outlook.Add(cid);
        outlook.LoadMelds(view.Hand.Melds);
        return worth;
    }

    (int Cid, double Worth) BestDiscard(SeatView view, IReadOnlyList<int> concealed)
    {
        var missing = view.Hand.MissingSuit;
        var mustGo =
            missing > 0 && concealed.Any(cid => Tile.IsIn(cid, Tile.Suits[missing]) && !judge.IsWild(cid))
                ? Tile.Suits[missing]
                : ulong.MaxValue;
        var best = (Cid: 0, Worth: -1.0);
        var tried = 0UL;
        foreach (var cid in concealed)
        {
            if (judge.IsWild(cid) || Tile.IsIn(cid, tried) || !Tile.IsIn(cid, mustGo))
                continue;
            tried |= Tile.Bit(cid);
            outlook.Remove(cid);
            // Tie-break: keep tiles with more neighbours, and discard what others can use least.
            var worth = outlook.Worth() + 1e-4 * Loneliness(cid, view);
            outlook.Add(cid);
            if (worth > best.Worth)
                best = (cid, worth);
        }
        // A hand may hold nothing but wild tiles.
        return best.Cid > 0 ? best : (concealed.Count > 0 ? concealed[^1] : 0, 0);
    }

    static double Loneliness(int cid, SeatView view)
    {
        var edge = Tile.IsSuited(cid) ? Math.Abs(Tile.RankOf(cid) - 5) : 5;
        return edge - view.Unseen[cid];
    }

    (int[] Tiles, double Worth) LeastUseful(SeatView view, int[] choices, int missingSuit)
    {
        outlook.Load(view, missingSuit);
        var left = choices.ToList();
        var given = new int[3];
        var worth = 0.0;
        for (var i = 0; i < 3; i++)
        {
            var best = (Cid: left[0], Worth: -1.0);
            foreach (var cid in left.Distinct())
            {
                outlook.Remove(cid);
                var after = outlook.Worth();
                outlook.Add(cid);
                if (after > best.Worth)
                    best = (cid, after);
            }
            outlook.Remove(best.Cid);
            left.Remove(best.Cid);
            (given[i], worth) = (best.Cid, best.Worth);
        }
        return (given, worth);
    }
}
