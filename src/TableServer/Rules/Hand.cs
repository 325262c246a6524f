using System.Numerics;

namespace Lumora.TableServer.Rules;

/// <summary>A hand prepared for searching: natural tiles counted by kind, wild tiles separately. Reused to avoid allocations.</summary>
sealed class Hand(ulong wildKinds)
{
    public readonly byte[] Counts = new byte[Tile.Kinds];
    public int Wild { get; private set; }
    public int Size { get; private set; }

    /// <summary>The natural kinds among the concealed tiles.</summary>
    public ulong Concealed { get; private set; }

    public IReadOnlyList<Meld> Melds { get; private set; } = [];
    public ulong Melded { get; private set; }
    public int Kongs { get; private set; }
    public int ConcealedKongs { get; private set; }
    public int Chows { get; private set; }

    /// <summary>How many sets the concealed tiles must make.</summary>
    public int Sets => 4 - Melds.Count;
    public ulong Natural => Concealed | Melded;
    public bool NothingClaimed => ConcealedKongs == Melds.Count;

    public bool IsWild(int cid) => Tile.IsIn(cid, wildKinds);

    public void Load(Holding holding)
    {
        Array.Clear(Counts);
        Wild = 0;
        Size = 0;
        Concealed = 0;
        foreach (var cid in holding.Concealed)
            Add(cid);

        Melds = holding.Melds;
        Melded = 0;
        Kongs = 0;
        ConcealedKongs = 0;
        Chows = 0;
        for (var i = 0; i < Melds.Count; i++)
        {
            var meld = Melds[i];
            Melded |= meld.Kind == MeldKind.Chow ? Tile.Chow(meld.Cid) : Tile.Bit(meld.Cid);
            if (meld.Kind == MeldKind.Chow)
                Chows++;
            if (meld.IsKong)
                Kongs++;
            if (meld.Kind == MeldKind.ConcealedKong)
                ConcealedKongs++;
        }
    }

    public void Add(int cid)
    {
        Size++;
        if (IsWild(cid))
        {
            Wild++;
            return;
        }
        Counts[cid]++;
        Concealed |= Tile.Bit(cid);
    }

    public void Remove(int cid)
    {
        Size--;
        if (IsWild(cid))
        {
            Wild--;
            return;
        }
        if (--Counts[cid] == 0)
            Concealed &= ~Tile.Bit(cid);
    }

    /// <summary>How many kinds hold four tiles when the hand is read as seven pairs; -1 when it cannot be.</summary>
    public int FoursInSevenPairs()
    {
        if (Melds.Count > 0 || Size != 14)
            return -1;
        int single = 0,
            pairs = 0,
            fours = 0;
        for (var left = Concealed; left != 0; left &= left - 1)
        {
            var count = Counts[BitOperations.TrailingZeroCount(left)];
            single += count & 1;
            if (count >= 3)
                fours++;
            else
                pairs++;
        }
        if (single > Wild)
            return -1;

        // Spare wild pairs turn pairs into fours first; two of them make a four of their own.
        var spare = (Wild - single) / 2;
        return spare <= pairs ? fours + spare : fours + pairs + (spare - pairs) / 2;
    }

    /// <summary>The 1 and 9 of each suit and every honour, one of them twice. Wild tiles may stand for terminals that the wall lacks.</summary>
    public bool IsThirteenOrphans()
    {
        if (Melds.Count > 0 || Size != 14 || (Concealed & ~Tile.Orphans) != 0)
            return false;
        return Size - Wild - BitOperations.PopCount(Concealed) <= 1;
    }
}
