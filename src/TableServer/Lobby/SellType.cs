namespace Lumora.TableServer.Lobby;

/// <summary>How a cosmetic is obtained, as "sellType" in "cloth_config" says. For a further price it names the currency.</summary>
enum SellType
{
    Free = 0,
    MembersOnly = 1,

    /// <summary>Members wear it without buying it; all others pay in tickets.</summary>
    TicketsOrMember = 2,
    Tickets = 3,
    Diamonds = 4,
    Coins = 5,

    /// <summary>Limited offers, which are sold for tickets too.</summary>
    LimitedByLogins = 38,
    LimitedBySkins = 39,
}
