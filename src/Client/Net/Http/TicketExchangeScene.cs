namespace Lumora.Client.Net;

/// <summary>Where the player exchanges tickets, and for what; the numbers are the server's.</summary>
public enum TicketExchangeScene
{
    EXCHANGE_FREE_TICKET_SCENE_RECEIVE_COIN = 6,
    EXCHANGE_FREE_TICKET_SCENE_RECEIVE_BEAN = 7,
    EXCHANGE_FREE_TICKET_SCENE_ENTER_GAME_COIN = 8,
    EXCHANGE_FREE_TICKET_SCENE_ENTER_GAME_BEAN = 9,
}
