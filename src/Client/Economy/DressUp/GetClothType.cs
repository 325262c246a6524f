namespace Lumora.Client.Economy;

/// <summary>How a dress-up item is obtained. "Vip" is the membership, "Ticket" the premium currency.</summary>
public enum GetClothType
{
    Free = 0,
    OnlyVip = 1,
    TicketOrVip = 2,
    OnlyTicket = 3,
    Diamonds = 4,
    Gold = 5,
    Recharge = 6,
    Activity = 7,
    LimitLoginAndTicket = 38,
    LimitSkinAndTicket = 39,
}
