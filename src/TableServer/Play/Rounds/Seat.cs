using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>One player's side of the table during one round. Seats count from the dealer in turn order.</summary>
sealed class Seat(Player player, int index)
{
    public Player Player { get; } = player;
    public long Uid => Player.Uid;
    public int Index { get; } = index;
    public int Wind => Index + 1;

    public List<Piece> Hand { get; } = [];
    public List<TableMeld> Melds { get; } = [];

    /// <summary>In games with a turned-up tile, that tile is the first of the dealer's.</summary>
    public List<Discarded> River { get; } = [];
    public List<WonTile> Won { get; } = [];

    /// <summary>The tile drawn in this turn; null after a claim.</summary>
    public Piece? Drawn { get; set; }

    public int MissingSuit { get; set; }
    public int SetAside { get; set; }
    public int WildKongs { get; set; }

    /// <summary>The number of passed wins, in rooms where each doubles the next win.</summary>
    public int PassedWins { get; set; }

    /// <summary>A passed win keeps the player from winning on others' tiles until his next draw.</summary>
    public bool WinsBlocked { get; set; }
    public HashSet<int> PongsBlocked { get; } = [];

    /// <summary>The high-value pattern that the dealt hand was closest to, in the game types that suggest one.</summary>
    public int Advice { get; set; }

    /// <summary>How often in a row the player has let his time run out.</summary>
    public int TimeOuts { get; set; }

    public int Draws { get; set; }
    public int Discards { get; set; }

    /// <summary>Ready since the deal, and every discard since was the tile just drawn.</summary>
    public bool ReadySinceDeal { get; set; }

    /// <summary>The player's place among the winners, from 1; 0 before his first win.</summary>
    public int WinIndex { get; set; }
    public Ending Ending { get; set; }
    public (Verdict Worth, Piece Tile)? BestWin { get; private set; }

    /// <summary>The hand of the best win as a profile shows it, saved because the hand changes when play goes on.</summary>
    public string BestHand { get; private set; } = "";

    public Credit Credit { get; set; } = Credit.Fine;
    public long RechargeUntil { get; set; }

    /// <summary>The player went bankrupt and has not yet received a revive pack's shields for it.</summary>
    public bool MayGetShields { get; set; }
    public int Shields { get; set; }

    /// <summary>The player has won and left the round, or is bankrupt: no more turns, claims or payments.</summary>
    public bool IsOut { get; set; }

    /// <summary>The player has won and plays on with a fixed hand: each drawn tile is discarded unless it wins again.</summary>
    public bool IsLocked { get; set; }

    /// <summary>What an open hand multiplies wins by; 1 while it is closed.</summary>
    public int OpenHand { get; set; } = 1;
    public bool WantsOpenHand { get; set; }

    public bool MustDiscard => Hand.Count % 3 == 2;

    /// <summary>Keeps the most valuable win, with the hand as it is now.</summary>
    public void KeepBestWin(Verdict worth, Piece winning)
    {
        if (BestWin is { } best && worth.Total <= best.Worth.Total)
            return;
        BestWin = (worth, winning);
        // Each meld is two numbers: its kind and its lowest tile.
        BestHand = new JsonObject
        {
            ["handCardList"] = new JsonArray([.. Hand.Union([winning]).Select(piece => (JsonNode)piece.Cid)]),
            ["fuuroList"] = new JsonArray([.. Melds.SelectMany(meld => (JsonNode[])[(int)meld.Kind, meld.ForRules.Cid])]),
        }.ToJsonString();
    }

    /// <summary>Moves the player's own tiles of a meld from the hand to the table; an added kong replaces its pong.</summary>
    public void LayDown(TableMeld meld)
    {
        foreach (var (piece, giver) in meld.Tiles)
            if (giver == this)
                Hand.Remove(piece);
        var pong = meld.Kind == MeldKind.AddedKong ? Melds.FindIndex(old => old.Kind == MeldKind.Pong && old.Cid == meld.Cid) : -1;
        if (pong >= 0)
            Melds[pong] = meld;
        else
            Melds.Add(meld);
    }

    /// <summary>Undoes a robbed kong: its tile goes to the winner, and the others become a pong or return to the hand.</summary>
    public void UndoKong(TableMeld kong, Piece robbed)
    {
        var place = Melds.IndexOf(kong);
        if (kong.Kind == MeldKind.AddedKong)
        {
            Melds[place] = new TableMeld(MeldKind.Pong, kong.From, kong.Claimed, [.. kong.Tiles.Take(3)]) { Robbed = robbed };
            return;
        }
        Melds.RemoveAt(place);
        Hand.AddRange(kong.Tiles.Select(tile => tile.Piece).Where(piece => piece != robbed));
    }

    public int CountOf(int cid)
    {
        var count = 0;
        foreach (var piece in Hand)
            if (piece.Cid == cid)
                count++;
        return count;
    }

    public Piece? Holds(int sid)
    {
        foreach (var piece in Hand)
            if (piece.Sid == sid)
                return piece;
        return null;
    }

    /// <summary>The hand as the rules see it, without one tile if it counts as the winning one.</summary>
    public Holding Holding(Piece? without = null)
    {
        var concealed = new List<int>(Hand.Count);
        foreach (var piece in Hand)
            if (piece != without)
                concealed.Add(piece.Cid);
        concealed.Sort();
        return new Holding(concealed, Melds.ConvertAll(meld => meld.ForRules), MissingSuit, SetAside)
        {
            WildKongs = WildKongs,
            PassedWins = PassedWins,
            ReadySinceDeal = ReadySinceDeal,
            OpenHand = OpenHand,
        };
    }
}
