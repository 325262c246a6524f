namespace Lumora.TableServer;

public enum Currency
{
    Coin = 1,
    Bean = 2,
    Diamond = 3,
    Ticket = 4,
}

/// <summary>A player's public identity: name, avatar with its frame, and sex. Robots have accounts too.</summary>
public sealed record Persona(long Uid, string Nickname, string Avatar, int Sex, bool IsRobot, int Frame = Persona.NoFrame)
{
    /// <summary>The dress-up item that a new account wears around its avatar.</summary>
    public const int NoFrame = 100_000;

    /// <summary>The province shown on every player's profile; a local IP address cannot be geolocated.</summary>
    public const string Area = "广东";
}

/// <summary>The tables' view of the accounts: names and balances. Players are notified of a change only after it is stored.</summary>
public interface IBank
{
    Persona Persona(long uid);
    long Balance(long uid, Currency currency);

    /// <summary>Moves money between players and the house in one transaction; nothing goes below zero.</summary>
    void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason);
}
