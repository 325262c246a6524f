using System.Runtime.InteropServices;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>
/// A predefined wall, so that a test or a screenshot gets exactly the round it needs. Tiles are written as "123m 45p 6s 17z 1f":
/// characters, dots, bamboo, honours from east (1) to white (7), flowers. All other tiles are random.
/// </summary>
/// <param name="Hands">The player's own, then the others' in turn order. The dealer's last tile is the one he has drawn.</param>
/// <param name="Draws">The draws in order, whoever takes them; the wild-tile indicator comes first in games that have one.</param>
/// <param name="Replacements">The replacement tiles, drawn from the back of the wall.</param>
/// <param name="Dealer">The dealer, as an index into the hands.</param>
/// <param name="Short">The wall holds nothing but the tiles named.</param>
sealed record PresetWall(IReadOnlyList<string> Hands, string Draws = "", string Replacements = "", int Dealer = 0, bool Short = false)
{
    const string Suits = "mpszf";

    public Piece[] Build(GameRules rules, Random chance)
    {
        var left = Wall.Tiles(rules);
        chance.Shuffle(CollectionsMarshal.AsSpan(left));
        Piece Take(int cid)
        {
            var place = left.FindLastIndex(piece => piece.Cid == cid);
            if (place < 0)
                throw new ArgumentException($"The wall has no more {cid % 10}{Suits[cid / 10]}.");
            var piece = left[place];
            left.RemoveAt(place);
            return piece;
        }
        var hands = new List<Piece>[rules.Seats];
        for (var seat = 0; seat < hands.Length; seat++)
            hands[seat] = [.. Read(Hands.ElementAtOrDefault((seat + Dealer) % hands.Length) ?? "").Take(seat == 0 ? 14 : 13).Select(Take)];
        Piece[] draws = [.. Read(Draws).Select(Take)],
            replacements = [.. Read(Replacements).Select(Take)];
        for (var seat = 0; seat < hands.Length; seat++)
            while (hands[seat].Count < (seat == 0 ? 14 : 13))
                hands[seat].Add(Take(left[^1].Cid));

        // Dealt as at a real table: three times four each, then one each, then one more for the dealer.
        var wall = new List<Piece>();
        for (var handful = 0; handful < 3; handful++)
            foreach (var hand in hands)
                wall.AddRange(hand.Skip(4 * handful).Take(4));
        wall.AddRange(hands.Select(hand => hand[12]));
        wall.Add(hands[0][13]);
        return [.. wall, .. draws, .. Short ? [] : left, .. replacements.Reverse()];
    }

    public static IEnumerable<int> Read(string tiles)
    {
        foreach (var group in tiles.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var first = Suits.IndexOf(group[^1]) * 10;
            foreach (var rank in group[..^1])
                yield return first >= 0 && rank is > '0' and <= '9'
                    ? first + rank - '0'
                    : throw new ArgumentException($"\"{group}\" names no tiles.");
        }
    }
}
