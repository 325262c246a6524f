namespace Lumora.TableServer;

/// <summary>The tables' view of the accounts: names and balances. Players are notified of a change only after it is stored.</summary>
public interface IBank
{
    Persona Persona(long uid);
    long Balance(long uid, Currency currency);

    /// <summary>Moves money between players and the house in one transaction; nothing goes below zero.</summary>
    void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason);
}
