namespace Lumora.TableServer.Rules;

public enum HorseOwners
{
    None,

    /// <summary>Every seat has its own row.</summary>
    Seats,

    /// <summary>The winner alone has a row.</summary>
    Winner,

    /// <summary>One row on the table, owned by the winners or by the dealer.</summary>
    Row,
}
