using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Robots;

/// <summary>
/// How many tiles one suit (or the honours) lacks for each number of sets, with or without a pair. Answers are kept in a small cache,
/// since a table of all hands would take 30 MB. An entry holds its key and its answer in one word, so threads need no lock.
/// </summary>
sealed class GroupTable
{
    /// <summary>More than any hand could be short of; stands for "impossible".</summary>
    public const int Never = 15;
    const int AnswerBits = 40;

    /// <summary>What matters of the kinds so far: chows begun two kinds ago, chows begun one kind ago, sets, each up to 4, and a pair or none.</summary>
    const int States = 5 * 5 * 5 * 2;

    /// <summary>Spreads the keys over the cache: 2^32 divided by the golden ratio.</summary>
    const uint Spread = 2654435769;

    public static readonly GroupTable Suit = new(9, chows: true, slotBits: 16),
        Honours = new(7, chows: false, slotBits: 13);

    readonly int kinds,
        slotBits;
    readonly bool chows;
    readonly ulong[] cache;

    GroupTable(int kinds, bool chows, int slotBits) =>
        (this.kinds, this.chows, this.slotBits, cache) = (kinds, chows, slotBits, new ulong[1 << slotBits]);

    /// <summary>
    /// The missing-tile counts, 4 bits each, at index 2 * sets + (1 with a pair). <paramref name="hand"/> holds tile counts in base five.
    /// </summary>
    public ulong Missing(int hand, SetsOf of)
    {
        var key = (uint)(3 * hand + (int)of + 1); // never 0, which marks an empty slot
        ref var slot = ref cache[key * Spread >> 32 - slotBits];
        var entry = Volatile.Read(ref slot);
        if (entry >> AnswerBits != key)
            Volatile.Write(ref slot, entry = (ulong)key << AnswerBits | WorkOut(hand, of));
        return entry;
    }

    public static int At(ulong missing, int sets, bool pair) => (int)(missing >> 4 * (2 * sets + (pair ? 1 : 0)) & 15);

    ulong WorkOut(int hand, SetsOf of)
    {
        var withChows = chows && of != SetsOf.Pongs;
        var mostPongs = of == SetsOf.Chows ? 0 : 1;
        Span<byte> now = stackalloc byte[States],
            next = stackalloc byte[States];
        now.Fill(Never);
        now[0] = 0;
        for (var kind = 0; kind < kinds; kind++, hand /= 5)
        {
            var have = hand % 5;
            next.Fill(Never);
            for (var state = 0; state < States; state++)
            {
                if (now[state] == Never)
                    continue;
                var (pair, sets, last, before) = (state % 2, state / 2 % 5, state / 10 % 5, state / 50);
                var mostChows = withChows && kind < kinds - 2 ? 4 - last - before : 0;
                for (var chow = 0; chow <= mostChows; chow++)
                for (var pong = 0; pong <= mostPongs; pong++)
                for (var two = 0; two <= 1 - pair; two++)
                {
                    var need = before + last + chow + 3 * pong + 2 * two;
                    var all = sets + chow + pong;
                    if (need > 4 || all > 4)
                        continue;
                    var missing = (byte)Math.Min(Never, now[state] + Math.Max(0, need - have));
                    var to = last * 50 + chow * 10 + all * 2 + pair + two;
                    if (missing < next[to])
                        next[to] = missing;
                }
            }
            next.CopyTo(now);
        }

        var result = 0UL;
        for (var entry = 0; entry < 10; entry++)
            result |= (ulong)now[entry] << 4 * entry;
        return result;
    }
}
