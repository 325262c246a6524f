namespace Lumora.TableServer;

public enum Currency
{
    Coin = 1,
    Bean = 2,
    Diamond = 3,
    Ticket = 4,
}

/// <summary>A player's public identity: name, avatar and sex. Robots have accounts too.</summary>
public sealed record Persona(long Uid, string Nickname, string Avatar, int Sex, bool IsRobot)
{
    /// <summary>The province on every player's card; a local address has none to look up.</summary>
    public const string Area = "广东";
}

/// <summary>The accounts as the tables use them: names and money. Players hear of a change only once it is stored.</summary>
public interface IBank
{
    Persona Persona(long uid);
    long Balance(long uid, Currency currency);

    /// <summary>Moves money between players and the house in one transaction; nothing goes below zero.</summary>
    void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason);
}
