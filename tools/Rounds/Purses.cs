using Lumora.TableServer;
using Lumora.TableServer.Accounts;

namespace Lumora.Rounds;

/// <summary>Balances that are kept for one table. Nobody can be left with less than nothing.</summary>
/// <param name="start">What everybody begins with; the server adjusts it for its robots.</param>
sealed class Purses(long start) : IBank
{
    readonly Dictionary<(long, Currency), long> balances = [];

    public Persona Persona(long uid) => new(uid, $"P{uid}", $"face-{uid % 12}", 1, uid < AccountStore.FirstPerson);

    public long Balance(long uid, Currency currency) => balances.GetValueOrDefault((uid, currency), start);

    public void Set(long uid, Currency currency, long balance) => balances[(uid, currency)] = balance;

    public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason)
    {
        foreach (var (uid, change) in changes)
        {
            var after = Balance(uid, currency) + change;
            if (after < 0)
                throw new BrokenRule($"{reason} leaves {uid} with {after}");
            Set(uid, currency, after);
        }
    }
}
