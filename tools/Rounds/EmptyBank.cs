using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>Keeps no balances, for tables that keep their own.</summary>
sealed class EmptyBank : IBank
{
    public Persona Persona(long uid) => new(uid, "", "", 1, IsRobot: true);

    public long Balance(long uid, Currency currency) => 0;

    public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason) { }
}
